// Where something great begins, one fanfare is heard at a time.
#pragma once

#include "core/Names.h"
#include "engine/motion/Job.h"

namespace fanfares {

void MakeRoom();                     // what still rings of the spin fades
Job CheerAfterFanfare(Owner popup);  // one of several

}  // namespace fanfares
