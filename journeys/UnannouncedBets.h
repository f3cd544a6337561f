// Bets that no button has announced: the finger came down on something else than SPIN, or the bet has changed since, or
// the spin begins beneath a pop-up. And whatever a machine begins behind the loading screen, when the player has left.
// Each is told in the log, as what should never be.
#pragma once

void WatchForUnannouncedBets();
