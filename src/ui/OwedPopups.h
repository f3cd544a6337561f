// Pop-ups that bring a prize, or news that are told once. What the player taps for clears all others, but these come
// after it, also those whose package is still on its way.
#pragma once

#include "ui/Popup.h"

PopupPtr Owed(PopupPtr popup);  // is one of them from now on
bool IsOwed(const PopupPtr& popup);
void MakeWayForTapped();
bool IsMakingWay();
