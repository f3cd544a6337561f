// The first half of a spin: the reels start, the server is asked, and its answer is made ready for them to stop on.
#include "slots/engine/Slot.h"

#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/BigNumberService.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/SlotCallbacks.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotCredits.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotWins.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/SpinLevel.h"
#include "slots/engine/popups/FeatureStep.h"
#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

using objectLogic::HttpAPIError;
using objectLogic::NetworkError;
using objectLogic::SpinRequest;
using objectLogic::WinningLine;

namespace {

constexpr double LongestHold = 20;  // seconds that reels wait for a feature after the answer has come

// Equal length together with containment means that the words must be the entire message. A longer
// text that merely includes them counts as an ordinary error.
bool IsOutOfCoins(const std::shared_ptr<NetworkError>& error) {
  constexpr std::string_view Words = "not enough money to spin";
  return error && error->msg.size() == Words.size() && log::Contains(error->msg, Words);
}

bool IsBlank(const std::string& text) {
  return text.find_first_not_of(" \t\r\n") == std::string::npos;
}

// A result that isn't null also proves that VoraSoundManager::Instance was there, which is why the
// callers use it without a check of their own.
SoundControlPtr SpinMusic(int number) {
  auto& sounds = GameSounds::instance;
  std::string name = fmt::format("spinMusic_{}", number);
  bool isThere = sounds && VoraSoundManager::Instance && sounds->HasSound(name);
  return isThere ? sounds->GetControl(SOUNDS_NAMES::other, name) : nullptr;
}

// Between two automatic spins the reels stand.
void GoOnUnheard(const SoundControl& music) {
  // The volume is set to 0 on a copy, so that the control passed in keeps its own for the next
  // spin that is heard.
  auto unheard = std::make_shared<SoundControl>(music);
  unheard->volume = 0;
  bool isPlaying = music.audioclip && VoraSoundManager::Instance->IsPlayingSound(music.audioclip->name);
  if (isPlaying) VoraSoundManager::Instance->ResumeEffect(unheard);
}

}  // namespace

// ---- Starting

bool Slot::MayStartSpin() const {
  // A running show of wins may be cut short by a new spin, but not in playingwinsWithDisable,
  // where a pop-up still waits for its turn.
  return _isOpen && !IsMachineBeingLeft() &&
         (state == SlotState::ready || state == SlotState::playingwins || state == SlotState::playingAllwins);
}

bool Slot::TakesPlayersSpin() const {
  return MayStartSpin() && !neighbours::isOnTheWay() && !HasMoreToTell() &&
         PopupManager::CheckForExitingPopupsCount() == 0;
}

bool Slot::TakesPlayersBet() const {
  return TakesPlayersSpin() && !IsInFreeSpinsMode() && !IsInBonusMode();
}

// Tested from left to right, so placeBet() isn't called in free spins or in a bonus. One FireSpin
// comes here up to three times before the reels start: by itself, through SpinWaitForResult and
// through spin().
bool Slot::IsBetCovered() const {
  return mode == SlotMode::freeSpins || IsInBonusMode() || refs.credits->placeBet() ||
         BigNumberService::IsQuintillionQualified();
}

// The last answer is dropped only when the bet is covered. Without enough coins no new one will
// come, and the old one stays.
void Slot::FireSpin() {
  if (!MayStartSpin()) return;
  StopAnyOtherFireSpin();
  if (IsBetCovered()) SpinResponse = nullptr;
  SpinWaitForResult();
}

void Slot::StopAnyOtherFireSpin() {
  Jobs::KillByTag(FIRE_SPIN_JOB);
}

// The flags go up before spin() starts the reels, so that these wait for the answer from the
// outset. While the reels already turn, MayStartSpin() is false: the flags stay as they are and
// spin() becomes a request to stop.
void Slot::SpinWaitForResult() {
  if (MayStartSpin() && IsBetCovered()) useSuppliedResult = waitingForResult = true;
  spin();
}

// Does double duty: during a spin it stops the reels early, otherwise it starts them. A show of
// wins is first brought back to ready, and the job that would end the spin before is killed so
// that it can't run into the new one.
void Slot::spin() {
  if (state == SlotState::spinning) return Snap();
  if (!MayStartSpin()) return;
  if (state != SlotState::ready) setState(SlotState::ready);
  Jobs::KillByTag(END_OF_SPIN_JOB);
  if (IsBetCovered())
    StartSpin();
  else
    FireInsufficientCreditsEvent();
}

