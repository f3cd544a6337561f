// The teams' season, in player["teamSeason"]: the pass, the arena, and the results that wait until they are collected.
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "desk/game/teams/Team.h"

namespace desk::teams {
namespace {

constexpr int PassLevels = 15;
constexpr int WorthThePass = 600;  // in bets: who plays now and then reaches one of its prizes, and hasn't paid in vain

std::int64_t Bet(Player& player) {
  return BetOf(Season(player), player);
}

bool IsQualified(Player& player) {
  return OwnPoints(player) >= PointsToQualify;
}

bool IsOfPass(std::int64_t level) {
  return level % 3 == 0;
}

Json PassLevel(int id, Player& player) {
  bool isPremium = IsOfPass(id);
  Json& season = Season(player);
  std::int64_t coins = isPremium
                           ? std::max(50 * id, WorthThePass) * PremiumStake(season, player, season["isPremium"].Bool())
                           : 5 * id * Bet(player);
  Json prize = id % 4 == 0 ? EnvelopePrize(std::min(id / 4, 4)) : CoinsPrize(coins);
  return Json::Object{{"id", id},
                      {"isPremium", isPremium},
                      {"pointsReward", 60 * id * id},
                      {"availablePrizes", Json::List(1, prize)},
                      {"isLocked", !IsQualified(player) || (isPremium && !season["isPremium"].Bool())},
                      {"isCollected", Holds(season["levels"], id)}};
}

// Best first, each with its rank and prizes.
Json::List WithPrizes(Json::List rows, std::int64_t topPrize) {
  rows = Ranked(rows, "points", "rank");
  for (Json& row : rows) {
    auto rank = row["rank"].Int();
    Append(At(row, "availablePrizes"), CoinsPrize(topPrize / (rank + 1) / 1000 * 1000));
    if (rank <= 3) Append(At(row, "availablePrizes"), EnvelopePrize(5 - int(rank)));
  }
  return rows;
}

bool IsWaiting(const Json& level, Player& player) {
  return IsInTeam(player) && !level["isLocked"].Bool() && !level["isCollected"].Bool() &&
         level["pointsReward"].Int() <= player["team"]["totalPoints"].Int();
}

// None when there is nothing to collect.
Json::List TakePassLevel(int id, Player& player) {
  if (id < 1 || id > PassLevels) return {};
  Json level = PassLevel(id, player);
  if (!IsWaiting(level, player)) return {};
  Append(At(Season(player), "levels"), id);
  return level["availablePrizes"].Elements();
}

// Some of them were paid for.
Json::List TakeReachedLevels(Player& player) {
  Json::List prizes;
  for (int id = 1; id <= PassLevels; ++id) std::ranges::copy(TakePassLevel(id, player), std::back_inserter(prizes));
  return prizes;
}

Json CollectPassLevel(Casino& casino, const Json& question, Player& player) {
  const Json::List prizes = TakePassLevel(static_cast<int>(question["id"].Int()), player);
  if (!prizes.empty()) SendPrizes(casino, prizes, "teamsPass");
  return TeamAnswer(casino, "isSuccess", !prizes.empty());
}

// One pass, one season: the one in which it was paid, though it may be approved after the next has begun. A second one
// is for the next.
void OpenPass(Casino& casino, const Purchase& purchase, Player& player) {
  Json& season = Season(player);
  const Json::List missed = season["missed"].Elements();
  if (purchase.begun < season["began"].Int() && !missed.empty()) {
    At(season, "missed") = nullptr;
    return SendLetters(casino, missed, "Your team's pass",
                       "It was paid for in the last season. This is what your team had reached there.");
  }
  if (season["isPremium"].Bool()) return void(At(season, "hasNextPass") = true);
  PremiumStake(season, player, false);  // the payment may have taken many levels
  At(season, "isPremium") = true;
}

// What the season would pay now. None for who hasn't helped.
Json ShareOf(Player& player) {
  if (!IsQualified(player)) return {};
  Json ranking = Ranking(player), results = Json::Object{{"isPossibleToCollect", true}};
  At(results, "playersWithRewards") = ranking["playersWithRewards"];
  for (auto& row : ranking["topTeamsRanking"].Elements())
    if (row["teamId"] == player["team"]["name"]) At(results, "teamRank") = row["rank"];
  for (auto& row : ranking["playersWithRewards"].Elements()) {
    if (row["userId"] != player["guid"]) continue;
    At(results, "playerRank") = row["rank"];
    At(results, "availablePrizes") = row["availablePrizes"];
  }
  return results;
}

// The results are the player's, whatever becomes of the team. Who found no other one in time has their share of the
// last.
void OweResults(Player& player) {
  CollectDoneTasks(player);
  if (Season(player)["collected"].Int() >= Season(player)["counter"].Int()) return;
  const Json results = IsInTeam(player) ? ShareOf(player) : Season(player)["shareOfLastTeam"];
  if (results.IsNull()) return;
  Owe(player, "team season", results, results["availablePrizes"].Elements());
}

Json CollectResults(Casino& casino, Player& player) {
  const Json results = SeasonResults(player);
  if (!results["isPossibleToCollect"].Bool()) return Json::Object{{"isCollected", false}};
  if (Season(player)["ends"].Int() <= Now()) At(Season(player), "collected") = Season(player)["counter"].Int();
  SendPrizes(casino, TakeOwed(player, results["uniqID"].Text()), "teamsSeason");
  return Json::Object{{"isCollected", true}};
}

}  // namespace

Json& Season(Player& player) {
  if (!player.Has("teamSeason")) player["teamSeason"] = Json::Object{{"counter", 1}, {"ends", Now() + SeasonTime}};
  return player["teamSeason"];
}

double PartOfSeason(Player& player) {
  return 1 - static_cast<double>(TimeTo(Season(player)["ends"])) / SeasonTime;
}

void SendWhatWasNotCollected(Casino& casino) {
  SendPrizes(casino, TakeReachedLevels(casino.GetPlayer()), "teamsPass");
}

void KeepShare(Player& player) {
  At(Season(player), "shareOfLastTeam") = ShareOf(player);
}

// What a pass would have opened: one that was paid for may have yet to be approved.
Json::List TakeMissed(Player& player) {
  if (Season(player)["isPremium"].Bool()) return {};
  At(Season(player), "isPremium") = true;
  return TakeReachedLevels(player);
}

// Who has a pass that opened nothing hasn't had it yet.
Json NextSeason(Player& player) {
  const Json last = Season(player);
  bool hasNextPass = last["hasNextPass"].Bool();
  bool isPassLeft = last["isPremium"].Bool() &&
                    std::ranges::none_of(last["levels"].Elements(), [](auto& id) { return IsOfPass(id.Int()); });
  return Json::Object{{"counter", last["counter"].Int() + 1},
                      {"collected", last["counter"]},
                      {"isPremium", isPassLeft || hasNextPass},
                      {"hasNextPass", isPassLeft && hasNextPass},
                      {"missed", TakeMissed(player)},
                      {"began", Now()},
                      {"ends", Now() + SeasonTime}};
}

// At a login, since only that tells the game when a season ends.
void BeginSeasonIfDue(Casino& casino) {
  Player& player = casino.GetPlayer();
  const Json results = SeasonResults(player);
  if (results["isPossibleToCollect"].Bool() && !IsInTeam(player))  // only a member sees the game's page of them
    SendLetters(casino, TakeOwed(player, results["uniqID"].Text()), "Your team's season",
                "You helped your last team in it. This is your share of the prizes!");
  if (Season(player)["ends"].Int() > Now()) return;
  SendLetters(casino, TakeReachedLevels(player), "Your team's season",
              "Your team had reached this on its pass, so here it is.");
  Season(player) = NextSeason(player);
  if (!IsInTeam(player)) return;
  At(player["team"], "totalPoints") = 0;
  for (Json& member : At(player["team"], "members").MakeList()) At(member, "points") = 0;
}

Json Ranking(Player& player) {
  Json own = player["team"];
  Json::List teams = OtherTeams(player), teamRows, playerRows;
  std::erase_if(teams, [&](const Json& team) { return team["name"] == own["name"]; });
  teams.push_back(own);
  for (auto& team : teams)
    teamRows.push_back(
        Json::Object{{"teamId", team["name"]}, {"teamLogoId", team["teamLogoId"]}, {"points", team["totalPoints"]}});
  for (auto& member : own["members"].Elements())
    playerRows.push_back(Json::Object{{"userId", member["guid"]}, {"points", member["points"]}});
  teamRows = WithPrizes(teamRows, 600 * Bet(player));
  playerRows = WithPrizes(playerRows, 300 * Bet(player));
  // Only who has helped wins any: those of the team's rank, too.
  auto ownRow = std::ranges::find(teamRows, own["name"], [](const Json& row) -> Json { return row["teamId"]; });
  for (Json& row : playerRows) {
    auto& prizes = At(row, "availablePrizes").MakeList();
    if (row["points"].Int() < PointsToQualify)
      prizes.clear();
    else
      std::ranges::copy((*ownRow)["availablePrizes"].Elements(), std::back_inserter(prizes));
  }
  return Json::Object{{"topTeamsRanking", teamRows}, {"playersWithRewards", playerRows}};
}

Json SeasonResults(Player& player) {
  const Json::List results = Owed(player, "team season");
  return results.empty() ? Json::Object{{"isPossibleToCollect", false}} : results.front();
}

Json Standing(Casino& casino) {
  Player& player = casino.GetPlayer();
  if (!IsInTeam(player)) return Json::Object{};
  return Json::Object{{"teamId", player["team"]["name"]},
                      {"isPremium", Season(player)["isPremium"].Bool()},
                      {"passRewards", ListOf(1, PassLevels + 1, [&](int id) { return PassLevel(id, player); })},
                      {"premiumPassStoreItem", StoreObject(casino, PremiumPassItem)}};
}

void AnswerSeason(Casino& casino) {
  casino.AtTheEnd("teamSeason", OweResults);
  casino.On("teams/collect_pass_reward", CollectPassLevel);
  casino.On("teams/check_season_reward", SeasonResults);
  casino.On("teams/collect_season_reward", CollectResults);
  SellStoreItem(casino,
                {.id = PremiumPassItem,
                 .name = "premium team-work pass",
                 .cents = 999,
                 .prizes = {Json::Object{{"giftType", PremiumPassGift}}},
                 .deliver = [&casino](Purchase& purchase, Player& player) { OpenPass(casino, purchase, player); }});
}

}  // namespace desk::teams
