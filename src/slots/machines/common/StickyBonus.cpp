/*
 * Plays re-spins in which certain symbols stay on the reels. initBonus holds the machine's spins
 * and lays the first symbols; then spinReels asks, setResult supplies the reels, and OnSpinDone
 * starts FinishReSpin, which spins again or ends the bonus. results carries the current answer
 * through these steps and is emptied on the way back to the free spins. The hold taken at the
 * start is given back by ReturnToFreeSpins or, on an early exit, by unloadBonus.
 */
#include "slots/machines/common/StickyBonus.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/SlotUtils.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/machines/common/PopupGate.h"

REGISTER_COMPONENT(StickyBonus);

using objectLogic::Cell;

void StickyBonus::initBonus() {
  slot = Slot::instance;
  if (!slot) return unloadBonus();
  HoldSpins(this);
  slotController::ClearWin();
  SlotSounds::Play("respin");
  ShowStart();

  Cells scatters;
  // The bonus was either won by the spin just shown or is still pending in the machine's settings;
  // the spin goes first.
  auto trigger = slot->SpinResponse ? slot->SpinResponse->reSpinBonusGame : nullptr;
  if (trigger && !trigger->winningSymbols.empty()) {
    if (trigger->scattersCounter >= 1) scatters = CellsOf(SCATTER_SYMBOL, slot->SpinResponse->finalSymbol);
    checkForStickySymbols(trigger->winningSymbols);
  } else if (auto pending = slot->Settings->isBonusGame) {
    if (pending->scattersCounter >= 1) ShowResumedScatters(pending->scattersCounter);
    checkForStickySymbols(pending->winningSymbols);
  }

  slot->ToggleIgnoreTintDuringBonus(true);
  slot->TintAllSymbols(true);
  SlotSounds::Play(SOUNDS_NAMES::bonusGameBg);
  _round.Begin();
  // Has to follow Begin, which would choose the plain bonus mode when no free spins are on.
  slot->setMode(SlotMode::bonusAndFreeSpins);
  slot->setState(SlotState::ready);
  Start(this, Begin(std::move(scatters)));
}

Routine StickyBonus::Begin(Cells scatters) {
  if (scatters.empty())
    co_await Seconds(2);
  else
    co_await BeginWithScatters(scatters);
  co_await spinReels();
}

// ---- A re-spin

Routine StickyBonus::spinReels() {
  co_await PopupGate::NoneShown();
  // The machine may have gone while a pop-up was being waited for.
  if (slot) _round.Spin({this, &StickyBonus::setResult});
}

void StickyBonus::setResult(ReSpinRound::Answer answer) {
  results = answer;
  // Uses OfReSpin directly, so the winning lines stay in the result, which ResultOf would clear.
  if (answer) return _round.Supply(objectLogic::SpinResponse::OfReSpin(answer));
  // The round has already been given up by now; what remains is the music and the bonus itself.
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  unloadBonus();
}

void StickyBonus::OnSpinDone() {
  if (!slot) return;
  slot->setState(SlotState::ready);
  // Without an answer the spin is not one of the bonus's own.
  if (results) Start(this, FinishReSpin());
}

Routine StickyBonus::FinishReSpin() {
  // The completing answer lays no new symbols.
  if (!results->isComplete) checkForStickySymbols(results->symbolsForRespinLinkGame);
  if (results->_amountOfScatterSymbols < 1)
    co_await Seconds(1);
  else
    co_await checkForFreeSpinsFromScatters(
        CellsOf(SCATTER_SYMBOL, SlotUtils::ConvertFinalSymbolsListToArray(results->_aFinalSymbolCombo)));

  if (results->isComplete) {
    co_await showEndFeature();
  } else {
    co_await Seconds(1);
    // Returns once the request is out; the next round comes through OnSpinDone, so the routines
    // don't pile up.
    co_await spinReels();
  }
}

// ---- Symbols that stay

void StickyBonus::checkForStickySymbols(std::vector<std::vector<int>>& grid) {
  bool isAny = false;
  for (int row = 0; row < std::ssize(grid); ++row) {
    for (int reel = 0; reel < std::ssize(grid[row]); ++reel) {
      int& symbol = grid[row][reel];
      // Zero marks a cell where nothing stays.
      if (symbol == 0) continue;
      // Changes the answer's own grid, since symbol is a reference into it.
      if (symbol == RANDOM_WILD_SYMBOL) symbol = WILD_SYMBOL;
      createStickySymbol(symbol, {row, reel});
      isAny = true;
    }
  }
  // Once for the whole grid, also when its symbols were all laid before.
  if (isAny) SlotSounds::Play("StickySymbol");
}

