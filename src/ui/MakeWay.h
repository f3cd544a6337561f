// What the player taps for clears the screen and comes first. All that waited comes after it, but for what is passing:
// sales and adverts, pages that greet the player, and what he had tapped for before.
#pragma once

#include "ui/Popup.h"

PopupPtr Passing(PopupPtr popup);             // is one of them from now on
void KeepFromPassing(const PopupPtr& popup);  // something is won in it
bool IsPassing(const PopupPtr& popup);
void KeepInTheWay(const PopupPtr& popup);  // it tells of the connection, or of the account: it waits for its answer
bool StaysInTheWay(const PopupPtr& popup);
void MakeWayForTapped();
bool IsMakingWay();        // the screen is being cleared
bool IsTappedOneComing();  // all that nobody has asked for stays in the queue
