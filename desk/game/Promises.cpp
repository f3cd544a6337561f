/*
 * Keeps named sums and won prizes in the player's record, so that they outlast whatever changes in
 * between. Sums are counted in bets, and BetOf fixes the bet at the first telling; Promised and
 * TakePromised build on it for single offers. Won prizes take another path: Owe stores them under
 * an id, Owed and BringOwed tell of them, and PayOwed takes them out with TakeOwed before it gives
 * them.
 */
#include "desk/game/Promises.h"

#include "desk/game/Gifts.h"

namespace desk {

std::int64_t BetOf(Json& record, Player& player) {
  if (record["bet"].IsNull()) At(record, "bet") = UsualBet(LevelOf(player));
  return record["bet"].Int();
}

std::int64_t Promised(Player& player, const std::string& name, int bets) {
  return bets * BetOf(At(player["promised"], name), player);
}

std::int64_t TakePromised(Player& player, const std::string& name, int bets) {
  std::int64_t coins = Promised(player, name, bets);
  // The sum is read before the record goes. The next telling then starts from the bet of its own
  // day.
  player["promised"].MakeObject().erase(name);
  return coins;
}

// Their bet, by which they pay, makes up for it.
void KeepFormerSums(Player& player) {
  if (std::exchange(player["hasSmallerGifts"], true).Bool()) return;
  auto raise = [](Json& event, std::int64_t former, std::int64_t present) {
    // If 1200 bets were told and the gift is now 200, a bet of 1000 becomes 6000, which pays the
    // same. Without a kept bet nothing was told, and nothing is raised.
    if (!event["bet"].IsNull()) At(event, "bet") = event["bet"].Int() * former / present;
  };
  if (player.Has("league")) raise(player["league"], 1200, gifts::League);
  if (player.Has("squads")) raise(player["squads"], 6000, gifts::Squads);
  for (const char* game : {"keyGame", "firstMaze"})
    if (player.Has(game)) raise(player[game], 10, gifts::KeyGameRound);
  for (const char* league : {"daily", "weekly"})
    if (player.Has("celebs")) raise(At(player["celebs"], league), 100, gifts::HighRollers[0].bets);
  if (player.Has("squads")) At(player["squads"], "hasCard") = true;  // for the best squad's first
  if (player.Has("lounge")) At(player["lounge"], "roomBets") = 20;
  if (player.Has("inviteGifts")) raise(player["inviteGifts"], 20, gifts::FriendWhoJoined);
}

void KeepPaid(Json& record, std::int64_t id, const Json& prize) {
  At(record, "paid/" + std::to_string(id)) = prize;
}

Json PaidOr(const Json& record, std::int64_t id, const Json& ofToday) {
  const Json& paid = record["paid"][std::to_string(id)];
  return paid.IsNull() ? ofToday : paid;  // an older file has kept none
}

// ---- Won, and not collected yet: by id, since the game names that

Json Owe(Player& player, const std::string& kind, Json result, const Json::List& prizes) {
  Add(player["prizesPromised"], 1);
  std::int64_t number = player["prizesPromised"].Int();
  if (result["uniqID"].IsNull()) At(result, "uniqID") = fmt::format("prize-{}", number);
  player["promisedPrizes"].MakeObject()[result["uniqID"].Text()] =
      Json::Object{{"number", number}, {"kind", kind}, {"result", result}, {"prizes", prizes}};
  return result;
}

Json::List Owed(Player& player, const std::string& kind) {
  // The map sorts by number; as text, prize-10 would come before prize-2.
  std::map<std::int64_t, Json> results;
  for (const auto& [id, owed] : player["promisedPrizes"].Members())
    if (owed["kind"].Text() == kind) results[owed["number"].Int()] = owed["result"];
  return ListOf(results, [](auto& each) { return each.second; });
}

Json::List TakeOwed(Player& player, const std::string& id) {
  auto& owed = player["promisedPrizes"].MakeObject();
  // A copy, because the erase destroys the original.
  const Json prizes = owed[id]["prizes"];
  owed.erase(id);
  return prizes.Elements();
}

void PayOwed(Casino& casino, const std::string& endpoint, const std::string& couponSource,
             std::function<Json(Casino&, const Json::List& prizes)> give) {
  casino.On(endpoint, [=](Casino& casino, const Json& question, Player& player) -> Json {
    // Taken out before it is given, so a second question for the same id finds nothing and is
    // refused.
    const Json::List prizes = TakeOwed(player, question["uniqID"].Text());
    if (prizes.empty()) return Refusal("there is no such prize");
    return give ? give(casino, prizes) : GivePrizes(casino, prizes, couponSource);
  });
}

void BringOwed(Casino& casino, const std::string& kind, int popupType) {
  casino.OnLogin([=](Json& answer, Player& player) {
    for (const Json& result : Owed(player, kind))
      Append(At(answer, "dynamicPopup/rewardsPopups"), Json::Object{{"PopupType", popupType}, {"object", result}});
  });
}

}  // namespace desk