void Slot::StartSpin() {
  _hasSpinFailed = false;
  numberOfReelsStopped = 0;
  // The timer of the spin before would otherwise clear waitingForResult in the middle of this one
  // and let its reels stop without a result.
  _lastWait.Kill();
  if (!IsInBonusMode()) RequestSpin();
  PlayReelSounds();
  refs.wins->reset();
  OnStopSymbolsAnim();
  removeWinboxesOnSpin();
  setState(SlotState::spinning);
  SlotPendingPopups::Instance().HoldUntilShown();
  for (auto& [key, reel] : reels) {
    if (!IgnoreTableIndexWild) reel->isWildReel = IsWildReel(key);
    // Later reels turn longer. With a spinTime of 2 and an increment of 0.5, reel index 1 gets 2 +
    // 0.5 - 1 = 1.5 and index 3 gets 2.5, before Hurried has its say.
    reel->SpinReel(Hurried(spinTime + spinTimeIncPerReel * static_cast<float>(reel->reelIndex) - 1));
  }
  OnSpinBegin(refs.wins->currentWin);
}

// A table from the last answer replaces the columns of the settings altogether: an empty one means
// no wild reel, while an absent one falls back to wildCols.
bool Slot::IsWildReel(int reelKey) const {
  return std::ranges::count(tableIndexWild.value_or(Settings->wildCols), reelKey) > 0;
}

bool Slot::isSpinRedesign() const {
  return gameId > SpinRequest::LastOldMachine;
}

// An answer that can't be read tells of a spin that was played, so it is asked for once more.
void Slot::RequestSpin() {
  auto spin = std::make_shared<SpinRequest>(gameId, Settings->linesNum, static_cast<double>(refs.credits->totalBet()),
                                            IsFreeSpins(),
                                            PlayState::isTutorialRunning || neighbours::shouldAskServerForBigWin(),
                                            CheckSlotsFeatureKey(), CheckIfUnderWaterSpin(), isSpinRedesign());
  // The lambda is handed itself as `again`, because it can't name itself. The first call passes no
  // unread request; the repeat passes the one whose result was unreadable, and that marks it as
  // the last try.
  auto ask = [spin, machine = Ref<Slot>(this), number = ++_spinNumber, player = std::weak_ptr(GameState::user)](
                 const auto& again, const std::shared_ptr<http::HttpRequestBase>& unread) -> void {
    // Never joined with the spin before, whose answer may have come by the socket.
    auto request =
        HttpProvider::PostData<objectLogic::SpinResponse>(httpAPICommand::SPIN, spin, http::requestType::Cached, true);
    if (unread) {
      // The repeat goes by the tse of the first request, so both stand for the same spin when
      // spinsComplete compares them.
      request->tse = unread->tse;
      request->mayBeAnsweredSince = unread->asked;
    }
    machine->_awaitsAnswer = true;
    machine->_askedTse = request->tse;
    // The request is held weakly here, since a callback that owned its own request would keep it
    // alive for good.
    request->onResult([=, isLastTry = unread != nullptr, asked = std::weak_ptr(request)](
                          std::shared_ptr<objectLogic::SpinResponse> answer, std::shared_ptr<HttpAPIError> error) {
      if (machine) {
        // A newer spin has raised _spinNumber since, so this result would land on the wrong reels.
        if (machine->_spinNumber != number) return;
        // Neither an answer nor an error means unreadable. The first time that leads to a repeat;
        // the second time spinsComplete gets two nulls and ends the spin as failed.
        bool isFinal = answer || error || isLastTry || machine->isLoginEnding;
        isFinal ? machine->spinsComplete(answer, error) : again(again, asked.lock());
      } else if (answer && player.lock() == GameState::user) {
        SpinLevel::TakeWithoutMachine(*answer);  // the player has left, and the spin counts all the same
      }
    });
    request->Send();
  };
  ask(ask, nullptr);
}

// ---- Stopping early

bool Slot::TakesStop() const {
  // A failed spin can be stopped whatever the plugin says; StopOnNothing relies on this to bring
  // the reels to rest.
  if (state != SlotState::spinning) return false;
  return _hasSpinFailed || !Plugin() || Plugin()->TakesStop();
}

