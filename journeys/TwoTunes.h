// Music over music, or over the sound of a film: one of them has to fade. Each such pair is told in the log, as what
// should never be.
#pragma once

void WatchForTwoTunes();
