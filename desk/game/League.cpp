// The league of stars, in player["league"]: spins complete its tasks again and again, and each time earn points. The
// login after its end brings the result; an hour after the end a login also begins the next league.
// With the switch "old league" it speaks the old protocol.
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/game/Rewards.h"
#include "desk/game/Tasks.h"

namespace desk {
namespace {

// Who plays at the same hour each day finds the next one on the fourth.
constexpr std::int64_t LeagueTime = 3 * Day - 4 * Hour, ShownAfterEnd = Hour;
constexpr int Places = 20;

// ---- The league as it stands

// Rivals earn evenly, by the hour.
std::int64_t RivalPoints(const Json& league, int rival) {
  std::int64_t passed = PassedForRivals(LeagueTime - std::min(TimeTo(league["ends"]), LeagueTime), LeagueTime);
  std::int64_t hours = passed / Hour, zeal = Places - 1 - rival;
  return 5 * (zeal + zeal * zeal * hours / 40);
}

int OwnRank(const Json& league) {
  return RankAmong(league["points"].Int(), Places - 1, [&](int rival) { return RivalPoints(league, rival); });
}

std::int64_t CoinsFor(const Json& league, int rank) {
  return league["bet"].Int() * gifts::League / (rank + 1) / 1000 * 1000;
}

Json::List ExtrasFor(int rank) {
  Json::List extras;
  if (rank <= 3) extras.push_back(EnvelopePrize(5 - rank));
  if (rank <= 10) extras.push_back(MultiXPPrize(2, 2));
  return extras;
}

Json::List PrizesFor(const Json& league, int rank) {
  Json::List prizes = ExtrasFor(rank);
  prizes.insert(prizes.begin(), BagPrize(CoinsFor(league, rank)));
  return prizes;
}

Json::List Ranking(Player& player, bool withCoins) {
  const Json& league = player["league"];
  Json::List rows = Standings(player, league["points"].Int(), FirstRival, Places - 1,
                              [&](int rival) { return RivalPoints(league, rival); });
  for (Json& row : rows) {
    int rank = static_cast<int>(row["rank"].Int());
    At(row, "img") = FaceOf(row["guid"].Int());
    if (row["points"].Int() > 0) At(row, "availablePrizes") = withCoins ? PrizesFor(league, rank) : ExtrasFor(rank);
  }
  return rows;
}

// ---- Its life

void Begin(Player& player) {
  std::int64_t bet = UsualBet(LevelOf(player)), counter = At(player["league"], "counter").Int() + 1;
  using enum MissionKind;
  const Json::List tasks =
      NewTasks(player, bet, {{Spin, 25, 10}, {Win, 40, 15}, {FreeSpins, 10, 20}, {LevelUp, 1, 25}, {BigWin, 1, 40}});
  player["league"] =
      Json::Object{{"counter", counter}, {"ends", Now() + LeagueTime}, {"bet", bet}, {"points", 0}, {"tasks", tasks}};
}

// Who has earned no point has not taken part. The old protocol names the coins alone.
void Settle(Casino& casino, const Json& league, Player& player) {
  if (league["points"].Int() == 0) return;
  int rank = OwnRank(league);
  Json result = Json::Object{{"rank", rank}, {"points", league["points"]}};
  bool isOld = casino.IsOn("old league");
  if (isOld) At(result, "totalWin") = CoinsFor(league, rank);
  At(result, "availablePrizes") = isOld ? ExtrasFor(rank) : PrizesFor(league, rank);
  if (!isOld) At(result, "uniqID") = league["counter"];
  result = Owe(player, isOld ? "old league" : "league", result, PrizesFor(league, rank));
  if (isOld) casino.Push("send_league_score", result);
}

void LogIn(Casino& casino, Json& answer, Player& player) {
  bool isOld = casino.IsOn("old league");
  At(answer, "user/enableBySwitch/leagueOfStarsNewServerAPI") = !isOld;
  if (!casino.IsOpen(isOld ? "old league" : "league", "league")) return;
  if (Now() >= At(player["league"], "ends").Int() + ShownAfterEnd) Begin(player);

  const Json league = player["league"];  // a copy: new values of the player may move it
  if (isOld) {
    At(answer, "user/leagueScore") = Owed(player, "old league");
    At(answer, "user/leagueOfStars/duration") = TimeTo(league["ends"]);
    return;
  }
  At(answer, "user/leagueChallenges") = Owed(player, "league");
  At(answer, "user/leagueChallengesData") =
      Json::Object{{"endDate", DateText(league["ends"].Int())},
                   {"endDisplayDurationHours", DateText(league["ends"].Int() + ShownAfterEnd)}};
}

void CountSpin(Casino& casino, Spin& spin, Player& player) {
  if (!player.Has("league") || TimeTo(player["league"]["ends"]) == 0) return;
  Json& league = player["league"];
  for (const Json& done : AdvanceAnew(At(league, "tasks"), spin)) {
    Add(At(league, "points"), done["pointsReward"].Int());
    if (casino.IsOn("old league"))
      casino.Push("send_league_points", Json::Object{{"text", done["text"]}, {"points", done["pointsReward"]}});
    else
      casino.Push("update_league_challenges_data", Json::Object{{"tasksList", Json::List{done}}});
  }
}

// ---- Questions

Reply DescribeLeague(Player& player) {
  if (!player.Has("league")) return Refusal("no active league challenges");
  const Json& league = player["league"];
  return Json::Object{{"leagueChallengesData", Json::Object{{"leagueCounter", league["counter"]},
                                                            {"tasksList", league["tasks"]},
                                                            {"endDate", DateText(league["ends"].Int())},
                                                            {"rank", OwnRank(league)},
                                                            {"isActive", TimeTo(league["ends"]) > 0}}},
                      {"ranking", Ranking(player, true)}};
}

// Only the first question of a visit is told the design: an answer without it opens the league.
Json DescribeOldLeague(const Json& question, Player& player) {
  if (!player.Has("league")) return Json::Object{{"isExist", false}};
  const Json& league = player["league"];
  Json::List prizes = ListOf(1, Places + 1, [&](int rank) {
    return Json::Object{{"from", rank}, {"to", rank}, {"voraCoins", CoinsFor(league, rank)}};
  });
  Json state = Json::Object{{"top100", Ranking(player, false)},
                            {"info", Json::Object{{"duration", TimeTo(league["ends"])}, {"prizes", prizes}}}};
  if (!question["checkIfExist"].Bool()) return state;
  At(state, "isExist") = true;
  At(state, "id") = "league-" + league["counter"].Text();
  At(state, "unityDesign") = Json::Object{};
  return state;
}

}  // namespace

// Each league invites the player unasked, so a quiet casino has it only with one of its switches.
void AnswerLeague(Casino& casino) {
  OfferLobbyButton(casino, "LEAGUEOFSTARS");
  casino.AtTheEnd("league", Settle);
  casino.OnLogin(LogIn);
  auto dawn = ServePicture(casino, "Desk/league_dawn");
  casino.OnDesign([&casino, dawn](Json& design) {
    if (casino.IsOn("other halls"))
      At(design, "managerDesignUnity/LeagueOfStarsDesign/mainPopupBackgroundURL") = dawn();
  });
  casino.OnWin(CountSpin);
  casino.On("lounge/get_league_challenges_data", DescribeLeague);
  // The coins are in the answer; the other prizes go down the game's prize chain.
  PayOwed(casino, "lounge/collect_league_challenges_score", "league", [](Casino& casino, const Json::List& prizes) {
    Json coins = GrantPrize(casino, prizes.front(), "league");
    SendPrizes(casino, {prizes.begin() + 1, prizes.end()}, "league");
    return Json::Object{{"rewards", Json::List{coins}}};
  });
  casino.On("send_league_state", [dawn](Casino& casino, const Json& question, Player& player) {
    Json state = DescribeOldLeague(question, player);
    if (casino.IsOn("other halls") && state["unityDesign"].IsObject()) At(state, "unityDesign/mainPopupURL") = dawn();
    return state;
  });
}

}  // namespace desk