void Slot::Snap() {
  if (!TakesStop()) return;
  OnSpinSnap();
  setState(SlotState::snapping);
  for (auto& [key, reel] : reels) reel->snapReel();
}

// Unlike Snap, this leaves the state alone and asks nobody whether a stop is allowed.
void Slot::StopAllReels() {
  for (auto& [key, reel] : reels) reel->StopSpinning();
}

// ---- The answer

void Slot::spinsComplete(std::shared_ptr<convertableObjects> record, std::shared_ptr<NetworkError> error) {
  auto answer = std::dynamic_pointer_cast<objectLogic::SpinResponse>(record);
  // With 7 answered and 8 asked, a late answer marked 7 is dropped. One marked 0 can't be told
  // apart and is accepted, as is one that repeats the number now asked for.
  bool isOfEarlierSpin = answer && answer->tse != 0 && answer->tse == _answeredTse && answer->tse != _askedTse;
  // The first result to arrive settles the spin; _awaitsAnswer is then down, and a second delivery
  // of the same answer ends here.
  if (!_awaitsAnswer || isOfEarlierSpin) return;
  _awaitsAnswer = false;
  _answeredTse = _askedTse;

  if (!answer) return ShowSpinError(error);
  if (!answer->error.value_or("").empty()) return ShowSpinError(std::make_shared<NetworkError>(*answer->error));
  // An iMoneyBeforeWin of 0 stands for a spin that wasn't paid for, which needs no symbols.
  // Otherwise a grid of 4 columns for 5 reels is refused before anything of the answer is taken.
  if (answer->iMoneyBeforeWin != 0 && std::cmp_less(answer->ShownGrid().Columns(), numberOfReels)) {
    LogFailure("The spin's answer has no symbols for some reels!");
    ShowAllWins();
    return ShowSpinError(nullptr);
  }
  supplyResultToSpin(answer);
}

void Slot::supplyResultToSpin(const Shared<objectLogic::SpinResponse>& answer) {
  if (!waitingForResult) log::Warning("Call spinWaitForResult first");
  if (!answer) return logError("Spin response is null!!");
  // Separates two kinds of failure. If taking the result throws, the spin ends as an error; if
  // only the telling throws, the result stands, and the exception is just logged.
  bool isTaken = false;
  try {
    TakeResult(answer);
    isTaken = true;
    TellResult();
  } catch (const std::exception& error) {
    log::Error("{0}: SlotGame -> {1} Error -> supplyResultToSpin. ex -> {2}", "Slot", gameId, ExceptionText(error));
    if (!isTaken) ShowSpinError(nullptr);
  }
}

void Slot::TakeResult(const Shared<objectLogic::SpinResponse>& answer) {
  BigNumberService::Instance().SetQuintillionQualification(answer->iMoneyCurrentQuintillion);
  ++GlobalSpinCount;
  // Comes before the grid is read, because it empties the answer's symbols when the coins didn't
  // suffice.
  TakeBalanceBeforeWin(*answer);
  if (!answer->ShownGrid().IsEmpty()) suppliedResult = answer->ShownGrid();
  // An answer without a grid leaves the previous one in place; the substitute serves only when
  // there has been none.
  if (suppliedResult.IsEmpty()) suppliedResult = SubstituteGrid();
  // Has to be set before the winning lines are gathered, since CheckForJackpotWinLine reads it.
  SpinResponse = answer;
  tableIndexWild = answer->tableIndexWild;
  if (!answer->betOptions.empty()) _newBets = answer->betOptions;

  auto& paying = refs.compute->WinningLines;
  paying.clear();
  // The jackpot's line is copied to the front, so the mark goes on the copy and not on the
  // answer's own line.
  if (auto* jackpot = CheckForJackpotWinLine()) paying.emplace_back(*jackpot).isJackpotWin = true;
  paying.insert(paying.end(), answer->winningLine.begin(), answer->winningLine.end());

  // The counter is set before freeSpinsLeftSpins is overwritten. With 5 left and an answer that
  // wins more and brings the total to 14, the counter shows 4 while freeSpinsLeftSpins becomes 14.
  if (mode == SlotMode::freeSpins) {
    // Spins that were won again show in the counter once their pop-up has told of them.
    updateFreeSpinsNumber(answer->isFreeSpinsWin != 0 ? freeSpinsLeftSpins - 1 : answer->freeSpinsNumber);
    freeSpinsLeftSpins = answer->freeSpinsNumber;
  }
  ReleaseReelsOrShowWilds();
}

