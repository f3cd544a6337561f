// Pop-ups that come up by themselves over turning reels, or while the player is on the way into another scene. They
// have to wait. Each is told in the log, as what should never be.
#pragma once

void WatchForIntruders();
