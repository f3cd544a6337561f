// Experience and levels: every coin that is bet counts, and the bets grow with the level. A new level is the news
// "level up" {level}. Whoever sets player["level"] finds the rest in step with it.
#pragma once

#include "desk/game/Documents.h"
#include "desk/server/Player.h"

namespace desk {

int LevelOf(Player& player);
Json UserLevel(Player& player);  // with the experience
Json LevelInfo(Player& player, int level);
// What the club brings on top: the best one since the login, whose sums may still show.
std::int64_t WithClub(Player& player, int percentPerClub, std::int64_t coins);

std::int64_t UsualLineBet(int level, int lines = 20);
std::int64_t UsualBet(int level);  // in total; a good measure for prizes
int LevelOnArrival(Player& player);
std::int64_t UsualBetOnArrival(Player& player);  // at the open machine: its meters keep to it, whatever level follows
void OfferBets(Json& answer, int level, int lines);
std::int64_t BetReaching(std::int64_t total, int lines);  // the lowest of them
// A feature's meter fills between these two bets, and stays full above.
Json::List BetRanges(std::int64_t from, std::int64_t full, int emptyMeter = 0, int fullMeter = 100);

// Writes the balance into a spin's answer; again, for a listener that has paid something which no pop-up adds.
void NameBalance(Json& spinAnswer, Player& player);

}  // namespace desk
