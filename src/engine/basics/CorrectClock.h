// For a device whose clock is wrong, if only by seconds: what ends by the server's dates would be over too early, and
// who then asks for the next would be told of the old.
#pragma once

#include "engine/basics/Clock.h"

namespace engine {

void CorrectClock(UtcTime now, double tolerance = 0);  // seconds by which the device may rightly be ahead of that
void BeginPause();  // until it ends, somebody may set the device's clock: that changes nothing here
void EndPause();
UtcTime DeviceUtc();  // by which the device itself rings

}  // namespace engine
