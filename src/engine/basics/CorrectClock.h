// For a device whose clock was set wrong: events that begin and end by the server's dates would be over too early.
#pragma once

#include "engine/basics/Clock.h"

namespace engine {

void CorrectClock(UtcTime now);  // what an answer has taken on its way makes no difference
void BeginPause();               // until it ends, somebody may set the device's clock: that changes nothing here
void EndPause();
UtcTime DeviceUtc();  // by which the device itself rings

}  // namespace engine
