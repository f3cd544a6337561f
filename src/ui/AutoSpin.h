// While a machine spins by itself, what nobody has tapped for goes by itself.
#pragma once

#include "ui/Popup.h"

// A tour that is due waits until somebody looks.
bool GoesByItself(const PopupPtr& popup);
