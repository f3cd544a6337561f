/*
 * Builds prizes, books them and tells the game of them. The makers write plain records; GrantPrize
 * numbers one and passes it through the "prize message" document, where handlers registered by
 * gift type change the player and complete the message. SendPrizes and GivePrizes build on that,
 * while SendLetters announces prizes without granting them. News that has to be told again is cut
 * down to its coins, with the balance of the moment. Boosts share the player's "multiXP", a queue
 * that BookBoost rebuilds and XPMultiplier reads.
 */
#include "desk/game/Prizes.h"

#include "desk/game/Absent.h"
#include "desk/game/Pets.h"
#include "desk/game/albums/Stamps.h"
#include "desk/game/slots/HighestLevel.h"

namespace desk {
namespace {

// It needs no test for other types, since AnswerPrizes registers it for the three that hold coins.
// The piggy bank's total goes under a name of its own.
void BookCoins(Json& message, Player& player) {
  bool isPiggy = message["giftType"].Int() == PiggyGift;
  std::int64_t total = Pay(player, message["voraCoins"].Int());
  At(message, isPiggy ? "newVoraCoins" : "totalVoraCoins") = total;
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
  // The remaining time is gathered by multiplier and laid out again from now, the highest first.
  // If x2 has 3 hours left and another 2 hours of x2 come, one entry of 5 hours results.
  std::map<std::int64_t, std::int64_t, std::greater<>> left;  // time, by what it multiplies with
  std::int64_t now = Now(), begins = now;
  for (const Json& boost : Boosts(player)) {
    // "begins" moves along to the end of each boost, so the time between two ends counts once, for
    // the later of the two.
    if (boost["ends"].Int() <= begins) continue;
    left[boost["multiplier"].Int()] += boost["ends"].Int() - begins;
    begins = boost["ends"].Int();
  }
  // A message that names no multiplier, or one below 2, counts as x2.
  left[std::max<std::int64_t>(At(message, "multiXP/multiplier").Int(), 2)] += message["hours"].Int() * Hour;
  Json boosts;
  // "ends" grows from entry to entry, so after the loop it is the end of the whole queue, which is
  // stored beside the list.
  std::int64_t ends = now;
  for (auto [multiplier, time] : left) Append(boosts, Json::Object{{"multiplier", multiplier}, {"ends", ends += time}});
  player["multiXP"] = Json::Object{{"ends", ends}, {"boosts", boosts}};
  At(message, "multiXP") = RunningBoost(player);
}

// ---- How they look

Json Envelopes() {
  auto envelope = [](int type) { return type == 9 ? Json() : Json::Object{{"envelopeId", type}, {"typeId", type}}; };
  return Json::Object{{"envelopes", ListOf(1, 25, envelope)}};
}

// In the order of MissionKind, and then those of the pets' owners.
Json MissionIcons() {
  Json::List icons;
  auto add = [&icons](std::int64_t id, const char* name) {
    icons.push_back(Json::Object{{"id", id}, {"iconVar", 0}, {"icon", name}, {"url", ""}});
  };
  // An icon's id is its place in this list, counted from 1: "spin" is 1 and "any" 14. A name put
  // in between would shift the ids of those behind it.
  for (const char* name : {"spin", "win", "bet", "big_win", "free_spins", "bonus", "level_up", "collect", "stamps",
                           "wheel", "jackpot", "wild", "friends", "any"})
    add(std::ssize(icons) + 1, name);
  add(PetLevelUp, "level_up");
  add(PetPerk, "stamps");
  add(PetTrick, "big_win");
  return Json::Object{{"icons", icons}};
}

// All coins as one sum, and envelopes and tokens of a kind as one prize.
Json::List Gathered(const Json::List& prizes) {
  Json::List all;
  // The sum of the coins comes first, and the loop then passes over each prize that has coins, or
  // they would count twice.
  if (auto coins = CoinsIn(prizes); coins > 0) all.push_back(CoinsPrize(coins));
  for (const Json& prize : prizes) {
    if (!prize["voraCoins"].IsNull()) continue;
    auto type = prize["giftType"].Int(), count = prize["amountOfItems"].Int();
    // This is searched anew for each prize, since push_back may move the list and leave older
    // iterators invalid.
    auto same = std::ranges::find_if(all, [&](const Json& each) {
      bool addsUp = type == EnvelopeGift || type == SwapTokenGift;
      return addsUp && each["giftType"].Int() == type && each["envelopeId"] == prize["envelopeId"];
    });
    // ItemsPrize writes the count and its label together, so they stay in step: 2 envelopes and 3
    // of the same look become one prize of 5 with "x5". The other fields of the first one remain.
    if (same == all.end())
      all.push_back(prize);
    else
      *same = With(*same, ItemsPrize(type, (*same)["amountOfItems"].Int() + count).Members());
  }
  return all;
}

}  // namespace

Json CoinsPrize(std::int64_t coins) {
  return Json::Object{{"giftType", CoinsGift}, {"voraCoins", coins}};
}

Json BagPrize(std::int64_t coins) {
  return Json::Object{{"giftType", BagGift}, {"voraCoins", coins}};
}

Json ItemsPrize(int type, std::int64_t count, const Json::Object& more) {
  // What a caller passes as "more" is laid over the common fields.
  return With(Json::Object{{"giftType", type}, {"amountOfItems", count}, {"clientInfo", "x" + std::to_string(count)}},
              more);
}

Json EnvelopePrize(int kind, int count) {
  // The kind is translated to the look that the album gives it, and prizes carry the look.
  // Gathered therefore compares looks and not kinds.
  int type = albums::LookOf(kind);
  return ItemsPrize(EnvelopeGift, count, {{"envelopeId", type}, {"envelopeTypeId", type}});
}

Json ScratchCardPrize(int count) {
  return ItemsPrize(ScratchCardGift, count, {{"scratchCardId", 1}});
}

Json WheelPrize(int kind, int spins) {
  return ItemsPrize(WheelGift, spins, {{"clientWheelId", kind}});
}

Json GeniePrize(int genieType, int hours) {
  return ItemsPrize(GenieGift, 1, {{"genieType", genieType}, {"hours", hours}});
}

Json ClawPrize(int claw) {
  return ItemsPrize(ClawGift, 1, {{"clawId", claw}});
}

std::int64_t CoinsIn(const Json& prizes) {
  std::int64_t coins = 0;
  for (const Json& prize : prizes.Elements()) coins += prize["voraCoins"].Int();
  return coins;
}

std::int64_t XPMultiplier(Player& player) {
  if (!player.Has("multiXP")) return 1;
  // The queue is in order of time, so the first boost that hasn't ended is the running one, and
  // those behind it wait.
  for (const Json& boost : Boosts(player))
    if (Now() < boost["ends"].Int()) return boost["multiplier"].Int();
  return 1;
}

Json MultiXPPrize(int multiplier, int hours) {
  // The label names the multiplier only above 2: 3 hours of x2 read "3h", and of x4 "x4 3h". As
  // the pattern is chosen at run time, fmt needs runtime() to accept it.
  return Json::Object{
      {"giftType", MultiXPGift},
      {"hours", hours},
      {"multiXPHours", hours},
      {"clientInfo", fmt::format(fmt::runtime(multiplier > 2 ? "x{1} {0}h" : "{0}h"), hours, multiplier)},
      {"multiXP", Json::Object{{"multiplier", multiplier}}}};
}

Json BoostOr(Player& player, const Json& otherwise, int hours) {
  // Experience leads nowhere at the highest level, so the player gets the other prize there.
  return LevelOf(player) < HighestLevel ? MultiXPPrize(2, hours) : otherwise;
}

Json FreeSpinsPrize(int machine, int spins) {
  return Json::Object{{"giftType", FreeSpinsGift}, {"freeSpins", Json::Object{{"gameId", machine}, {"num", spins}}}};
}

Json GrantPrize(Casino& casino, Json prize, const std::string& couponSource) {
  Player& player = casino.GetPlayer();
  // A prize may be exchanged here, so this comes before the booking: the handlers must see the
  // type that the player really gets.
  prize = WithPrizesThatExist(casino, std::move(prize));
  Add(player["prizesGranted"], 1);
  // The counter has gone up before it is read, so the first prize is "prize-1" and no two of a
  // player's share an id.
  At(prize, "id") = "prize-" + std::to_string(player["prizesGranted"].Int());
  At(prize, "couponSource") = couponSource;
  At(prize, "read") = true;
  casino.AddTo("prize message", prize);
  return prize;
}

Json::List SendPrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds) {
  Json::List messages;
  if (prizes.empty()) return messages;
  for (const Json& prize : prizes) messages.push_back(GrantPrize(casino, prize, couponSource));
  casino.PushUntilHeard("read_multiple_message", Json::Object{{"readMessagesResult", messages}}, seconds);
  // The news goes to the other features after the same delay as the push, and holds its own copy
  // of the messages. The booking has been done by then.
  auto tell = [&casino, messages] {
    for (const Json& message : messages) casino.TellNews("prize sent", message);
  };
  casino.Tell(tell, seconds);
  return messages;
}

