// Whoever waits for the end of a pop-up (Popup::OnDestroyedAction) hears it, always: also when it was refused, given up
// or dropped from its queue, and can't come up any more. So nobody who opens one needs to know why it may not come.
#pragma once

#include "ui/Popup.h"

void TellEndOf(const PopupPtr& popup);  // whatever becomes of it from now on
void TellUnseenEnds();                  // with each frame, since it may be a queue in which they are dropped
void ForgetUnseenEnds();
