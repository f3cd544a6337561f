/*
 * Plays the jackpot re-spins from the first announcement to the summary. InitBonusGame holds
 * ordinary spins, lays the jackpots already won and leads to spin, which waits for pop-ups to go.
 * The answer passes through setResult to the reels, and OnSpinDone then chooses: another re-spin,
 * the summary, or an early end after a failure. Both endings go through unloadBonus, which gives
 * back what InitBonusGame has taken. The grid and the music depend on whether the machine is under
 * water.
 */
#include "slots/machines/1157/BonusGame_1157.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/slots/BonusGameRecords.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "services/SlotUtils.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/engine/SpinHold.h"
#include "slots/engine/controls/slotController.h"
#include "slots/engine/popups/FeatureStep.h"
#include "slots/machines/1157/Popups_1157.h"
#include "slots/machines/1157/SlotGame_1157.h"
#include "slots/machines/common/DarkBoard.h"
#include "slots/machines/common/PopupGate.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(BonusGame_1157);

using objectLogic::Cell;

namespace {

constexpr int JACKPOT_SYMBOL = 10;
constexpr int StickyOrder = 5;
constexpr const char* JACKPOT_FEATURE_TEXT = "JACKPOT FEATURE\nActivated!";
constexpr const char* StickySymbolAppearSound = "StickySymbolAppear";

}  // namespace

void BonusGame_1157::InitBonusGame(Ref<SlotGame_1157> machine) {
  slotGame_1157 = machine;
  slot = Slot::instance;
  // Paired with ReleaseSpins in unloadBonus.
  HoldSpins(this);
  Rest();
  if (slotController::instance) slotController::instance->ToggleFreeSpinsTooltip(true);

  // Right after a spin the jackpots are read from its grid. When there is no spin answer, as for a
  // bonus taken up again, they come from the saved table.
  if (auto answer = slot->SpinResponse) {
    StickJackpotsOf(machine->IsUnderWaterSpin() ? answer->finalSymbol : answer->ShownGrid());
  } else if (auto pending = slot->Settings->isBonusGame) {
    std::vector<Cell> cells;
    for (auto& entry : pending->winTable)
      if (entry) cells.push_back(entry->position.At());  // not crosswise, unlike other tables
    checkForStickySymbols(cells);
  }

  After(2, this, [this] {
    // The first re-spin starts from the callback of the announcement.
    slotGame_1157->showAnnouncement(JACKPOT_FEATURE_TEXT, {this, &BonusGame_1157::spin});
    PlayEffect(JackpotReSpin_First, 1);
  });
  SlotSounds::Play(SlotGame_1157::CrowdWowSound);
  After(0.1, this, [this] { PlayEffect(GameAwardSound, 0.6f); });
  toggleBonusGameSound(false);
}

void BonusGame_1157::Rest() {
  slot->setMode(SlotMode::bonusFeature);
  slot->setState(SlotState::ready);
}

void BonusGame_1157::toggleBonusGameSound(bool disableSound) {
  // The clip is chosen anew on each call, so music must be stopped while the machine is still on
  // the side of the water where it was started.
  auto& music = slotGame_1157->IsUnderWaterSpin() ? JackpotReSpin_UnderWater : JackpotReSpin_AboveWater;
  if (!music || !VoraSoundManager::Instance) return;
  if (disableSound)
    VoraSoundManager::Instance->StopMusicClip(music);
  else
    VoraSoundManager::Instance->PlayMusicClip(music, GetObject());
}

// ---- A re-spin

void BonusGame_1157::spin() {
  Start(this, SpinInSight());
}

Routine BonusGame_1157::SpinInSight() {
  co_await PopupGate::NoneShown();
  _round.Spin({this, &BonusGame_1157::setResult});
}

// After a failure the bonus stays until the reels stand, so that the machine goes on from rest.
void BonusGame_1157::setResult(ReSpinRound::Answer answer) {
  // Kept for OnSpinDone, which tells by it whether the round has failed.
  results = answer;
  if (!answer) return slot->setMode(SlotMode::bonusFeature);
  auto result = ReSpinRound::ResultOf(answer);
  // The grid to show comes from a different list under water than above it.
  result->finalSymbolUI = SlotUtils::ConvertFinalSymbolsListToArray(
      slotGame_1157->IsUnderWaterSpin() ? answer->_aFinalSymbolCombo : answer->_aFinalSymbolComboUI);
  _round.Supply(result);
}

