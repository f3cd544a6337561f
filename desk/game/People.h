// The other players. Wherever one of them is met, and on their card, they have the same name and face.
#pragma once

#include "desk/game/Documents.h"

namespace desk {

class Player;

// Their first ids, by where they are met. Everybody else plays in the tournaments.
enum People : std::int64_t { FirstGuest = 3101, FirstRival = 7000, FirstCeleb = 7104, FirstMate = 9000 };

std::string NameOf(std::int64_t person);
std::string FaceOf(std::int64_t person);

int CountFriends(Player& player);  // those who exchange gifts with this player

// ---- Where they are compared

struct PaidRanks {
  int from, to, bets, envelope = 0;
};
PaidRanks PaidAt(std::span<const PaidRanks> table, std::int64_t rank);  // no bets: it wins nothing
std::int64_t BetsInAll(std::span<const PaidRanks> table);               // for everybody together
// How much of an event's time its rivals have used. They rest at its end: nobody is overtaken after the last standings
// that the game has seen, so the rank that it names is the one that is paid.
std::int64_t PassedForRivals(std::int64_t passed, std::int64_t length);
// From 1. The rivals' points fall from the first one, 0, to the last.
int RankAmong(std::int64_t ownPoints, int rivals, const std::function<std::int64_t(int rival)>& pointsOf);
// The best first, each row with its rank.
Json::List Ranked(Json::List rows, const char* points, const char* rank);
// The same, of the player and so many rivals, who begin with this person.
Json::List Standings(Player& player, std::int64_t ownPoints, std::int64_t first, int rivals,
                     const std::function<std::int64_t(int rival)>& pointsOf, const char* points = "points",
                     const char* rank = "rank");

}  // namespace desk
