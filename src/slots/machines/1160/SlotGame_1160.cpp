/*
 * Runs the end of the jackpot ahead of the inherited spin start, and narrows the inherited jackpot
 * test to wins that pay more than zero.
 */
#include "slots/machines/1160/SlotGame_1160.h"

#include "engine/content/Describe.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotGame_1160);

void SlotGame_1160::OnSpinBegin(const SlotWinDataPtr& data) {
  OnJackpotEnded();
  StampedeMachine::OnSpinBegin(data);
}

// A text alone doesn't count here.
bool SlotGame_1160::HasWonJackpot() const {
  // The inherited test comes first, so the response is read only once that has passed.
  return StampedeMachine::HasWonJackpot() && slot->SpinResponse->personalJackpotClassicWin->totalWin > 0;
}
