// The first minute of a day is for its gifts. What is none, and nobody has tapped for, comes later: one page on each
// way home from a machine. At a login without gifts it comes at once.
//
//   AfterGifts([] {
//     bool isDue = ShouldShowTutorial() && IsTourOfTheDay("MAZE_MAIN_SCREEN_POPUP");
//     if (isDue) New<OpenMazeCommand>()->Execute();
//     return isDue;  // else the next one has its turn
//   });
#pragma once

#include <functional>

void AfterGifts(std::function<bool()> open);
void OpenNextAfterGifts();  // the player is home again
