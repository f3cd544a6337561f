/*
 * Runs a bonus round in two phases, first the spins and then the count. A spin is asked of the
 * round, its answer is handed back as the result, and the event of the finished spin decides
 * whether another one starts. The count then walks the win table of the last answer with one
 * index: a coin dances, its jackpot pop-up shows, the amount grows, and the next step begins.
 * After the last step the end panel opens, and from then on closing the pop-up shows the new
 * balance and unloads the bonus.
 */
#include "slots/machines/respin_bonus/ReSpinJackpotBonus.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/common/PopupGate.h"
#include "slots/machines/respin_bonus/CoinGame.h"

REGISTER_COMPONENT(ReSpinJackpotBonus);

namespace {
constexpr double SecondsBetweenSpins = 1, SecondsForACoin = 1.2;
}

// ---- The spins

void ReSpinJackpotBonus::initPopup(const AnyData& data) {
  // Data that holds no bool counts as a fresh start.
  _isResumed = data.As<bool>() && *data.As<bool>();
  CoinGame::ShowStart(GetObject(), StartPopupTemplate, data, {this, &ReSpinJackpotBonus::onStart});
}

void ReSpinJackpotBonus::onStart() {
  slot = Slot::instance;
  // Leave reads the slot's mode, so without a slot the pop-up has to be destroyed directly.
  if (!slot) return DestroyPopup();
  Slot::OnSpinDone.Add(this, &ReSpinJackpotBonus::Slot_OnSpinDone);
  if (_hasHugeCoins) Slot::OnSpinBegin.Add(this, &ReSpinJackpotBonus::Slot_OnSpinBegin);
  // A resumed bonus gets its counter in Slot_OnSpinDone, once SetResult has replaced the default
  // of three.
  if (!_isResumed) CountSpins();
  _round.Begin();
  if (auto glow = World::Find("jackpotsWrapperBg")) JackpotsBgAnim = glow->Get<Animator>();
  if (JackpotsBgAnim) JackpotsBgAnim->SetTrigger("playanim");
  Start(this, spinReels());
}

Routine ReSpinJackpotBonus::spinReels() {
  co_await PopupGate::OnlyOneShown();
  // The spin is taken off before it is asked for: 3 becomes 2 and spins, 1 becomes 0 and still
  // spins, 0 becomes -1 and the routine ends.
  if (--_leftSpinsCounter < 0) co_return;
  _round.Spin({this, &ReSpinJackpotBonus::SetResult});
  if (_isCounting) changeRemainingSpins();
}

void ReSpinJackpotBonus::CountSpins() {
  // Called at the start and after finished spins, so the flag keeps ShowCounter to a single call.
  if (!std::exchange(_isCounting, true)) ShowCounter();
}

void ReSpinJackpotBonus::SetResult(ReSpinRound::Answer answer) {
  if (!answer) return Leave();
  _results = answer;
  // The answer overrides the local count and can raise it: if 3 had dropped to 2, a spinCount of 3
  // puts it back to 3.
  _leftSpinsCounter = answer->spinCount;
  try {
    _round.Supply(ReSpinRound::ResultOf(answer));
  } catch (const std::exception& error) {
    log::Error("Something went wrong on bonus {0}, ex: {1}", slot->gameId, error.what());
    _round.GiveUp();
    Leave();
  }
}

// The huge coin's copy has to cover the three reels that turn behind it, and the coin that comes with them.
void ReSpinJackpotBonus::Slot_OnSpinBegin(const SlotWinDataPtr&) {
  auto& copies = slot->ReelAt(CoinGame::ReelOfHugeSymbols)->GetStickySymbols();
  // The flag is set once copies exist. A spin that begins without them leaves it unset, so the
  // next one tries again.
  if (copies.empty() || std::exchange(isHugeSymbolShown, true)) return;
  for (auto& [position, copy] : copies) {
    for (auto& sprite : copy->GetAllInChildren<SpriteRenderer>(true)) {
      // Background 4, symbol 5 and amount 6 keep the parts of the copy in their own order.
      if (sprite->Name() == "symbol") sprite->layer.order = 5;
      if (sprite->Name() == "bg") sprite->layer.order = 4;
    }
    for (auto& text : copy->GetAllInChildren<Text>(true))
      if (text->Name() == "textAmount") text->layer.order = 6;
  }
}

void ReSpinJackpotBonus::Slot_OnSpinDone(std::int64_t, std::int64_t) {
  // The event belongs to Slot and not to this bonus, so a spin that ends before an answer is there
  // is passed over.
  if (!slot || !slot->SpinResponse || !_results) return;
  slot->setState(SlotState::showingSpecialSymbols);
  CountSpins();
  changeRemainingSpins();
  if (!_results->winTable.empty()) AnimateHeldCoins();
  // Either condition ends the spins: with 2 left but isComplete set, the count starts right away.
  After(SecondsBetweenSpins, this,
        [this] { _leftSpinsCounter > 0 && !_results->isComplete ? void(Start(this, spinReels())) : showEndFeature(); });
}

void ReSpinJackpotBonus::AnimateHeldCoins() {
  // In this mode the huge coin's reel animates its sticky copies, while the other reels drop
  // theirs before the coins of the table are animated.
  bool keepsHugeCoin = _hasHugeCoins && slot->mode == SlotMode::bonusAndFreeSpins;
  for (auto& [key, reel] : slot->reels)
    keepsHugeCoin&& key == CoinGame::ReelOfHugeSymbols ? reel->AnimateStickySymbols() : reel->RemoveStickySymbols();
  for (auto& coin : _results->winTable) AnimateCoin(coin);
}

