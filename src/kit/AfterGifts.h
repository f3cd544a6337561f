// The first minute of a day is for its gifts. What else comes by itself waits until the last of them has closed, or is
// known not to come for now.
#pragma once

#include <functional>
#include <memory>

#include "core/Names.h"
#include "engine/motion/Routine.h"

// A tour that nobody has tapped for comes even later: one on each way home from a machine, or else on another day,
// behind the gifts of that one. At a login without gifts it waits only for a prize that is on its way.
//
//   AfterGifts([] {
//     bool isDue = ShouldShowTutorial() && IsTourOfTheDay("MAZE_MAIN_SCREEN_POPUP");
//     if (isDue) New<OpenMazeCommand>()->Execute();
//     return isDue;  // else the next one has its turn
//   });
void AfterGifts(std::function<bool()> open);
void OpenNextAfterGifts();  // the player is home again

Routine OnceGiftsAreOver(Action<> act);  // for what should come on the same morning, in the order of asking

// Who brings a gift holds one of these from the moment at which it is due until its page has closed.
std::shared_ptr<void> GiftOnItsWay();
void TellGiftsAskedFor();  // all of this login's: no other will follow
bool IsPrizeAhead();       // of the sales. On a morning these can't wait, since the gifts are asked for behind them
