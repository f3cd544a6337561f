// Keeps the next spin from starting, by a press or by itself, while a machine has something of its own to show. A
// pop-up that happens to close meanwhile doesn't send the machine on.
#pragma once

#include "core/Names.h"

// Until it is released or its holder goes. Afterwards SlotPendingPopups::ShowPopups sends the machine on.
void HoldSpins(Component* holder);
void ReleaseSpins(Component* holder);
bool AreSpinsHeld();
