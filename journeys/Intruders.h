// Pop-ups that come up by themselves over turning reels, or while the player is on the way into another scene. They
// have to wait, a machine's own as well as those that come up transparent and show only later. Each is told in the log,
// as what should never be.
#pragma once

void WatchForIntruders();
