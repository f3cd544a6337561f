/*
 * Passes the computed wins on to the base class inside GuardWinHook, which is given the machine's
 * id.
 */
#include "slots/machines/respin_bonus/ReSpinMachine.h"

#include "engine/content/Describe.h"
#include "slots/engine/Slot.h"
#include "slots/machines/common/GuardWinHook.h"

REGISTER_COMPONENT(ReSpinMachine);

void ReSpinMachine::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(slot->gameId, [&] { SlotCallbacks::OnAllWinsComputed(win, timesBet); });
}
