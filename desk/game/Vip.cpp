/*
 * Turns VIP points into one of eight ranks, tells the game what each rank brings, and celebrates a
 * new one with coins. The rank in force is worked out from the points whenever it is asked for,
 * while the stored "vipRank" remembers which one was last celebrated. Points come in through
 * AddVipPoints, and AnnounceRank then compares the two. While the player is at a machine the news
 * waits until the machine is left or the next login.
 */
#include "desk/game/Vip.h"

#include "desk/game/Gifts.h"
#include "desk/game/Prizes.h"
#include "desk/game/Store.h"

namespace desk {
namespace {

struct Rank {
  const char* name;
  std::int64_t from;
  double multiplier;
  int reward;  // in coins worth so many dollars
};
// An id is an index in here. The thresholds must rise from 0, since IdOf searches by them and
// Describe takes a rank's end from its neighbour.
constexpr Rank Ranks[] = {{"Bronze", 0, 1, 0},           {"Silver", 150, 1.5, 0},       {"Gold", 1'000, 2, 5},
                          {"Emerald", 5'000, 2.5, 10},   {"Sapphire", 20'000, 3, 25},   {"Ruby", 75'000, 4, 50},
                          {"Amethyst", 300'000, 5, 100}, {"Diamond", 1'000'000, 7, 250}};
constexpr int Highest = std::size(Ranks) - 1;
constexpr int BonusPerRank = 25;  // percent

// Walks down from the top to the first threshold that is reached: 12'400 points pass over Sapphire
// at 20'000 and stop at Emerald, id 3. Below 150 it ends at 0, also for negative points.
int IdOf(std::int64_t points) {
  int id = Highest;
  while (id > 0 && points < Ranks[id].from) --id;
  return id;
}

// Bronze gets nothing. Gold, id 2, gets EnvelopePrize(2); Diamond, id 7, gets three envelopes, 4
// to 6, and five scratch cards.
Json WeeklyPrizes(int id) {
  Json::List prizes;
  for (int i = 0; i < (id + 1) / 2 && i < 3; ++i) prizes.push_back(EnvelopePrize(id / 2 + i + 1));
  if (id >= 3) prizes.push_back(ItemsPrize(OldScratchCardGift, id - 2, {{"scratchCardId", 1}}));
  return prizes;
}

// A rank ends one point before the next begins, so Silver runs from 150 to 999. The highest has no
// next entry to read and gets a fixed end.
Json Describe(int id) {
  const Rank& rank = Ranks[id];
  return Json::Object{{"id", id},
                      {"name", rank.name},
                      {"fromVipPoints", rank.from},
                      {"toVipPoints", id == Highest ? 999'999'999 : Ranks[id + 1].from - 1},
                      {"benefits", Json::Object{{"coinPackageBonus", rank.multiplier},
                                                {"economyRewardBonus", 1 + id * BonusPerRank / 100.},
                                                {"oneTimeCurrencyPackageReward", rank.reward},
                                                {"premiumSupport", id + 1 >= RankWithPremiumSupport},
                                                {"weeklyAvailablePrizes", WeeklyPrizes(id)}}}};
}

// The caller chooses the reward: the rank's own at login, the sum of all ranks just reached in an
// announcement.
Json Status(int id, int reward) {
  const Rank& rank = Ranks[id];
  return Json::Object{{"id", id},          {"name", rank.name},     {"multiplier", rank.multiplier},
                      {"currency", "USD"}, {"CurrencySymbol", "$"}, {"oneTimeCurrencyPackageReward", reward}};
}

Json Charts(Player& player) {
  Json::List ranks = ListOf(0, Highest + 1, [&](int id) { return Describe(id); });
  return Json::Object{{"ranks", ranks}, {"currentVipRank", VipRank(player)}, {"vipPoints", player["vipPoints"].Int()}};
}

int RankOf(Player& player) {
  return IdOf(player["vipPoints"].Int());
}

// The last one that was celebrated. Prices and benefits don't wait for that.
int KnownRank(Player& player) {
  // Without a stored rank the present one counts as celebrated, so points that a player starts
  // with bring no news.
  return player.Has("vipRank") ? static_cast<int>(player["vipRank"].Int()) : RankOf(player);
}

// In the lobby: at a machine somebody wants to play on.
void AnnounceRank(Casino& casino, Player& player) {
  int id = RankOf(player), dollars = 0;
  if (id == KnownRank(player) || player["isAtMachine"].Bool()) return;
  // From Bronze straight to Emerald this adds 0, 5 and 10, which makes 15 dollars.
  for (int reached = KnownRank(player) + 1; reached <= id; ++reached)
    dollars += Ranks[reached].reward;  // none is skipped
  // Stored before the switch is asked, so a rank reached at a quiet casino isn't announced later.
  player["vipRank"] = id;
  if (!casino.MayInterrupt("vip")) return;
  casino.PushUntilHeard("update_vip_info", Status(id, dollars));
  // Paid after the answer that is being written, whose balance would give it away.
  if (dollars)
    casino.server.Later(
        0, [&casino, coins = CoinsFor(player, dollars * 100)] { SendPrizes(casino, {CoinsPrize(coins)}, "vip"); });
}

}  // namespace

Json VipRank(std::int64_t points) {
  return Describe(IdOf(points));
}

Json VipRank(Player& player) {
  return Describe(RankOf(player));
}

bool HasHighestRank(Player& player) {
  return RankOf(player) == Highest;
}

std::int64_t WithRank(Player& player, std::int64_t coins) {
  // Multiplies before it divides, to stay in whole coins: at Emerald 1'000 become 1'000 * 175 /
  // 100 = 1'750.
  return coins * (100 + RankOf(player) * BonusPerRank) / 100;
}

void AddVipPoints(Casino& casino, std::int64_t points) {
  Player& player = casino.GetPlayer();
  // Fixes the old rank before the points change. Otherwise a player without a stored one would
  // seem to have celebrated the new rank already.
  player["vipRank"] = KnownRank(player);
  Add(player["vipPoints"], points);
  casino.TellNews("vip points", Json::Object{{"points", points}});
  AnnounceRank(casino, player);
}

void AnswerVip(Casino& casino) {
  casino.OnNewPlayer([](Player& player) {
    if (player["isVeteran"].Bool()) player["vipPoints"] = 12'400;
  });
  casino.OnLogin([&casino](Json& answer, Player& player) {
    // A game that was closed at a machine never said that it left, and the mark would hold back
    // the news below.
    player.Forget("isAtMachine");
    int id = RankOf(player);
    At(answer, "user/vipStatus") = Status(id, Ranks[id].reward);
    casino.Tell([&casino] { AnnounceRank(casino, casino.GetPlayer()); });  // reached where the game was closed
  });
  casino.OnNews("level up", [&casino](const Json&, Player&) { AddVipPoints(casino, gifts::VipPointsOfALevel); });
  casino.OnDocument("game data", [](Json&, Player& player) { player["isAtMachine"] = true; });
  casino.OnNews("machine left", [&casino](const Json&, Player& player) {
    player.Forget("isAtMachine");
    AnnounceRank(casino, player);
  });
  for (auto* name : {"player/get_vip_ranks", "get_vip_ranks"}) casino.On(name, Charts);
}

}  // namespace desk
