// For what comes to its end while the player is at it: he reads so, and isn't just shown the door.
#pragma once

#include "ui/PopupBase.h"

namespace UIlogic {

void TellThatTimeIsUp();
// Of the page that shows it, and then goes. Who hasn't tapped for it is told nothing.
void CloseAtTheEnd(PopupBase& page);

}  // namespace UIlogic
