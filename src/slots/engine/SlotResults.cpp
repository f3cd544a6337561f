// What an answer brings beside its grid: pop-ups for the end of the spin, the balance, the level, jackpots and bets.
#include "core/log.h"
#include "slots/engine/Slot.h"

#include "engine/content/Resources.h"
#include "engine/motion/TweenAnimation.h"
#include "kit/ShouldDoService.h"
#include "network/SocketAnswers.h"
#include "player/balance/CoinLedger.h"
#include "player/balance/CollectCoins.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/UntoldPrizes.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/clubs/Club.h"
#include "records/player/LevelRecords.h"
#include "records/player/PlayerSwitches.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/playerSettings.h"
#include "shell/scenes/MainCanvas.h"
#include "slots/engine/AnimatedWinMultiplier.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/SlotCallbacks.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SpinLevel.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using objectLogic::JackpotObject;
using objectLogic::SpinResponse;

namespace {

SlotPendingPopups& Pending() {
  return SlotPendingPopups::Instance();
}

bool HasClassicJackpot(const SpinResponse& answer) {
  return answer.personalJackpotClassicWin && answer.personalJackpotClassicWin->IsWin();
}

bool HasJackpot(const SpinResponse& answer) {
  return answer.isJackpotWin || HasClassicJackpot(answer);
}

// Both sums must be at least 1, so a club win that comes without a balance leaves
// ShowBalanceAfterSpin on the answer's own iMoneyCurrent.
bool HasClubPaid(const SpinResponse& answer) {
  auto& score = answer.scoreResult;
  return score && score->club && score->club->totalWinAfterUpgradeClub >= 1 && score->iCurrMoney >= 1;
}

}  // namespace

// ---- Pop-ups

void Slot::checkForPopups() {
  auto answer = SpinResponse;
  if (!answer) return;
  if (Plugin() && Plugin()->BringsMore(*answer)) disableSpin = true;
  // During free spins a big win queues no pop-up here and doesn't hold the next spin.
  if (answer->isBigWin && answer->totalWin > 0 && mode != SlotMode::freeSpins) {
    ShowBigWinPopup({.lastTSE = answer->tse, .winAmount = answer->totalWin, .totalBet = refs.credits->totalBet()});
    disableSpin = true;
  }
  if (answer->isFreeSpinsWin >= 1 && answer->freeSpinsNumber >= 1) HitFreeSpins();
  if (answer->isBonusGameWin) HitBonusGame();
  // A completed bar holds the next spin only if something listens for it; otherwise play goes on.
  if (answer->progressBar && answer->progressBar->isComplete && OnProgressBarCompleted.HasListeners())
    disableSpin = true;
  QueueJackpots();

  // HitFreeSpins needs a freeSpinsNumber of 1 or more, so one answer can't both win free spins
  // above and end them here. IsLastFreeSpins is set even where a re-spin bonus game holds the end
  // pop-up back.
  if (mode == SlotMode::freeSpins && answer->freeSpinsNumber == 0) {
    IsLastFreeSpins = true;
    if (!answer->isBonusGameWin || !answer->reSpinBonusGame) ShowEndFreeSpinsPopup();
  }
  if (answer->scoreResult && answer->scoreResult->club) {
    if (auto coins = answer->scoreResult->club->totalWinAfterUpgradeClub; coins > 0)
      UntoldPrizes::WaitForPage(UntoldPrizes::Page::WelcomeToClub, coins);
    // The club is captured by itself, so the callback doesn't depend on SpinResponse still being
    // this answer when the reels stand.
    socketAPI::TellOnceReelsStand([club = answer->scoreResult->club] {
      neighbours::updateBubbleClubs(club);
      neighbours::upgradeClubAfterSpin(club);
    });
  }
  // A user without switches counts as one whose switch is off, so the pop-up is queued.
  auto& switches = GameState::user->enableBySwitch;
  if (answer->shouldAuthorizeNotifications && !(switches && switches->mongo_clean_code))
    neighbours::queueNotificationPermissionPopup();
}

void Slot::ShowBigWinPopup(const BigWinData& data) {
  auto popup =
      CustomBigWin ? CustomBigWin : Resources::LoadTemplate("Slots/BigWinEndPopup/Prefabs/GenericBigWinEndPopup");
  Pending().AddNextPopup(SlotPendingPopups::MakePopup("BIG_WIN", popup, SlotsPopupPriority::BigWin, data));
}

// Listeners of OnPreFreeSpinsStart take over the start completely. Without them, a win during free
// spins uses ReFreeSpins if the machine has one, and FreeSpins in every other case. Either way the
// next spin is held.
void Slot::HitFreeSpins() {
  if (OnPreFreeSpinsStart.HasListeners())
    OnPreFreeSpinsStart();
  else
    ShowFreeSpinsPopup(mode == SlotMode::freeSpins && ReFreeSpins ? ReFreeSpins : FreeSpins);
  disableSpin = true;
}

