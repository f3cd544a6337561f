// The league of stars, in player["league"]: spins complete its tasks again and again, and each time earn points. The
// login after its end brings the result; an hour after the end a login also begins the next league.
// With the switch "old league" it speaks the old protocol.
#include "desk/game/Lobby.h"
#include "desk/game/People.h"
#include "desk/game/PrizeMessages.h"
#include "desk/game/Promises.h"
#include "desk/game/Refusal.h"
#include "desk/game/Rewards.h"
#include "desk/game/Tasks.h"
#include "desk/game/slots/Levels.h"

namespace desk {
namespace {

constexpr int FromLevel = 16, CoinBag = 8;
constexpr std::int64_t LeagueTime = 3 * Day, ShownAfterEnd = Hour;
constexpr int Places = 20;

Json NoLeague() {
  return Refusal("no active league challenges");
}

// ---- The league as it stands

std::int64_t TimeLeft(const Json& league) {
  return std::max<std::int64_t>(league["ends"].Int() - Now(), 0);
}

// Rivals earn evenly from the start to the end.
std::int64_t RivalPoints(const Json& league, int rival) {
  std::int64_t hours = (LeagueTime - std::min(TimeLeft(league), LeagueTime)) / Hour, zeal = Places - 1 - rival;
  return 5 * (zeal + zeal * zeal * hours / 40);
}

int OwnRank(const Json& league) {
  int rank = 1;
  while (rank < Places && RivalPoints(league, rank - 1) > league["points"].Int()) ++rank;
  return rank;
}

std::int64_t CoinsFor(const Json& league, int rank) {
  return league["bet"].Int() * (1200 / (rank + 1));
}

Json::List ExtrasFor(int rank) {
  Json::List extras;
  if (rank <= 3) extras.push_back(EnvelopePrize(5 - rank));
  if (rank <= 10) extras.push_back(MultiXPPrize(2, 2));
  return extras;
}

Json::List PrizesFor(const Json& league, int rank) {
  Json::List prizes = ExtrasFor(rank);
  prizes.insert(prizes.begin(), Json::Object{{"giftType", CoinBag}, {"voraCoins", CoinsFor(league, rank)}});
  return prizes;
}

Json::List Ranking(Player& player, bool withCoins) {
  const Json& league = player["league"];
  Json::List rows;
  for (int rank = 1, own = OwnRank(league); rank <= Places; ++rank) {
    int rival = rank - 1 - (rank > own);
    Json row = Json::Object{{"rank", rank}, {"availablePrizes", withCoins ? PrizesFor(league, rank) : ExtrasFor(rank)}};
    std::int64_t person = rank == own ? player["guid"].Int() : FirstRival + rival;
    At(row, "name") = rank == own ? "Lucky" : NameOf(person);
    At(row, "guid") = person;
    At(row, "img") = FaceOf(person);
    At(row, "points") = rank == own ? league["points"].Int() : RivalPoints(league, rival);
    if (row["points"].Int() == 0) At(row, "availablePrizes") = Json::List{};
    rows.push_back(row);
  }
  return rows;
}

// ---- Its life

void Begin(Player& player) {
  std::int64_t bet = UsualBet(LevelOf(player)), counter = At(player["league"], "counter").Int() + 1;
  auto task = [&](MissionKind kind, std::int64_t target, int points) {
    Json made = NewTask(player, kind, target);
    At(made, "text") = std::string(made["title"].Text() + made["text"].Text());
    At(made, "pointsReward") = points;
    return made;
  };
  Json::List tasks{task(MissionKind::Spin, 25, 10), task(MissionKind::Win, 40 * bet, 15),
                   task(MissionKind::FreeSpins, 10, 20), task(MissionKind::LevelUp, 1, 25),
                   task(MissionKind::BigWin, 1, 40)};
  player["league"] =
      Json::Object{{"counter", counter}, {"ends", Now() + LeagueTime}, {"bet", bet}, {"points", 0}, {"tasks", tasks}};
}

// Who has earned no point has not taken part. The old protocol names the coins alone.
void Settle(Casino& casino, Player& player) {
  const Json league = player["league"];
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
  if (LevelOf(player) < FromLevel || player.Has("welcomeMissions") || !(isOld || casino.MayInterrupt("league"))) return;
  if (Now() >= At(player["league"], "ends").Int() + ShownAfterEnd) Begin(player);

  const Json league = player["league"];  // a copy: new values of the player may move it
  if (isOld) {
    At(answer, "user/leagueScore") = Owed(player, "old league");
    At(answer, "user/leagueOfStars/duration") = TimeLeft(league);
    return;
  }
  At(answer, "user/leagueChallenges") = Owed(player, "league");
  At(answer, "user/leagueChallengesData") =
      Json::Object{{"endDate", DateText(league["ends"].Int())},
                   {"endDisplayDurationHours", DateText(league["ends"].Int() + ShownAfterEnd)}};
}

void CountSpin(Casino& casino, Spin& spin, Player& player) {
  if (!player.Has("league") || TimeLeft(player["league"]) == 0) return;
  Json& league = player["league"];
  for (Json& task : At(league, "tasks").MakeList()) {
    if (!Advance(task, spin) || !task["isComplete"].Bool()) continue;
    Add(At(league, "points"), task["pointsReward"].Int());
    if (casino.IsOn("old league"))
      casino.Push("send_league_points", Json::Object{{"text", task["text"]}, {"points", task["pointsReward"]}});
    else
      casino.Push("update_league_challenges_data", Json::Object{{"tasksList", Json::List{task}}});
    At(task, "isComplete") = false;
    At(task, "numLeft") = task["num"].Int();
  }
}

// ---- Questions

Reply DescribeLeague(const Request&, Player& player) {
  if (!player.Has("league")) return NoLeague();
  const Json& league = player["league"];
  return Json::Object{{"leagueChallengesData", Json::Object{{"leagueCounter", league["counter"]},
                                                            {"tasksList", league["tasks"]},
                                                            {"endDate", DateText(league["ends"].Int())},
                                                            {"rank", OwnRank(league)},
                                                            {"isActive", TimeLeft(league) > 0}}},
                      {"ranking", Ranking(player, true)}};
}

// Only the first question of a visit is told the design: an answer without it opens the league.
Reply DescribeOldLeague(const Request& request, Player& player) {
  if (!player.Has("league")) return Json::Object{{"isExist", false}};
  const Json& league = player["league"];
  Json::List prizes;
  for (int rank = 1; rank <= Places; ++rank)
    prizes.push_back(Json::Object{{"from", rank}, {"to", rank}, {"voraCoins", CoinsFor(league, rank)}});
  Json state = Json::Object{{"top100", Ranking(player, false)},
                            {"info", Json::Object{{"duration", TimeLeft(league)}, {"prizes", prizes}}}};
  if (!request.Record()["checkIfExist"].Bool()) return state;
  At(state, "isExist") = true;
  At(state, "id") = "league-" + league["counter"].Text();
  At(state, "unityDesign") = Json::Object{};
  return state;
}

// The coins are in the answer; the other prizes go down the game's prize chain.
Reply CollectResult(Casino& casino, const Request& request, Player& player) {
  const Json::List prizes = TakeOwed(player, request.Record()["uniqID"].Text());
  if (prizes.empty()) return Refusal("there is no such prize");
  Json coins = GrantPrize(casino, prizes.front(), "league");
  SendPrizes(casino, {prizes.begin() + 1, prizes.end()}, "league");
  return Json::Object{{"rewards", Json::List{coins}}};
}

}  // namespace

// Each league invites the player unasked, so a quiet casino has it only with one of its switches.
void AnswerLeague(Casino& casino) {
  OfferLobbyButton(casino, "LEAGUEOFSTARS");
  casino.AtTheEnd("league", std::bind_front(Settle, std::ref(casino)));
  casino.OnLogin(std::bind_front(LogIn, std::ref(casino)));
  casino.OnDesign([&casino, dawn = ServePicture(casino, "Desk/league_dawn")](Json& design) {
    if (casino.IsOn("other halls"))
      At(design, "managerDesignUnity/LeagueOfStarsDesign/mainPopupBackgroundURL") = dawn();
  });
  casino.OnWin(std::bind_front(CountSpin, std::ref(casino)));
  casino.On("lounge/get_league_challenges_data", DescribeLeague);
  casino.On("lounge/collect_league_challenges_score", std::bind_front(CollectResult, std::ref(casino)));
  casino.On("send_league_state", DescribeOldLeague);
}

}  // namespace desk
