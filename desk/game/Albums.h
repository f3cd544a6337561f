// The stand-in server's album, for features that give envelopes and genies, and for journeys.
// Any envelope or genie that is granted is booked here; so are the envelope packages 1 to 5.
#pragma once

#include "desk/game/Casino.h"

namespace desk {

// Deals the stamps and pushes the envelopes, once the album is unlocked. The source is their "albumEnvelopeEmitType",
// such as "slotsspins".
void SendEnvelopes(Casino& casino, const std::vector<int>& types, const std::string& source);

// A stamp's id is 100 times its collection's, plus its place from 1. Collections 1 to 6 are regular, 7 and 8 glossy.
int CountOfStamp(Player& player, int stampId);
void SetCountOfStamp(Player& player, int stampId, int count);

}  // namespace desk
