/*
 * Plays the link bonus as a popup over the slot, from the start popup to handing the reels back.
 * Play repeats one step until the server calls the bonus complete: the free cells spin, an answer
 * is fetched, the cells stop on it, new coins lock and a double acts. _response steers all of
 * this, while _grid and _wins hold its board for the steps that show it. Afterwards the coins are
 * counted one by one, and closing the end popup leads to Unload. An answer that fails on every try
 * leads there directly.
 */
#include "slots/machines/1155/LinkFeatureBonus1155.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SlotWins.h"
#include "slots/engine/controls/slotController.h"
#include "slots/engine/jackpots/JackpotHandler.h"
#include "slots/engine/popups/Uncovered.h"
#include "slots/machines/common/PopupGate.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(LinkFeatureBonus1155);

using namespace linkCoins;

namespace {

constexpr int Tries = 3;  // after the last one the machine offers the way to the lobby
constexpr double ShortestSpin = 0.4, SecondsBetweenTries = 1.5;

void ShowFreeSpinsTooltip(const Slot& slot, bool show) {
  if (slot.IsInFreeSpinsMode() && slotController::instance) slotController::instance->ToggleFreeSpinsTooltip(!show);
}

}  // namespace

// What is switched off here, the slot and the free spins tooltip, is switched on again in Unload,
// so every later way out has to pass through it. ReadBoard comes before Play because the cells are
// built from what it reads.
void LinkFeatureBonus1155::initPopup(const AnyData& data) {
  slot = Slot::instance;
  if (!slot) return DestroyPopup();
  GetObject().SetParent(slot->GetObject(), Keep::LocalPlace);  // to share its units, and its end
  slot->SetDisable();
  ShowFreeSpinsTooltip(*slot, false);
  _round.Begin();
  slot->setState(SlotState::showingPopup);
  ReadBoard();
  Start(this, Play(data));
}

Routine LinkFeatureBonus1155::Play(AnyData data) {
  co_await Seconds(2);
  co_await PopupGate::OnlyOneShown();
  SlotSounds::Play("link_start");
  Action<bool> start{this, [this](bool) { _isStarted = true; }};
  PopupManager::showChildPopup(ChildPopup(StartPopupTemplate, data, start));
  co_await Seconds(1);
  // The cells are laid out while the start popup is still up; the first spin waits until that
  // popup has called back.
  CreateLinkIndependentReels();
  co_await Until([this] { return _isStarted; });
  SlotSounds::Play("link_music");

  do {
    co_await PopupGate::OnlyOneShown();
    co_await OnSpinBegin();
    if (!_response) co_return Unload();  // the server keeps the bonus for the next visit
    co_await PlayAnimations();
  } while (!_response->isComplete);

  co_await ShowEndAnimation();
  co_await Uncovered();
  CheckForGrandPopup();
  ShowEndPopup();
}

// ---- A spin

Routine LinkFeatureBonus1155::OnSpinBegin() {
  // Takes the spin off at once, without waiting for the server. The answer's own count replaces it
  // in PlayAnimations, so 3 drops to 2 and may jump back to 3 after a new coin.
  changeRemainingSpins(std::max(_leftSpinsCounter - 1, 0));
  co_await Seconds(1);
  SlotSounds::Play(SOUNDS_NAMES::reelStart);
  // The reels turn before the request goes out, which hides the time that the answer takes.
  for (auto& [cell, reel] : spinReels) reel->Spin();
  co_await SendSpinRequest();
}

Routine LinkFeatureBonus1155::SendSpinRequest() {
  Action<ReSpinRound::Answer> take{this, [this](ReSpinRound::Answer answer) {
                                     _response = std::move(answer);
                                     _isAsking = false;
                                   }};
  for (int tried = 0; tried < Tries; ++tried) {
    // Raised before asking, so that an answer arriving at once is not overwritten and then waited
    // for without end.
    _isAsking = true;
    ReSpinRound::Ask(take);
    // The first wait keeps the reels turning for at least 0.4 seconds however fast the answer is;
    // later tries last at least 1.5 seconds each. After the third failure _response is empty,
    // which Play takes as the end.
    co_await Seconds(tried == 0 ? ShortestSpin : SecondsBetweenTries);
    co_await Until([this] { return !_isAsking; });
    if (_response) break;
  }
}

void LinkFeatureBonus1155::changeRemainingSpins(int spinsLeft) {
  // Only a rise is celebrated: going from 2 to 3 punches the counter, going from 3 to 2 just
  // changes the text.
  if (std::exchange(_leftSpinsCounter, spinsLeft) < spinsLeft) Tween::PunchScale(spinsObj, {0.25f, 0.25f}, 0.6, 4);
  spinsText->Set(std::to_string(spinsLeft));
}

Routine LinkFeatureBonus1155::PlayAnimations() {
  startGame = false;
  // Has to be asked before ShowWin, which moves the cells of new coins out of spinReels;
  // afterwards the result would be false each time.
  const bool hasNews =
      std::ranges::any_of(_response->winTable, [&](auto& coin) { return spinReels.contains(coin.At()); });
  // Both are replaced before the reels stop, since StopReels takes its targets from _grid and the
  // symbols created on the way take their amounts from _wins.
  _grid = _response->finalSymbol;
  _wins = _response->winTable;
  SortAsRead(_wins);
  co_await StopReels();
  spinsObj->SetActive(true);
  changeRemainingSpins(_response->spinCount);
  co_await ShowWin(1);
  if (hasNews) co_await ShowDouble();
}

