// Like After, but only those seconds count in which no pop-up lies over the screen: what shows for a while beside a
// machine is often due to a big win, which covers it.
#pragma once

#include "core/Names.h"
#include "engine/motion/Job.h"

void AfterSeen(int seconds, Job& job, const Owner& owner, const Action<>& work);  // the job belongs to the owner
