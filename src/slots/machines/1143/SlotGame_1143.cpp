/*
 * Passes computed wins on to SlotCallbacks, wrapped in GuardWinHook under the machine number 1143.
 */
#include "slots/machines/1143/SlotGame_1143.h"

#include "engine/content/Describe.h"
#include "slots/machines/common/GuardWinHook.h"

REGISTER_COMPONENT(SlotGame_1143);

void SlotGame_1143::OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) {
  GuardWinHook(1143, [&] { SlotCallbacks::OnAllWinsComputed(win, timesBet); });
}
