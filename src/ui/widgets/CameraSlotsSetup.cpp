#include "ui/widgets/CameraSlotsSetup.h"

#include "engine/Describe.h"

REGISTER_COMPONENT(CameraSlotsSetup);