void ReSpinJackpotBonus::AnimateCoin(const objectLogic::WinTable& coin) {
  if (auto reel = slot->ReelAt(coin.At().reel)) reel->AnimateSymbol(coin.At().row, false, false, false);
}

// ---- The count

void ReSpinJackpotBonus::showEndFeature() {
  CoinGame::RemoveStickySymbols();
  HideCounter();
  if (WinAmountBg) WinAmountBg->SetActive(true);
  animateEndSymbols();
}

// One step of the count, entered again after each amount. With two coins and a grand jackpot it
// runs four times: counter 0 and 1 show the coins, 2 the grand jackpot, 3 the end panel.
void ReSpinJackpotBonus::animateEndSymbols() {
  Slot::OnStopSymbolsAnim();  // only the coin that is counted dances
  if (counter < _results->winTable.size()) {
    SlotSounds::Play("cash");
    if (_hasHugeCoins) SlotSounds::Play("fireball");
    AnimateCoin(_results->winTable[counter]);
    After(SecondsForACoin, this, {this, &ReSpinJackpotBonus::onSymbolAnimEnd});
  } else if (_results->grandJackpotWin >= 1 && !std::exchange(isGrandJackpotShowing, true)) {
    ShowJackpot(GrandJackpotTemplate, _results->grandJackpotWin);
  } else {
    auto& told = _results->totalWinStr;
    EndPopupTotalWinText->Set(told.empty() ? ToText(_results->deltaVoraCoins, "N0") : told);
    // Has to be set before the automatic close is arranged, since OnClosePopup ignores a close
    // while it is false.
    _canBeCollected = true;
    ShowEndPanel();
    SlotSounds::Play(SOUNDS_NAMES::bonusWin);
    CheckForAutoClose(END_POPUP_NAME);
  }
}

void ReSpinJackpotBonus::onSymbolAnimEnd() {
  auto& coin = _results->winTable[counter];
  auto popup =
      CoinGame::ChooseJackpot(coin.symbolNumber, MiniJackpotTemplate, MinorJackpotTemplate, MajorJackpotTemplate);
  // The coin's win is wrapped as a personal jackpot, the record that is handed to the pop-up.
  auto jackpot = std::make_shared<objectLogic::JackpotObject>();
  jackpot->personalJackpotClassicWin = std::make_shared<objectLogic::personalJackpotClassicWin>();
  jackpot->personalJackpotClassicWin->totalWin = static_cast<double>(coin.totalWin);
  jackpot->personalJackpotClassicWin->totalWinStr = coin.totalWinStr;
  ShowJackpot(popup, jackpot);
}

void ReSpinJackpotBonus::ShowJackpot(const Ref<Object>& popup, AnyData data) {
  CoinGame::ShowJackpot(popup, std::move(data), {this, &ReSpinJackpotBonus::doIncreaseWinAmount});
}

void ReSpinJackpotBonus::doIncreaseWinAmount() {
  ShowRunningWin();
  // The grand jackpot comes when counter is already past the table, so the table must not be
  // indexed then.
  auto* coin = isGrandJackpotShowing ? nullptr : &_results->winTable[counter];
  // A ready text for the running sum is shown at once, and the count moves on without a tween.
  if (coin && !coin->totalSumStr.empty()) {
    WinAmountText->Set(coin->totalSumStr);
    return AfterAmountIncreased();
  }
  std::int64_t before = currentWinAmount;
  currentWinAmount += coin ? coin->totalWin : _results->grandJackpotWin;
  // With 500 counted so far and a coin of 200, the text runs from 500 to 700, and the end of the
  // tween starts the next step.
  amountTween = TweenWinAmount(before);
}

Tween ReSpinJackpotBonus::TweenWinAmount(std::int64_t from) {
  auto show = [this](std::int64_t coins) { WinAmountText->Set(ToText(coins, "N0")); };
  return Tween::Number(this, from, currentWinAmount, _countSeconds, show)
      .OnDone({this, &ReSpinJackpotBonus::AfterAmountIncreased});
}

void ReSpinJackpotBonus::AfterAmountIncreased() {
  ++counter;
  animateEndSymbols();
}

// ---- The end

void ReSpinJackpotBonus::ShowEndPanel() {
  EndPopupCanvas->SetActive(true);
}

Tween ReSpinJackpotBonus::HideEndPanel() {
  return CoinGame::SlideAway(EndPopupBg);
}

void ReSpinJackpotBonus::OnClosePopup() {
  // Clearing the flag here makes a second tap during the slide do nothing.
  if (!std::exchange(_canBeCollected, false)) return;
  SlotSounds::Play("coins_use");
  HideEndPanel().OnDone([this] {
    Slot::ShowBalance(_results->totalVoraCoins, _results->voraCoinsStr);
    Unload();
  });
}

void ReSpinJackpotBonus::Unload() {
  Slot::OnSpinBegin.RemoveAllOf(this);
  if (_results->resetJackpot) slot->UpdateJackpots(_results->resetJackpot);  // before the next free spin
  try {
    _round.End();
  } catch (const std::exception& error) {
    // A failure at the end of the round is just logged, so that Leave still closes the pop-up.
    log::Warning("error unloading bonus game {0} > ex: {1}", slot->gameId, error.what());
  }
  Leave();
}

// The start pop-up has laid its music over the machine's own.
void ReSpinJackpotBonus::Leave() {
  if (JackpotsBgAnim) JackpotsBgAnim->SetTrigger("stopAnim");
  // Free spins that are still going on keep this music.
  if (!slot->IsInFreeSpinsMode()) SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
  DestroyPopup();
}
