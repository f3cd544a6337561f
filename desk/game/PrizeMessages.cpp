/*
 * Turns prizes into booked messages. GrantPrize numbers a prize and passes it through the "prize
 * message" document, where the handlers for coins and boosts change the player and write the new
 * totals into the message. SendPrizes grants a list and tells the game of it, GivePrizes pays the
 * coins as one sum and sends the rest, and SendLetters only announces prizes without granting
 * them. Boosts are kept in the player's "multiXP" as a queue, which XPMultiplier reads.
 */
#include "desk/game/PrizeMessages.h"

#include <map>

namespace desk {
namespace {

enum GiftType { PlainCoins = 1, FreeSpins = 4, MultiXP = 5, Piggy = 7, CoinBag = 8 };

void BookCoins(Json& message, Player& player) {
  auto type = message["giftType"].Int();
  // All prizes pass through this handler, so it must leave alone those that hold no coins.
  if (type != PlainCoins && type != CoinBag && type != Piggy) return;
  std::int64_t total = Pay(player, message["voraCoins"].Int());
  At(message, type == Piggy ? "newVoraCoins" : "totalVoraCoins") = total;
  At(message, "voraCoinsStr") = CoinsText(player);
}

// One after the other, the highest first, each with the end of its turn.
Json::List Boosts(Player& player) {
  const Json held = player["multiXP"];
  return held["boosts"].IsNull() ? Json::List{held} : held["boosts"].Elements();  // an older file has one
}

// The game counts down to the end of the last one.
Json RunningBoost(Player& player) {
  return Json::Object{{"multiplier", XPMultiplier(player)},
                      {"expirationDate", DateText(player["multiXP"]["ends"].Int())}};
}

// A boost takes no minute from those that the player has: the lower ones wait.
void BookBoost(Json& message, Player& player) {
  if (message["giftType"].Int() != MultiXP) return;
  // Boosts with the same multiplier add up here, and the order of the map is the order in which
  // they will run. With 2 hours of x2 left, a new hour of x3 ends in 1 hour and the x2 in 3.
  std::map<std::int64_t, std::int64_t, std::greater<>> left;  // time, by what it multiplies with
  std::int64_t now = Now(), begins = now;
  for (const Json& boost : Boosts(player)) {
    // Each boost starts where the one before it ends, so only the difference is its own time. What
    // has already ended adds nothing.
    if (boost["ends"].Int() <= begins) continue;
    left[boost["multiplier"].Int()] += boost["ends"].Int() - begins;
    begins = boost["ends"].Int();
  }
  left[std::max<std::int64_t>(At(message, "multiXP/multiplier").Int(), 2)] += message["hours"].Int() * Hour;
  Json boosts;
  std::int64_t ends = now;
  for (auto [multiplier, time] : left) Append(boosts, Json::Object{{"multiplier", multiplier}, {"ends", ends += time}});
  player["multiXP"] = Json::Object{{"ends", ends}, {"boosts", boosts}};
  // RunningBoost reads the player's record, so the new queue has to be stored before this.
  At(message, "multiXP") = RunningBoost(player);
}

}  // namespace

std::int64_t XPMultiplier(Player& player) {
  if (!player.Has("multiXP")) return 1;
  // The ends rise along the queue, so the first boost that hasn't ended is the one that runs.
  for (const Json& boost : Boosts(player))
    if (Now() < boost["ends"].Int()) return boost["multiplier"].Int();
  return 1;
}

Json MultiXPPrize(int multiplier, int hours) {
  return Json::Object{{"giftType", int(MultiXP)},
                      {"hours", hours},
                      {"multiXPHours", hours},
                      {"clientInfo", std::to_string(hours) + "h"},
                      {"multiXP", Json::Object{{"multiplier", multiplier}}}};
}

Json FreeSpinsPrize(int machine, int spins) {
  return Json::Object{{"giftType", int(FreeSpins)}, {"freeSpins", Json::Object{{"gameId", machine}, {"num", spins}}}};
}

Json GrantPrize(Casino& casino, Json prize, const std::string& couponSource) {
  Player& player = casino.GetPlayer();
  Add(player["prizesGranted"], 1);
  At(prize, "id") = "prize-" + std::to_string(player["prizesGranted"].Int());
  At(prize, "couponSource") = couponSource;
  At(prize, "read") = true;
  casino.AddTo("prize message", prize);
  return prize;
}

Json::List SendPrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds) {
  Json::List messages;
  if (prizes.empty()) return messages;
  // Prizes are booked at once; the delay holds back only the telling.
  for (const Json& prize : prizes) messages.push_back(GrantPrize(casino, prize, couponSource));
  // The messages are copied into the function because it may run after this method has returned.
  auto tell = [&casino, messages] {
    casino.Push("read_multiple_message", Json::Object{{"readMessagesResult", messages}});
    for (const Json& message : messages) casino.TellNews("prize sent", message);
  };
  casino.Tell(tell, seconds);
  return messages;
}

void SendLetters(Casino& casino, const Json::List& prizes, const std::string& title, const std::string& text) {
  for (Json letter : prizes) {
    At(letter, "title") = title;
    At(letter, "description") = text;
    casino.TellNews("letter", letter);
  }
}

Json::Object GivePrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds) {
  std::int64_t coins = 0;
  Json::List others;
  for (const Json& prize : prizes) {
    auto type = prize["giftType"].Int();
    if (type == PlainCoins || type == CoinBag)
      coins += prize["voraCoins"].Int();
    else
      others.push_back(prize);
  }
  SendPrizes(casino, others, couponSource, seconds);
  return Collected(casino.GetPlayer(), coins);
}

void AnswerPrizeMessages(Casino& casino) {
  // Each handler passes over the types of the other, so it doesn't matter which of them comes
  // first.
  casino.OnDocument("prize message", BookCoins);
  casino.OnDocument("prize message", BookBoost);
  casino.OnLogin([](Json& answer, Player& player) {
    if (player.Has("multiXP")) At(answer, "user/multiXP") = RunningBoost(player);
  });
}

}  // namespace desk
