/*
 * Registers CameraSlotsSetup with the engine as a component.
 */
#include "ui/widgets/CameraSlotsSetup.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(CameraSlotsSetup);