void Slot::TakeBalanceBeforeWin(objectLogic::SpinResponse& answer) {
  if (answer.iMoneyBeforeWin > 0) ShowBalance(answer.iMoneyBeforeWin, answer.iMoneyBeforeWinStr);
  if (answer.iMoneyBeforeWin != 0) return;
  OnSpinInsufficentCredits();
  ShowBalance(answer.iMoneyCurrent, answer.voraCoinsStr);
  answer.finalSymbol = answer.finalSymbolUI = {};
}

// Where wilds are shown, and where randomWildsReels is 0 or more, waitingForResult stays up:
// whoever handles the feature has to lower it. Only an unpaid spin stops the reels outright; a
// plain answer merely lifts the wait.
void Slot::ReleaseReelsOrShowWilds() {
  auto answer = SpinResponse;
  if (answer->iMoneyBeforeWin == 0) {
    waitingForResult = false;
    StopAllReels();
  } else if (!answer->randomWilds.IsEmpty() || (!answer->randomWildsBig.empty() && OnShowRandomWilds.HasListeners())) {
    OnShowRandomWilds();
  } else if (answer->randomWildLocation) {
    OnShowSimpleRandomWild(*answer->randomWildLocation);
  } else if (answer->randomWildsReels < 0) {
    waitingForResult = false;
  }
  _lastWait.Kill();
  // Started even when the reels are already free; it then finds both flags down and does nothing.
  _lastWait = After(LongestHold, this, [this] {
    if (!waitingForResult && !waitingForAnimations) return;
    LogFailure("Nobody has let the reels stop!");
    waitingForResult = waitingForAnimations = false;
  });
}

void Slot::TellResult() {
  // Held in a local pointer, so the answer outlives a listener that clears SpinResponse.
  auto answer = SpinResponse;
  OnSuppliedResults();
  SpinLevel::TellOfUnlockedFeatures(*answer);
  checkForPopups();
  UpdateUserLevel();
  UpdatePiggyAmount();
  if (answer->progressBar) progressBarFillingSymbolAmount = answer->progressBar->amountForSymbol;
}

// The returned pointer leads into the current answer and is good only as long as that is kept. A
// figure counts as a number or as text: an amount of 0 with the text "5000" is a win, 0 with a
// blank text is none.
const WinningLine* Slot::CheckForJackpotWinLine() const {
  auto jackpot = SpinResponse ? SpinResponse->personalJackpotClassicWin : nullptr;
  if (!jackpot || (jackpot->totalWin <= 0 && IsBlank(jackpot->totalWinStr)) || jackpot->aWinningLine.empty())
    return nullptr;
  auto& line = jackpot->aWinningLine.front();
  return line.amount < 1 && IsBlank(line.amountStr) ? nullptr : &line;
}

// ---- No answer

void Slot::ShowSpinError(const std::shared_ptr<NetworkError>& error) {
  // Ends automatic spinning on any failure. Lack of coins isn't counted as an error; others are
  // counted before the test, so with a limit of 3 the first two pass silently and the third brings
  // the pop-up.
  bool isOutOfCoins = IsOutOfCoins(error);
  SpinMode = SlotSpinMode::none;
  if (isOutOfCoins)
    OnSpinInsufficentCredits();
  else
    ++slotsErrorCount;
  StopOnNothing();
  if (isOutOfCoins || slotsErrorCount < maxErrorToSHowPopups || IsMachineBeingLeft()) return;
  HttpProvider::killPopups();  // one word of it is enough
  ShowErrorPopup(SPIN_ERROR_POPUP, {});
}

// Counts failures in a row only: fail, fail, success, fail leaves the count at 1.
void Slot::NoteFeatureStep(bool hasFailed) {
  if (IsMachineBeingLeft()) return;
  _failedFeatureSteps = hasFailed ? _failedFeatureSteps + 1 : 0;
  if (_failedFeatureSteps < StepPatience) return;
  HttpProvider::killPopups();
  // The server may have heard of the last step, and paid: then nothing is left to be shown at the next visit.
  ShowErrorPopup(SPIN_ERROR_POPUP,
                 objectLogic::ErrorPopupObj{
                     "Connection lost", "The casino does not answer.\nYour bonus win is paid, or waits here for you.",
                     "BACK TO LOBBY"});
}

