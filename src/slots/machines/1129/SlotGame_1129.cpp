/*
 * Only registers the component; its settings are in the class's constructor.
 */
#include "slots/machines/1129/SlotGame_1129.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlotGame_1129);
