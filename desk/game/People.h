// The other players. Wherever one of them is met, and on their card, they have the same name and face.
#pragma once

#include <cstdint>
#include <string>

namespace desk {

class Player;

// Their first ids, by where they are met. Everybody else plays in the tournaments.
enum People : std::int64_t { FirstGuest = 3101, FirstRival = 7000, FirstCeleb = 7104, FirstMate = 9000 };

std::string NameOf(std::int64_t person);
std::string FaceOf(std::int64_t person);

int CountFriends(Player& player);  // those who exchange gifts with this player

}  // namespace desk
