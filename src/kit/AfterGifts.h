// The first minute of a day is for its gifts. A tour that nobody has tapped for comes later: one on each way home from
// a machine, or else on another day. At a login without gifts it comes at once.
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