void BonusGame_1157::OnSpinDone() {
  // Back to bonus mode and ready first, since each way on from here needs the slot at rest.
  Rest();
  if (!results) {
    unloadBonus();
    return NoteStep(true, true);
  }
  // Comes before the laying of symbols: the last re-spin adds none, and the summary takes its
  // number from the answer.
  if (results->isComplete) return showEndFeature();
  StickJackpotsOf(slot->suppliedResult);
  After(2, this, {this, &BonusGame_1157::spin});
}

// ---- Symbols that stay

void BonusGame_1157::StickJackpotsOf(const Grid<int>& grid) {
  // Jackpots that already stick count as well, so the sounds play again whenever the grid holds
  // one that takes part.
  if (!checkForStickySymbols(CellsOf(JACKPOT_SYMBOL, grid))) return;
  SlotSounds::Play(StickySymbolAppearSound);
  SlotSounds::Play(SlotGame_1157::CrowdWowSound);
}

bool BonusGame_1157::checkForStickySymbols(const std::vector<Cell>& cells) {
  bool isAny = false;
  for (Cell cell : cells) {
    if (cell.row > slotGame_1157->GetParticipatingRows()) continue;
    createStickySymbol(cell);
    isAny = true;
  }
  updateStickySymbolCountOnLastSymbol();
  return isAny;
}

void BonusGame_1157::createStickySymbol(Cell cell) {
  // One symbol to a cell. Leaving here also keeps _newest on the symbol that was really laid last.
  if (stickySlotSymbols.contains(cell)) return;
  auto sticky = StickySymbol::Lay(JACKPOT_SYMBOL, cell, StickyContainer_TEMPLATE, GetObject(), StickyOrder);
  // If nothing could be laid, the cell stays free for a later try.
  if (sticky) _newest = (stickySlotSymbols[cell] = *sticky).Root;
}

void BonusGame_1157::updateStickySymbolCountOnLastSymbol() {
  if (!_newest) return;
  // One counter serves the whole bonus and moves from symbol to symbol. Its local place is kept,
  // so it sits alike on each.
  if (!textCanvasObject) textCanvasObject = Object::Copy(TextCanvasObject_TEMPLATE, _newest);
  textCanvasObject->SetParent(_newest, Keep::LocalPlace);
  if (auto count = textCanvasObject->GetInChildren<Text>())
    count->Set(std::to_string(stickySlotSymbols.size()));
  else
    log::Error("BonusGame_1157: Missing Text component under Jackpot Symbol!");
  // The old pulse ends and the scale is reset, so that each new pulse starts from minScale and not
  // from the middle of the last one.
  Tweens::KillOf(textCanvasObject);
  textCanvasObject->place.SetLocalScale({minScale, minScale});
  Tween::Scale(textCanvasObject, maxScale, duration).Ease(easeType).Loops(loops, Loop::BackAndForth);
}

// ---- The end

void BonusGame_1157::showEndFeature() {
  if (slotController::instance)
    slotController::instance->UpdateWinAmount(results->deltaVoraCoins, results->deltaVoraCoinsStr);
  // Leaves the win a moment on the controls before the summary covers it.
  After(1.5, this, [this] { Start(this, OpenSummary()); });
}

Routine BonusGame_1157::OpenSummary() {
  co_await PopupGate::NoneShown();
  toggleBonusGameSound(true);
  BonusGameSummaryPopup_1157::Data won{results->amountOfBonusGameSymbols, results->deltaVoraCoins};
  PopupManager::OpenPopup(
      SlotPendingPopups::MakePopup("BONUS_GAME_END", BonusGameSummryPopup, SlotsPopupPriority::BonusGameEndPopup, won)
          ->WithDialogResponse({this, [this](bool) { unloadBonus(); }}));
}

void BonusGame_1157::unloadBonus() {
  // After the summary the music has stopped already; this call is for a bonus that ends on a
  // failure.
  toggleBonusGameSound(true);
  ReleaseSpins(this);
  DarkBoard::Lift(*slot);
  slotController::ClearWin();
  if (slotController::instance && !slot->IsInFreeSpinsMode()) slotController::instance->UpdateRemarksText("");
  // The object lives on through the fade, while the machine is told at once and need not wait for
  // it.
  Tween::Fade(GetObject().GetOrAdd<FadeGroup>(), 0, 0.4).OnDone([this] { GetObject().Destroy(); });
  slotGame_1157->OnBonusGameEnd();
}
