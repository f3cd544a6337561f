/*
 * Calls the shared ShowDiamonds with 0 and 4 whenever free spins start, whether new or continued.
 */
#include "slots/machines/1136/SlotGame_1136.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlotGame_1136);

void SlotGame_1136::OnFreeSpinsStart(int, bool) {
  ShowDiamonds(0, 4);
}
