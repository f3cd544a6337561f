// After a tap the player waits for the server, and sees nothing of it: no turning circle, no "Loading...", no turning
// reels. Each such wait is told in the log, as what should never be.
#pragma once

void WatchForUnseenWaits();