// A listener replaces the pop-up. Otherwise the black background needs both the machine's
// WithBlackBg and an answer with reSpinBonusGame.
void Slot::HitBonusGame() {
  if (OnHitBonusGame.HasListeners())
    OnHitBonusGame();
  else if (!IgnoreBonusGamePrefab)
    QueueBonusGame({}, WithBlackBg && SpinResponse->reSpinBonusGame);
  disableSpin = true;
}

// Returns false, with nothing queued, when the machine has no BonusGame template.
bool Slot::QueueBonusGame(AnyData data, bool withBlackBackground) {
  if (!BonusGame) {
    log::Error("Missing BonusGame Prefab at slot {0} !!!", gameId);
    return false;
  }
  Pending().AddPopup(SlotPendingPopups::MakePopup("BONUS_GAME", BonusGame, SlotsPopupPriority::BonusGame, data)
                         ->WithBlackBackground(withBlackBackground));
  return true;
}

// One answer may queue both kinds. They share the Jackpot template but not their data: the
// progressive one gets the bare amount, the classic one a JackpotObject. A machine without the
// template queues neither and leaves disableSpin as it was.
void Slot::QueueJackpots() {
  if (!Jackpot) return;
  auto queue = [this](const char* name, AnyData data) {
    Pending().AddPopup(SlotPendingPopups::MakePopup(name, Jackpot, SlotsPopupPriority::Jackpot, std::move(data))
                           ->WithBlackBackground(WithBlackBg_Jackpot));
    disableSpin = true;
  };
  auto& answer = *SpinResponse;
  if (answer.isJackpotWin && answer.jackpotWinAmount >= 1) queue("PROGRESSIVE_JACKPOT_WIN", answer.jackpotWinAmount);
  if (HasClassicJackpot(answer) && answer.personalJackpotClassicWin->updateJackpot) {
    auto jackpot = std::make_shared<JackpotObject>();
    jackpot->voraCoinStr = answer.voraCoinsStr;
    jackpot->personalJackpotClassicWin = answer.personalJackpotClassicWin;
    queue("CLASSIC_JACKPOT_WIN", jackpot);
  }
}

// ---- The balance

void Slot::ShowBalance(std::int64_t upTo, const std::string& text, CoinFlight flight) {
  // Text alone is enough: a sum of 0 with a text still goes through, while 0 without one leaves
  // the display untouched.
  if (upTo < 1 && text.empty()) return;
  New<SetVoraCoinsCommand>()
      ->WithTotalVoraCoins(upTo)
      .WithVoraCoinsStr(text)
      .OfMachine()
      .WithFlyEffectCommand(flight)
      .Execute();
}

// Passes the win as a change to the balance, where ShowBalance passes a new total.
void Slot::ShowWin(std::int64_t win, const std::string& text) {
  New<SetVoraCoinsCommand>()->WithDeltaVoraCoins(win).WithVoraCoinsStr(text).OfMachine().Execute();
}

void Slot::ShowAllWins() {
  CoinLedger::ShowWins();
  header::ShowBalance();
}

void Slot::ShowBalanceAfterSpin() {
  if (!SpinResponse) return;
  auto& answer = *SpinResponse;
  if (HasClubPaid(answer)) return ShowBalance(answer.scoreResult->iCurrMoney, answer.scoreResult->voraCoinsStr);
  // With a jackpot the text is the one from before it; QueueJackpots hands the full voraCoinsStr
  // to the classic jackpot's pop-up.
  ShowBalance(answer.iMoneyCurrent, HasJackpot(answer) ? answer.voraCoinsStrBeforeJackpot : answer.voraCoinsStr);
}

// Where the answer has a win, the machine has still to show it.
void Slot::ShowBalanceAfterLoss() {
  if (SpinResponse->IsWin()) return;
  // ShowBalance would drop a balance of 0 that has no text, so this case goes through the ledger
  // and the header instead. Call only while there is an answer.
  SpinResponse->iMoneyCurrent == 0 ? ShowAllWins() : ShowBalanceAfterSpin();
}

// ---- The player

void Slot::UpdateUserLevel() {
  if (auto answer = SpinResponse) SpinLevel::Take(*answer, {this, &Slot::ShowLevelUp});
}

// Runs as the callback of SpinLevel::Take, and ends in one of three ways: the header alone, the
// bonus paid at once, or a pop-up with the bonus kept back until it is gone.
void Slot::ShowLevelUp() {
  auto score = SpinResponse->scoreResult;
  if (!score->isShowLevelUpPopup || HadPageLately()) return header::instance->ShowLevelUp(false);
  if (!ShouldDoService::Instance().ShouldAutoOpenLevelUpPopup()) {
    PayLevelBonus();
    return header::instance->ShowLevelUp(true);
  }

  auto onAnswer = [](bool) {
    if (header::instance) header::instance->ShowLevelUp(true);  // without the banner, which would celebrate it again
  };
  // Nothing kept means nothing left to show. Otherwise the hold is lifted first, as ShowAllWins
  // would else run with the bonus still kept.
  auto onGone = [this] {
    if (CoinLedger::KeptWin() == 0) return;
    CoinLedger::KeepNone();
    ShowAllWins();
  };
  CoinLedger::KeepWin(score->levelInfo->levelUpBonus);  // free spins or a bonus game may come first
  PopupManager::addGlobalPopup(Urgent(Popup::New()
                                          ->WithName("NEW_USER_LEVEL_UP")
                                          ->WithPrefabResourcePath("Prefab/popups/LevelUp_PopUp")
                                          ->WithParent(MainCanvas::instance->GetObject())
                                          ->WithNotification(PopupShowNotification::All)
                                          ->WithData(score->levelInfo)
                                          ->WithDialogResponse({this, onAnswer})
                                          ->WithPopupDestroyed({this, onGone})));
}

