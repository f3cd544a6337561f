/*
 * Decides for each spin's end whether the base class handles it or a StickyBonus does. A bonus win
 * in the server's answer makes a copy of slot->BonusGame, and while the slot is in bonus mode
 * later spin ends go to that copy's OnSpinDone. At a return visit OnSetSpecialFeatures reads the
 * slot's settings and takes up either plain free spins or the bonus within them.
 */
#include "slots/machines/common/StickyMachine.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "records/slots/GameDataRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotSounds.h"
#include "slots/machines/common/DarkBoard.h"
#include "slots/machines/common/StickyBonus.h"

REGISTER_COMPONENT(StickyMachine);

void StickyMachine::OnEnabled() {
  SlotCallbacks::OnEnabled();
  Slot::OnSetSpecialFeatures.AddOnly(this, &StickyMachine::OnSetSpecialFeatures);
  Slot::OnHitBonusGame.AddOnly(this, &StickyMachine::SlotOnOnHitBonusGame);
}

void StickyMachine::OnDisabled() {
  SlotCallbacks::OnDisabled();
  Slot::OnSetSpecialFeatures.RemoveAllOf(this);
  Slot::OnHitBonusGame.RemoveAllOf(this);
  if (_bonus) _bonus->GetObject().Destroy();
}

bool StickyMachine::IsFreeSpinsMode() const {
  return slot->IsInFreeSpinsMode();
}

// ---- A spin

void StickyMachine::OnSpinBegin(const SlotWinDataPtr&) {
  DarkBoard::Lift(*slot);
}

void StickyMachine::OnSpinDone(std::int64_t, std::int64_t) {
  SlotSounds::Stop("SpinBegin");
}

void StickyMachine::OnSpinDoneNoWins() {
  if (auto bonus = RunningBonus()) return bonus->OnSpinDone();
  // A spin without wins to show can still have won the bonus, so the answer is looked at before
  // the base class gets the spin.
  if (slot->SpinResponse && slot->SpinResponse->isBonusGameWin) return StartBonusGame();
  SlotCallbacks::OnSpinDoneNoWins();
}

void StickyMachine::OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) {
  if (answer && answer->isBonusGameWin) return StartBonusGame();
  if (auto bonus = RunningBonus()) return bonus->OnSpinDone();
  SlotCallbacks::OnShowWin(win, answer);
}

// In free spins it is the bonus that counts a win.
void StickyMachine::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  if (!IsFreeSpinsMode()) return SlotCallbacks::OnAllWinsComputed(win, timesBet);
  // The base class is passed over in free spins, so the check for special features is scheduled
  // here, under the slot's end-of-spin tag.
  After(0.1, this, {this, &StickyMachine::CheckForSpecialFeaturesEndOfSpin}).Tag(Slot::END_OF_SPIN_JOB);
}

void StickyMachine::OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) {
  if (!win) return;
  if (!IsFreeSpinsMode()) DarkBoard::Lower(*slot);
  DarkBoard::Light(*slot, *win);
  SlotCallbacks::OnLineWinDisplayed(win, isFirstLoop);
}

void StickyMachine::OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>& data) {
  if (!IsFreeSpinsMode() && !data.empty()) DarkBoard::Lower(*slot);
  SlotCallbacks::OnAllLinesWinDisplayed(data);
}

// ---- The bonus

Ref<StickyBonus> StickyMachine::RunningBonus() const {
  // The slot's mode decides, not the pointer: _bonus can still hold a copy that has finished but
  // not yet gone.
  return slot->IsInBonusMode() ? _bonus : nullptr;
}

void StickyMachine::StartBonusGame() {
  // A bonus win reported while the bonus runs must not replace it, so the second call changes
  // nothing.
  if (RunningBonus()) return;
  if (_bonus) _bonus->GetObject().Destroy();  // the last one has not quite faded
  _bonus = Object::Copy(slot->BonusGame, GetObject())->Get<StickyBonus>();
}

// ---- What was left unfinished

void StickyMachine::OnSetSpecialFeatures() try {
  auto left = slot->Settings->isFreeSpins;
  if (!left) return;
  slot->SetDisable();  // what is open already may hold them up
  if (!slot->Settings->isBonusGame) {
    ResumeFreeSpins(left->number);
  } else if (slot->BonusGame) {
    ResumeBonusGame(left->number);
  } else {
    log::Error("Missing BonusGame Prefab at slot {0} !!!", slot->gameId);
  }
} catch (const std::exception& error) {
  // The handler's body is one try block, so a failed resume is logged here and isn't thrown on to
  // the event that called it.
  std::string failure = fmt::format("Failed to load special feature in slot game {}!", slot->gameId);
  log::logMsg(LogLevel::Log, Format("{0} {1}", failure, error.what()));
  log::logMsg(LogLevel::Error, error, failure);
}

void StickyMachine::ResumeBonusGame(int freeSpins) {
  slot->StartFreeSpins(freeSpins, true);
  SlotSounds::Play(SOUNDS_NAMES::freeSpinsBg);
  // With 0 spins left the bonus belongs to the last free spin, so the flag is true; with 1 left it
  // is false.
  slot->IsLastFreeSpins = freeSpins < 1;
  // This comes before the bonus mode is set, because StartBonusGame does nothing once RunningBonus
  // finds a bonus.
  StartBonusGame();
  slot->setMode(SlotMode::bonusAndFreeSpins);
}

void StickyMachine::ResumeFreeSpins(int freeSpins) {
  // Starts no spin itself; it queues a pop-up that is given the number of spins left.
  SlotPendingPopups::Instance().AddAndShowPopup(
      SlotPendingPopups::MakePopup("FREE_SPINS", slot->FreeSpins, SlotsPopupPriority::FreeSpins, freeSpins)
          ->WithParent(GetObject()));
}
