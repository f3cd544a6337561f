// While a machine spins by itself, what nobody has tapped for goes by itself, and pays what it has promised. No page
// does anything for that: once one has waited for the time that the server sets for its class, its COLLECT is pressed;
// what has none closes, by its button if need be. Bonus games wait to be played.
#pragma once

#include <vector>

#include "engine/motion/Job.h"
#include "ui/Popup.h"

// A tour that is due waits until somebody looks.
bool GoesByItself(const PopupPtr& popup);
// For a page that knows better how it is left, from when on, or by which name its time goes.
Job LeaveByItself(UIlogic::PopupBase& page, Action<> leave, const std::string& name = {});
// Called by the queue with each frame: what is up, the topmost last.
void LetUnseenPageGo(const std::vector<PopupPtr>& pages);

// Wins apart, there is one page in so many spins at most. The next one waits for them, or for the end of auto-spin.
constexpr int SpinsBetweenPages = 25;
bool HadPageLately();
void CountSpinSincePage();
