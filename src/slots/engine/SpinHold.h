// Keeps the next spin from starting, by a press or by itself, while a machine has something of its own to show. A
// pop-up that happens to close meanwhile doesn't send the machine on.
#pragma once

#include "core/Names.h"

// Until it is released or its holder goes. Afterwards SlotPendingPopups::ShowPopups sends the machine on.
void HoldSpins(Component* holder);
void ReleaseSpins(Component* holder);
bool AreSpinsHeld();

// The player has set out for another scene, or the login ends: what the open machine began now would be played unseen.
bool IsMachineBeingLeft();

// The last spin has won something that is still to come, or to be played: the machine takes no bet and no spin.
bool HasMoreToTell();
// And nothing of it is seen yet, so that who left now would miss it.
bool IsAboutToTell();