void StickyBonus::createStickySymbol(int symbolIndex, Cell cell) {
  // The first symbol laid on a cell keeps it, so grids that repeat earlier symbols do no harm.
  if (stickySlotSymbols.contains(cell)) return;
  if (auto sticky = StickySymbol::Lay(symbolIndex, cell, StickyContainer_TEMPLATE, GetObject(), symbolOnStickyLayer))
    stickySlotSymbols[cell] = *sticky;
}

bool StickyBonus::CheckForStickySymbol(const SlotSymbol& symbol) const {
  return stickySlotSymbols.contains(symbol.GetSymbolPosition().At());
}

// ---- Scatters

Routine StickyBonus::checkForFreeSpinsFromScatters(Cells cells) {
  if (cells.empty()) co_return;
  std::vector<Routine> flights;
  // All flights start before the first is awaited, so the scatters fly together.
  for (Cell cell : cells) flights.push_back(Start(this, FlyScatter(cell)));
  for (const Routine& flight : flights) {
    // A flight that fails is logged and passed over, so that the free spins are still awarded.
    try {
      co_await flight;
    } catch (const std::exception& error) {
      log::logMsg(LogLevel::Exception,
                  fmt::format("{0} - Exception at checkForScattersSymbols: {1}", ClassNameOf(*this), error.what()));
    }
  }
  if (!results || results->isFreeSpinsWin < 1) co_return;
  co_await AnnounceFreeSpins(results->isFreeSpinsWin);
  slot->AddAdditionalFreeSpins(results->isFreeSpinsWin);
  // With spins added, the current one can no longer be the last.
  slot->IsLastFreeSpins = false;
}

Ref<Object> StickyBonus::TakeScatterTarget() {
  // Goes round three targets: the fourth scatter heads for the first one again.
  int place = currentScatters++ % 3;
  if (place < std::ssize(scattersTargets) && scattersTargets[place]) return scattersTargets[place];
  log::Error(ClassNameOf(*this) + ": Couldn't find transform target for scatters animation!");
  return nullptr;
}

// ---- The end

Routine StickyBonus::showEndFeature() {
  auto [win, winText] = TotalWin();
  if (slotController::instance) slotController::instance->UpdateWinAmount(win, winText);
  Slot::ShowBalance(results->totalVoraCoins, results->voraCoinsStr);
  co_await Seconds(2);  // what has won still stands out while it is counted
  co_await ShowEnd();
  co_await Seconds(0.5);
  if (PopupGate::IsAnyShown()) co_await PopupGate::NoneShown();  // else at once, while the total is on show
  ReturnToFreeSpins();
  co_await Seconds(1);
  unloadBonus();
}

// Their summary ends the free spins when it closes; without one they end at once.
void StickyBonus::ReturnToFreeSpins() {
  // Takes the series out and empties results in one step, so that the ends of the coming free
  // spins don't start FinishReSpin.
  auto series = std::exchange(results, nullptr)->isFreeSpins;
  stickySlotSymbols.clear();
  // Before FireSpin below, which is meant to run without the hold.
  ReleaseSpins(this);
  // A missing series or a negative number counts as no spins left, which leads to the summary.
  slot->freeSpinsLeftSpins = series ? std::max(series->freeSpinsNumber, 0) : 0;
  slot->IsLastFreeSpins = !slot->IsFreeSpins();
  slot->setMode(SlotMode::freeSpins);
  slot->setState(SlotState::ready);
  OnBackToFreeSpins(slot->IsFreeSpins());
  if (slot->IsFreeSpins()) return slot->FireSpin();

  std::optional<FreeSpinsSummary> summary;
  if (series)
    summary = {static_cast<int>(series->totalWinCounter), series->totalWin, series->totalWinStr, slot->gameId};
  slot->SpinResponse = nullptr;  // its total is older than the summary's
  slot->ShowEndFreeSpinsPopup(false, summary);
  SlotPendingPopups::Instance().ShowPopups();
}

void StickyBonus::unloadBonus() {
  // Early exits come here without passing ReturnToFreeSpins, so the hold is released here as well.
  ReleaseSpins(this);
  SlotSounds::Stop(SOUNDS_NAMES::bonusGameBg);
  slotController::ClearWin();
  GetObject().Destroy();
}
