// What the stand-in server has told its player stands, whatever comes in between: a level, midnight, a break, or the
// end of what it hung on. A feature that names a sum, a rank or a date keeps it with these calls, and needs no other
// care:
//
//   // All sums of one event, day or card go by one bet, that of its first telling: prizes, targets and rivals' scores.
//   std::int64_t prize = 10 * BetOf(player["chase"], player);
//
//   // An offer that stands alone goes by the bet of its first telling, until it is taken.
//   std::int64_t bonus = Promised(player, "store bonus", 2);
//   Pay(player, TakePromised(player, "store bonus", 2));
//
//   // What was won is owed until it is collected: each login tells of it again.
//   casino.Push("send_chase_result", Owe(player, "chase", Json::Object{{"rank", 3}}, {CoinsPrize(5000)}));
//   casino.OnLogin([](Json& answer, Player& player) { At(answer, "user/chaseResults") = Owed(player, "chase"); });
//   PayOwed(casino, "chase/collect", "chase");
//
//   // Whatever ends is settled by whoever sees it first: the next question, a login, or the clock.
//   casino.AtTheEnd("chase", [&casino](Player& player) { ... });
#pragma once

#include "desk/game/Prizes.h"

namespace desk {

// The usual bet, as it was when the record was first asked for it.
std::int64_t BetOf(Json& record, Player& player);

std::int64_t Promised(Player& player, const std::string& name, int bets);
std::int64_t TakePromised(Player& player, const std::string& name, int bets);

// Events of a file from before the gifts became smaller pay what they have told.
void KeepFormerSums(Player& player);

// Pages go on showing what was collected: with the prize that was paid, whatever such a one is worth by now.
void KeepPaid(Json& record, std::int64_t id, const Json& prize);
Json PaidOr(const Json& record, std::int64_t id, const Json& ofToday);

// Gives the result as the game is told of it: with a "uniqID", its own or a new one.
Json Owe(Player& player, const std::string& kind, Json result, const Json::List& prizes);
Json::List Owed(Player& player, const std::string& kind);    // the results, oldest first
Json::List TakeOwed(Player& player, const std::string& id);  // the prizes; none: they are not owed, or no longer
// The endpoint gives what the question's "uniqID" names, and answers as most collects do, or as `give` does.
void PayOwed(Casino& casino, const std::string& endpoint, const std::string& couponSource,
             std::function<Json(Casino&, const Json::List& prizes)> give = {});
// Each login brings it up as the game's pop-up of this type.
void BringOwed(Casino& casino, const std::string& kind, int popupType);

}  // namespace desk