void SendLetters(Casino& casino, const Json::List& prizes, const std::string& title, const std::string& text) {
  for (Json letter : Gathered(prizes)) {
    // This comes after the gathering, which leaves boosts apart, so two boosts become two letters
    // with an envelope each.
    bool leadsNowhere = letter["giftType"].Int() == MultiXPGift && LevelOf(casino.GetPlayer()) == HighestLevel;
    if (leadsNowhere) letter = EnvelopePrize(11);
    At(letter, "title") = title;
    At(letter, "description") = text;
    casino.TellNews("letter", letter);
  }
}

Json::Object GivePrizes(Casino& casino, const Json::List& prizes, const std::string& couponSource, double seconds) {
  // Whatever holds coins is left out here because CoinsIn counts it below; sent as well, it would
  // be paid twice.
  auto ifNoCoins = [](const Json& prize) { return prize["voraCoins"].IsNull() ? prize : Json(); };
  SendPrizes(casino, ListOf(prizes, ifNoCoins), couponSource, seconds);
  return Collected(casino.GetPlayer(), CoinsIn(prizes));
}

// Coins would only be part of a larger sum. All else shows in its own place, or comes up by itself.
Json CoinsOnly(const Json& news, Player& player) {
  auto write = [&](const Json& message) -> Json {
    // Messages without coins, and those of a claw, are not told again.
    if (message["voraCoins"].Int() == 0 || !message["clawId"].IsNull()) return {};
    const char* total = message["giftType"].Int() == PiggyGift ? "newVoraCoins" : "totalVoraCoins";
    // The total in the old message may be out of date: if it said 5000 and the player has 7000 by
    // now, the game must hear 7000.
    return With(message, {{total, Coins(player)}, {"voraCoinsStr", CoinsText(player)}});
  };
  const Json::List coins = ListOf(news["readMessagesResult"].Elements(), write);
  return coins.empty() ? Json() : Json::Object{{"readMessagesResult", coins}};
}

void TellAgainAsGift(Casino& casino, const std::string& event, std::function<std::int64_t(const Json& news)> coinsIn) {
  casino.OnToldAgain(event, [&casino, coinsIn = std::move(coinsIn)](const Json& news, Player& player) {
    // This message only shows the coins. It doesn't go through GrantPrize, so nothing is paid a
    // second time.
    const Json gift = Json::Object{{"readMessagesResult", Json::List{CoinsPrize(coinsIn(news))}}};
    casino.PushUntilHeard("read_multiple_message", CoinsOnly(gift, player));
    return Json();
  });
}

void AnswerPrizes(Casino& casino) {
  casino.On("economy_resource", Envelopes);
  casino.OnManager("managerUnityTaskIcons", MissionIcons);
  casino.OnToldAgain("read_multiple_message", CoinsOnly);
  // One handler serves the three types, and a new type with coins has to be added here to be
  // booked by it.
  for (auto type : {CoinsGift, BagGift, PiggyGift}) OnPrize(casino, type, BookCoins);
  OnPrize(casino, MultiXPGift, BookBoost);
  casino.OnLogin([](Json& answer, Player& player) {
    if (player.Has("multiXP")) At(answer, "user/multiXP") = RunningBoost(player);
  });
}

}  // namespace desk