void Slot::UpdatePiggyAmount() {
  if (SpinResponse && SpinResponse->scoreResult)
    GameState::user->updatePiggyAmount(SpinResponse->scoreResult->piggyAmount);
}

// ---- Jackpots

// What the spin's answer says of them is told once, and not after what is newer.
void Slot::UpdateJackpots(const AnyData& jackpots) {
  auto answer = SpinResponse;
  // Both fields are emptied before the early return, so jackpots passed in also discard the
  // answer's older ones, and a later call can't bring them back.
  auto others = answer ? std::exchange(answer->jackpots, {}) : Json();
  auto own = answer ? std::exchange(answer->personalJackpot, {}) : nullptr;
  if (jackpots) return OnUpdateJackpots(jackpots, {});
  if (!others.IsNull()) OnUpdateJackpots(others, {});
  if (own) OnUpdateJackpots(own, answer->linkJackpot);
}

void Slot::OnJackpotEnded() {
  OnJackpotEnd();
}

// ---- Bets

void Slot::IncrementBet() {
  OnIncrementBetPerLine();
  BetChanged();
}

void Slot::DecrementBet() {
  OnDecrementBetPerLine();
  BetChanged();
}

void Slot::MaxBet() {
  OnMaxBet();
  BetChanged();
}

// An empty list keeps the present table. Each new entry starts with canBet true.
void Slot::buildBetsArray(const std::vector<double>& betOptions) {
  if (betOptions.empty()) return;
  betsPerLine.clear();
  for (double value : betOptions) betsPerLine.push_back({value});
}

// A new level may bring higher bets and take the lowest away, which moves the player's own to another place. One that
// is gone gives way to the next higher.
void Slot::checkForBetOptionsChange() {
  if (_newBets.empty()) return;
  // Read before the table is rebuilt, because the old index may then stand for another bet.
  double chosen = refs.credits->getCurrentBetOption();
  Settings->betOptions = std::exchange(_newBets, {});
  buildBetsArray(Settings->betOptions);
  // Relies on ascending bets. With 2 chosen, a new table of 2, 5, 10 gives index 0 and no
  // BetChanged; a table of 3, 5 also gives index 0, but the bet is now 3 and BetChanged follows.
  auto next = std::ranges::find_if(betsPerLine, [chosen](auto& bet) { return bet.value >= chosen; });
  // A bet above the whole table falls back to its last entry, which exists because _newBets wasn't
  // empty.
  if (next == betsPerLine.end()) --next;
  int index = static_cast<int>(next - betsPerLine.begin());
  // The stored index follows only if it matched the machine's, so the comparison must come before
  // setBetIndex.
  if (playerSettings::BetIndex == refs.credits->betPerLineIndex) playerSettings::BetIndex = index;
  refs.credits->setBetIndex(index);
  if (next->value != chosen) BetChanged();
}

// ---- The multiplier of a win

void Slot::SetWinMultiplier(int multiplier) {
  if (refs.AnimatedWinMultiplier) return refs.AnimatedWinMultiplier->SetWinMultiplier();
  WinMultiplier = multiplier;
  // A multiplier of 3 reads "X3", or "x3" with isSmallText. Below 2 the old text stays, which
  // ShowWinMultiplier doesn't show.
  if (multiplier >= 2 && WinMultiplierText)
    WinMultiplierText->Set((isSmallText ? "x" : "X") + std::to_string(multiplier));
}

void Slot::ShowWinMultiplier() {
  if (refs.AnimatedWinMultiplier) return refs.AnimatedWinMultiplier->ShowWinMultiplier();
  if (WinMultiplier < 2) return;
  OnShowWinMultiplier();
  // Listeners have been told by now, even on a machine without the text.
  if (!WinMultiplierText) return;
  WinMultiplierText->GetObject().SetActive(true);
  for (auto& animation : WinMultiplierText->GetObject().GetAll<TweenAnimation>()) animation->Play();
}

void Slot::WinMultiplierOnComplete() {
  if (WinMultiplierText) {
    // Rewound while still active, so the next ShowWinMultiplier plays from the start.
    for (auto& animation : WinMultiplierText->GetObject().GetAll<TweenAnimation>()) animation->Rewind();
    WinMultiplierText->GetObject().SetActive(false);
  }
  OnShowWinMultiplierComplete();
}
