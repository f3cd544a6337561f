// What the player has opened over a machine, such as the store, is closed by him alone. The machine's game waits for
// that before it shows a pop-up of its own.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"

Until Uncovered();
