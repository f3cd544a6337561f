/*
 * Makes the overrides of a machine known to the component registry.
 */
#include "slots/engine/SlotOverrides.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(SlotOverrides);
