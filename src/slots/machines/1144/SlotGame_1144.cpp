/*
 * Registers the machine; its behaviour is inherited from SevensMachine.
 */
#include "slots/machines/1144/SlotGame_1144.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlotGame_1144);