// Snap comes last, since by then the failure mark overrides the plugin, the waits are lifted and
// the reels have a grid to stop on. If the reels aren't spinning, Snap does nothing and only the
// data is reset.
void Slot::StopOnNothing() {
  _hasSpinFailed = true;
  _awaitsAnswer = waitingForResult = waitingForAnimations = false;
  SpinResponse = nullptr;
  refs.compute->WinningLines.clear();
  suppliedResult = SubstituteGrid();
  Snap();
}

// One that looks like no win.
Grid<int> Slot::SubstituteGrid() const {
  using Rows = std::vector<std::vector<int>>;
  Rows pattern = {{4, 3, 7, 2, 1}, {8, 9, 2, 3, 1}, {5, 3, 6, 3, 5}};
  if (reelViewHeight() == 4) pattern = {{4, 5, 3, 2, 2}, {2, 3, 2, 3, 6}, {5, 4, 6, 2, 3}, {2, 3, 5, 3, 5}};
  if (auto own = Plugin() ? Plugin()->SymbolsWithoutWin() : Rows(); !own.empty()) pattern = own;

  Grid<int> grid(std::max(reelViewHeight(), 1), numberOfReels);
  // Keeps the pattern within the symbols that this machine has. With 7 prefabs the highest is 6,
  // so pattern symbol 8 becomes 1 + 7 % 6 = 2 and 6 stays 6. The floor of 1 prevents a division by
  // zero.
  int highest = std::max(static_cast<int>(symbolPrefabs.size()) - 1, 1);
  for (size_t row = 0; row < grid.Rows(); ++row) {
    auto& symbols = pattern[row % pattern.size()];
    for (size_t reel = 0; reel < grid.Columns(); ++reel)
      grid(row, reel) = 1 + (symbols[reel % symbols.size()] - 1) % highest;
  }
  return grid;
}

// ---- The music of the turning reels

void Slot::PlayReelSounds() {
  bool hasOtherMusic = IsInBonusMode() || (mode == SlotMode::freeSpins && GameSounds::instance &&
                                           GameSounds::instance->HasSound(SOUNDS_NAMES::freeSpinsBg));
  if (hasOtherMusic)
    StopReelSounds(false);
  else
    PlaySpinMusic();
  SlotSounds::Play(SOUNDS_NAMES::reelStart);
}

void Slot::PlaySpinMusic() {
  // With 3 tunes and an interval of 2, the first six spins play 1, 1, 2, 2, 3, 3, and the seventh
  // starts over at 1. An interval of 0 stays with the first tune. Below two tunes spinNum isn't
  // changed here.
  if (spinSoundsCount >= 2) {
    int played = spinSoundsInterval == 0 ? 0 : spinSoundCounter / spinSoundsInterval;
    bool startsOver = played == spinSoundsCount;
    spinSoundCounter = startsOver ? 0 : spinSoundCounter + 1;
    spinNum = startsOver ? 1 : played + 1;
  }
  auto music = SpinMusic(spinNum);
  if (!music) return;
  music->AudioType = EAudioType::Effect;
  music->isMusic = false;
  music->loop = true;
  VoraSoundManager::Instance->ResumeEffect(music);
  // Good for one pop-up: OnPopupOpened removes itself before it silences the reels, and the next
  // spin with music adds it again.
  PopupManager::OnPopupDataCreated.AddOnly(this, &Slot::OnPopupOpened);
}

// Finds the tune by spinNum, which must still be what PlaySpinMusic left. With several tunes it is
// stopped for good; a single one is paused, or runs on at volume 0 between automatic spins unless
// `force` is set.
void Slot::StopReelSounds(bool force) {
  auto music = SpinMusic(spinNum);
  if (!music) return;
  if (spinSoundsCount >= 2)
    VoraSoundManager::Instance->StopEffect(music);
  else if (force || SpinMode != SlotSpinMode::autoSpin)
    VoraSoundManager::Instance->PauseEffect(music);
  else
    GoOnUnheard(*music);
}

void Slot::OnPopupOpened(UIlogic::PopupBase&) {
  PopupManager::OnPopupDataCreated.Remove(this, &Slot::OnPopupOpened);
  StopReelSounds(true);
}
