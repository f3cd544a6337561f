/*
 * Features one symbol during free spins and spreads it over reels after a spin that pays feature
 * lines. Slot::FreeSpinsCurrentSymbol holds its picture, and a preference keeps its number between
 * visits. OnSuppliedResults stores an expanding answer in featureLineResponse; OnSpinDoneNoWins or
 * OnShowWin then leads to Expand, doScaleSymbolInReel and ShowFeatureWin, and the next OnSpinBegin
 * drops it. Symbols that wear the borrowed picture are listed in featureSymbols, so that they can
 * get their own back.
 */
#include "slots/machines/1148/SlotGame_1148.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SlotSymbol.h"
#include "slots/engine/SlotWins.h"
#include "slots/engine/controls/slotController.h"

REGISTER_COMPONENT(SlotGame_1148);

namespace {

constexpr const char *logoStartSound = "logoStart", *logoEndSound = "logoEnd";
constexpr const char* replacingSymbolsWithSelectedSound = "replacingSymbolsWithSelected";

// Goes by the symbol's own sprite, not by what its renderer shows, so a symbol that only wears the
// featured picture doesn't count. Without a featured sprite the answer is false.
bool IsFeatured(const SlotSymbol& symbol) {
  auto own = symbol.GetSprite();
  return own && Slot::FreeSpinsCurrentSymbol && own->name == Slot::FreeSpinsCurrentSymbol->name;
}

void GiveOwnFaceBack(SlotSymbol& symbol) {
  symbol.GetSpriteRenderer()->sprite = symbol.GetSprite();
  // The frame stays on a symbol whose own picture is the featured one.
  symbol.ConvertToWild(IsFeatured(symbol), true);
  symbol.RemoveTintAndSetAnimationController(false);
  symbol.Tint(true);
}

}  // namespace

// ---- Which symbol is featured

void SlotGame_1148::OnInitializing() {
  BindReachedEndOfSpin();
  RecallFeaturedSymbol();
  SlotSounds::Play(logoStartSound);
  After(0.25, this, [] { SlotSounds::Play(logoEndSound); });
  slot->ReelAnticipationOffsetY = 0;
}

// The player's own record tells of free spins at any machine, and only as the login has found them.
void SlotGame_1148::RecallFeaturedSymbol() {
  auto left = slot->Settings->isFreeSpins;
  if (!left || left->number < 1) return Preferences::Delete(prefsCrystalSpriteNum);  // who left missed their end
  for (auto& pending : {left, GameState::user->IsFreeSpins}) {
    if (!pending || !pending->special) continue;
    After(0.25, this, [] { SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg); });
    return Feature(pending->special->bookSymbol);
  }
  // The last resort, when neither record names a symbol: the number that the crystal ball saved as
  // it settled.
  if (!Preferences::Has(prefsCrystalSpriteNum)) return;
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  Feature(Preferences::GetInt(prefsCrystalSpriteNum));
}

void SlotGame_1148::Feature(int symbolNumber) {
  // Symbol 1 is crystalSprites[0]. A number outside the list leaves the featured sprite as it was,
  // and the marking still runs.
  if (symbolNumber >= 1 && symbolNumber <= std::ssize(crystalSprites))
    Slot::FreeSpinsCurrentSymbol = crystalSprites[symbolNumber - 1];
  markSelectedSymbol(true);
}

void SlotGame_1148::markSelectedSymbol(bool state, bool keepsDancing) {
  for (auto& symbol : Slot::instance->GetObject().GetAllInChildren<SlotSymbol>(true)) {
    bool isFramed = state && IsFeatured(*symbol);
    // keepsDancing matters only for framed symbols; the others pass true in any case.
    symbol->ConvertToWild(isFramed, keepsDancing || !isFramed);
  }
}

void SlotGame_1148::OnFreeSpinsEnd() {
  Preferences::Delete(prefsCrystalSpriteNum);
  // Cleared before the symbols get their faces back, because GiveOwnFaceBack asks IsFeatured and
  // would otherwise leave frames on.
  Slot::FreeSpinsCurrentSymbol = nullptr;
  GameState::user->IsFreeSpins = nullptr;
  returnOldFeatureToOriginalSymbols();
  markSelectedSymbol(false);
}

void SlotGame_1148::OnDestroySlot() {
  // The sprite is static and would outlive this machine.
  Slot::FreeSpinsCurrentSymbol = nullptr;
  SlotCallbacks::OnDestroySlot();
}

void SlotGame_1148::OnApplicationQuit() {
  Preferences::Delete(prefsCrystalSpriteNum);
}

// ---- A spin

void SlotGame_1148::OnSpinBegin(const SlotWinDataPtr&) {
  // The stored answer doubles as the sign that the last spin expanded; the tint is reset only
  // then.
  if (std::exchange(featureLineResponse, nullptr)) slot->TintAllSymbols(true);
}

void SlotGame_1148::OnSuppliedResults() {
  auto answer = slot->SpinResponse;
  if (!answer) return log::Error("SlotGame_1148: Spin response is null!");
  // Both lists are needed: Expand reads the first combination, and ShowFeatureWin adds up the
  // lines.
  if (!answer->aWinningLineFS.empty() && !answer->aFinalSymbolCombo_fs.empty()) featureLineResponse = answer;
}

