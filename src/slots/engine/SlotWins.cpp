/*
 * Walks through the wins of a spin one by one, as a state machine moved on by slot state changes
 * and by its own timer. GoOn shows a win and waits, EndWin announces the pause and lets GoOn wait
 * again, and EndDelay shows the next win. reset() kills the timer and puts the walk back before
 * the first win.
 */
#include "slots/engine/SlotWins.h"

#include "engine/content/Describe.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCompute.h"
#include "slots/engine/SlotPendingPopups.h"

REGISTER_COMPONENT(SlotWins);

void SlotWins::OnCreated() {
  slot = Get<Slot>();
  Slot::OnSlotStateChangeTo.Add(this, &SlotWins::OnSlotStateChangeTo);
}

void SlotWins::reset() {
  _timer.Kill();
  playingstate = PlayingWinsState::starting;
  cycled = false;
  winLineOffset = -1;
  currentWin = nullptr;
}

void SlotWins::showAllWins() {
  slot->displayedAllWinLines(std::vector(slot->refs.compute->lineResultData));
}

void SlotWins::OnSlotStateChangeTo(SlotState state) {
  if (state == SlotState::playingAllwins) showAllWins();
  if (state == SlotState::playingwins || state == SlotState::playingwinsWithDisable) GoOn();
}

// The first line stands until the spin's pop-ups are gone. After auto-spin, or symbols that have won a feature, the
// machine comes here only then.
void SlotWins::GoOn() {
  // While a wait is running, further state changes must not start a second one.
  if (_timer) return;
  switch (playingstate) {
    case PlayingWinsState::starting:
      playingstate = PlayingWinsState::playing;
      ShowNextWin();
      if (!SlotPendingPopups::Instance().IsSpinShown()) return;
      [[fallthrough]];
    case PlayingWinsState::playing:
      // Without wins there is no currentWin, so no timer starts and the walk rests here.
      if (currentWin) _timer = After(std::max(showWinTime, 0.01f), this, {this, &SlotWins::EndWin});
      return;
    case PlayingWinsState::between:
      if (pause || slot->playAlwaysAllWins)
        playingstate = PlayingWinsState::suspended;
      else
        _timer = After(std::max(delayBetweenShowingWins, 0.01f), this, {this, &SlotWins::EndDelay});
      return;
    case PlayingWinsState::suspended:
      // Only the state changes here; the wait itself begins with the next slot state that calls
      // GoOn.
      if (!pause) playingstate = PlayingWinsState::between;
      return;
    case PlayingWinsState::playingAll:
    case PlayingWinsState::none:
      return;
  }
}

void SlotWins::ShowNextWin() {
  auto& wins = slot->refs.compute->lineResultData;
  currentWin = nullptr;
  if (wins.empty()) return;
  // Starts from -1, so three wins give 0, 1, 2 and then 0 again. From that wrap on, cycled tells
  // listeners that this is no longer the first round.
  if (++winLineOffset >= std::ssize(wins)) {
    winLineOffset = 0;
    cycled = true;
  }
  auto win = currentWin = wins[winLineOffset];
  bool isText = slot->SpinResponse && slot->SpinResponse->totalWin == 0;  // it is too large for a number
  if (win->paid > 0 || isText) slot->displayedWinLine(win, !cycled);
}

void SlotWins::EndWin() {
  playingstate = PlayingWinsState::between;
  slot->beginDelayOnWin(SlotWinDataPtr(currentWin));
  GoOn();
}

void SlotWins::EndDelay() {
  playingstate = PlayingWinsState::playing;
  ShowNextWin();
  GoOn();
}
