// While a machine spins by itself, what nobody has tapped for goes by itself.
#pragma once

#include "engine/motion/Job.h"
#include "ui/Popup.h"

// A tour that is due waits until somebody looks.
bool GoesByItself(const PopupPtr& popup);
// Leaves such a page after the time that the server sets for its class, or this name. One that closes with its prize
// hands over how it is collected; for all others there is CheckForAutoClose().
Job LeaveByItself(UIlogic::PopupBase& page, Action<> leave, const std::string& name = {});
