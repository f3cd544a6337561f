#pragma once

#include <string>

// Who has unlocked several features is led through one of them a day, and once, however often they start the game. The
// others wait for a tap, or for another day. A login that takes a tour away before it was seen brings it again.
//
//   if (ShouldShowTutorial() && IsTourOfTheDay("MAZE_MAIN_SCREEN_POPUP")) New<OpenMazeCommand>()->Execute();
bool IsTourOfTheDay(const std::string& popup);
bool WasTourOfTheDay(const std::string& popup);  // for one that comes again on the same day, until it is over

// The player's, for what greets once a day in another way.
std::string Today();
