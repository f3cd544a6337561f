// For a machine that shows something of its own between the reels' stop and the next spin. Until the job is killed, a
// pop-up that happens to close doesn't send the machine on.
#pragma once

#include "engine/motion/Job.h"
#include "slots/engine/Slot.h"

inline Job HoldEndOfSpin(Owner owner) {
  return Every({.every = 60, .first = 60}, std::move(owner), [] {}).Tag(Slot::END_OF_SPIN_JOB);
}