void SlotGame_1148::OnReelLand(int reelIndex) {
  SlotCallbacks::OnReelLand(reelIndex);
  auto jackpot = slot->SpinResponse ? slot->SpinResponse->personalJackpotClassicWin : nullptr;
  if (!jackpot || jackpot->totalWin <= 0 || !jackpot->updateJackpot) return;
  // Counts the reel now landing as well: of five reels, index 4 gives 1 and index 3 gives 2. The
  // last one drops its anticipation for a jackpot in any mode, the one before it only while the
  // slot still spins at normal speed.
  int turning = slot->numberOfReels - reelIndex;
  bool hasTime = slot->GetSlotState() == SlotState::spinning && !slot->isFastMode;
  if (turning == 1 || (turning == 2 && hasTime)) slot->ReelAt(reelIndex)->SetAnticipation(false, false);
}

void SlotGame_1148::OnSpinDoneNoWins() {
  if (!featureLineResponse) return SlotCallbacks::OnSpinDoneNoWins();
  slotController::ClearWin();
  Expand();
}

// The plain wins come first.
void SlotGame_1148::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>&) {
  if (!featureLineResponse) return slot->showWins(win);
  slot->showWinsOnly(win);
  // Keeps the slot in the special state through the 2.5 s of plain wins, before Expand sets it
  // again.
  slot->setState(SlotState::showingSpecialSymbols);
  if (slotController::instance && !win.isJackpotWin) slotController::instance->UpdateWinAmount(win.totalWon, {}, 0);
  After(2.5, this, [this] {
    // The plain wins' display is cleared first, so the expansion doesn't start on top of it.
    slot->refs.wins->reset();
    Slot::OnStopSymbolsAnim();
    slot->removeWinboxesOnSpin();
    Expand();
  });
}

// Neither the next spin nor the summary cuts into the pulse.
void SlotGame_1148::OnReachedEndOfSpin() {
  _pulse.OnComplete({this, [this] { SlotCallbacks::OnReachedEndOfSpin(); }});
}

// ---- The expansion

void SlotGame_1148::Expand() {
  slot->setState(SlotState::showingSpecialSymbols);
  // One entry for each reel, by key, and a negative one leaves its reel out: {4, -1, 4} expands
  // reels 0 and 2 and dims reel 1. Stopping at the first key beyond the list relies on ascending
  // keys.
  auto& named = featureLineResponse->aFinalSymbolCombo_fs.front();
  std::vector<Ref<SlotReel>> reels;
  for (auto& [key, reel] : slot->reels) {
    if (key >= std::ssize(named)) break;
    if (named[key] < 0)
      reel->TintAllSymbols(false);
    else
      reels.push_back(reel);
  }
  Start(this, doScaleSymbolInReel(reels));
}

// Takes the reels by value: the routine pauses and goes on after Expand has returned, when a
// reference to its local list would dangle.
Routine SlotGame_1148::doScaleSymbolInReel(std::vector<Ref<SlotReel>> reels) {
  for (auto& reel : reels) {
    for (auto& symbol : reel->symbols) {
      // Listed before its looks change, so a symbol altered halfway through the routine can still
      // be restored.
      featureSymbols.push_back(symbol);
      symbol->ConvertToWild(true, false);
      symbol->RemoveTintAndSetAnimationController(true);
      if (Slot::FreeSpinsCurrentSymbol) symbol->GetSpriteRenderer()->sprite = Slot::FreeSpinsCurrentSymbol;
      // No pause follows a reel's last symbol, so the sound falls together with it. Three symbols
      // take 0.2 s.
      if (symbol != reel->symbols.back()) co_await Seconds(0.1);
    }
    SlotSounds::Play(replacingSymbolsWithSelectedSound);
  }
  for (auto& symbol : featureSymbols) symbol->DoScaleInOutEffect(0.3f, 2, true);
  // An empty job that serves as a clock for the pulse. It has to be in place before
  // ShowFeatureWin, which can bring on the end of the spin that waits for it.
  _pulse = After(2.2, this, [] {});
  ShowFeatureWin();
}

void SlotGame_1148::ShowFeatureWin() {
  std::int64_t won = 0;
  // Lines of 300 and 200 are shown as one win of 500. A sum of zero skips the win display and goes
  // on to the balance and the end-of-spin checks.
  for (auto& line : featureLineResponse->aWinningLineFS) won += line.amount;
  if (won > 0) return slot->InvokeWinLine({.totalWon = won, .totalWonAdjusted = won}, 0);
  slot->ShowBalanceAfterSpin();
  CheckForSpecialFeaturesEndOfSpin();
}

// Each keeps the featured picture until it has rolled out of sight.
void SlotGame_1148::OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) {
  if (std::erase(featureSymbols, symbol) > 0) GiveOwnFaceBack(*symbol);
}

void SlotGame_1148::returnOldFeatureToOriginalSymbols() {
  // The exchange empties the member first, so a symbol that returns to the pool later is not
  // restored a second time.
  for (auto& symbol : std::exchange(featureSymbols, {}))
    if (symbol) GiveOwnFaceBack(*symbol);
  slot->TintAllSymbols(true);
}
