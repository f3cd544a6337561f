/*
 * Registers the component that holds the camera positions for each machine.
 */
#include "ui/widgets/fitting/CameraSlotsSetup.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(CameraSlotsSetup);