Routine LinkFeatureBonus1155::StopReels() {
  for (int reel = 0; reel < slot->numberOfReels; ++reel) {
    for (Cell cell{0, reel}; cell.row < slot->reelViewHeight(); ++cell.row) {
      if (!spinReels.contains(cell)) continue;
      int symbol = objectLogic::SymbolAt(_grid, cell);
      // The index may belong to a value just appended to _strip; the reels were given that same
      // strip, so they can stop there.
      spinReels[cell]->Stop(randomIndexInListWithValue(symbol));
      co_await Seconds(0.25);
      SlotSounds::Play(SOUNDS_NAMES::reelStop);
      if (IsCoin(symbol)) SlotSounds::Play("link_symbol");
    }
  }
  co_await Until(
      [this] { return std::ranges::all_of(spinReels, [](auto& each) { return each.second->IsStopped(); }); });
}

Routine LinkFeatureBonus1155::ShowDouble() {
  // This points into _wins, which must not change while the routine waits. The double must be
  // locked already, or nothing is played.
  auto* twice = Find(_wins, DOUBLE_COIN_NUMBER);
  auto doubler = twice ? LockedSymbolOf(*twice) : nullptr;
  if (!doubler) co_return;
  co_await Seconds(1);
  SetDoubleSymbol(doubler, "double");
  SlotSounds::Play("double");
  co_await Seconds(1);
  for (auto& coin : _wins) {
    // Jackpot coins keep their amounts, and the double itself turns into an ordinary coin with its
    // own total only after the others.
    if (coin.symbolNumber != REGULAR_COIN_NUMBER) continue;
    if (auto symbol = LockedSymbolOf(coin)) {
      SetWinSymbol(symbol, coin.totalWin, "double");
      SlotSounds::Play("double");
    }
    co_await Seconds(0.5);
  }
  co_await Seconds(1);
  SetWinSymbol(doubler, twice->totalWin, "double");
  SlotSounds::Play("double_chip");
  co_await Seconds(1);
}

// ---- The end

Routine LinkFeatureBonus1155::ShowEndAnimation() {
  spinsObj->SetActive(false);
  for (auto& [cell, reel] : stopReels) reel->getSymbol(0)->Tint(false);
  std::int64_t sum = 0;
  Ref<SlotSymbol> lit;
  for (auto& coin : _wins) {
    if (IsJackpot(coin.symbolNumber)) {
      co_await PayJackpotCoin(coin);
    } else {
      SlotSounds::Play("fireball");
      co_await Seconds(0.75);
    }
    if (lit) lit->Tint(false);
    lit = LockedSymbolOf(coin);
    if (lit) lit->Tint(true);
    Trigger(lit, "double");
    // Coins of 100 and 250 are counted as 0 to 100, then 100 to 350; the sum is raised only after
    // the call because it is passed as the starting amount.
    CountCoin(coin, sum);
    sum += coin.totalWin;
  }
  co_await Seconds(1);  // the last one is counted, too, before the total covers it
}

// The total of free spins lacks what the bonus pays, as their summary does.
void LinkFeatureBonus1155::CountCoin(const objectLogic::WinTable& coin, std::int64_t before) const {
  auto& controls = slotController::instance;
  if (!controls) return;
  std::int64_t sum = before + coin.totalWin;
  if (!slot->IsInFreeSpinsMode()) return controls->UpdateWinAmount(sum, coin.totalWinStr, before);
  controls->UpdateWinAmountText(coin.totalWinStr.empty() ? ToText(sum, "N0") : coin.totalWinStr);
}

// Not a coroutine itself: the label and the sound start with the call, and the caller waits on the
// routine returned by ShowJackpot. The labels are expected as children in the order of the jackpot
// numbers, beginning with MINI.
Routine LinkFeatureBonus1155::PayJackpotCoin(objectLogic::WinTable coin) {
  auto jpLabels = slot->GetObject().FindDeep("Jackpots");
  if (auto label = jpLabels ? jpLabels->Child(coin.symbolNumber - MINI) : nullptr)
    Tween::Scale(label, 1.25f, 0.5).Ease(Ease::Linear).Loops(4, Loop::BackAndForth);
  SlotSounds::Play(SOUNDS_NAMES::jackpotPopup);
  return ShowJackpot(slot->Get<JackpotHandler>(), coin, {});
}

void LinkFeatureBonus1155::CheckForGrandPopup() {
  if (_response->grandJackpotWin >= 1)
    PopupManager::showChildPopup(ChildPopup(GrandPopupTemplate, _response->grandJackpotWin));
}

void LinkFeatureBonus1155::ShowEndPopup() {
  if (_response->grandJackpotWin > 0 && slotController::instance)  // which no coin has counted
    slotController::instance->UpdateWinAmountText(ToText(_response->deltaVoraCoins, "N0"));
  PopupManager::showChildPopup(ChildPopup(EndPopup, _response, {this, [this](bool) { Unload(); }}));
}

void LinkFeatureBonus1155::Unload() {
  SlotSounds::Stop("link_music");
  if (!slot->IsInFreeSpinsMode()) SlotSounds::Stop(SOUNDS_NAMES::freeSpinsBg);
  try {
    // Without an answer the reels keep the symbols they had. An exception is only logged, because
    // the slot must still be shown and enabled below.
    if (_response) LeaveBoardOnReels();
  } catch (const std::exception& error) {
    log::Warning(std::string("error unloading bonus game 1155 > ex: ") + error.what());
  }
  HideSlotSymbols(false);
  slot->refs.compute->lineResultData.clear();  // their symbols are gone
  slot->refs.wins->reset();
  slot->SetEnable();
  ShowFreeSpinsTooltip(*slot, true);
  _response ? _round.End() : _round.GiveUp();  // the next free spin would pass over what waits at the server
  DestroyPopup();
}
