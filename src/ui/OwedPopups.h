// Pop-ups that bring a prize. What the player taps for clears the queue, but these come after it.
#pragma once

#include "ui/Popup.h"

PopupPtr Owed(PopupPtr popup);  // is one of them from now on
void MakeWayForTapped();
