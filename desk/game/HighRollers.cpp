// The high rollers' lounge, in player["celebs"]: a daily and a weekly league, the missions that earn their points, and
// one privilege task at a time. Only spins in the lounge's room count.

#include "desk/game/Absent.h"
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Openings.h"
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/game/Sales.h"
#include "desk/game/Tasks.h"
#include "desk/game/slots/Catalogue.h"

namespace desk {
namespace {

constexpr int UnlockLevel = OpensAt("high rollers");  // below it, only trillionaires are let in
constexpr int Trillionaires = 3;                      // their club
constexpr int PointsOfASpin = 2, PrivilegeSpins = 25, PrivilegeBets = 12;
constexpr std::int64_t PrivilegePause = 4 * Hour;
constexpr const char* UnlockSale = "high_rollers_unlock";
const Json::List Machines{"1117", "1119", "1121", "1134", "1157", "1163"};
constexpr int Celebs = 24;

Json Celeb(std::int64_t index) {
  // Any index will do from 0 up: after 24 the same faces come round again, so callers can pass the
  // number of a week.
  std::int64_t person = FirstCeleb + index % Celebs;
  return Json::Object{{"name", NameOf(person)}, {"id", person}, {"guid", person}, {"img", FaceOf(person)}};
}

// ---- The two leagues

struct League {
  const char* name;
  int days;

  std::int64_t Number() const { return Now() / (days * Day); }
  std::int64_t Left() const { return days * Day - Now() % (days * Day); }
  std::int64_t Passed() const { return PassedForRivals(days * Day - Left(), days * Day); }
  Json& State(Player& player) const { return At(player["celebs"], name); }
  std::int64_t Points(Player& player) const { return State(player)["points"].Int(); }

  // The others earn evenly.
  static std::int64_t RivalPoints(int place, std::int64_t passed) {
    // The head start of four hours keeps the list from being empty at the beginning. The first
    // rival starts with 24 * 12 = 288 points and ends a day with 24 * 84 = 2016, a week with
    // 12,384; the last one goes from 12 to 84 in a day.
    return (Celebs - place) * (4 * Hour + passed) / (20 * Minute);
  }
  static int Rank(std::int64_t points, std::int64_t passed) {
    // Rank 0 means that no points were earned yet, which is not the same as being last.
    return points < 1 ? 0 : RankAmong(points, Celebs, [=](int rival) { return RivalPoints(rival, passed); });
  }
  int Rank(Player& player) const { return Rank(Points(player), Passed()); }

  std::int64_t Prize(int rank, Player& player) const {
    // The length multiplies the prize: the first place brings 50 bets in the daily league and 350
    // in the weekly one. The bet comes from the league's current state, so this has to be asked
    // before Begin replaces it.
    return PaidAt(gifts::HighRollers, rank).bets * days * BetOf(State(player), player);
  }
};
constexpr League Daily{"daily", 1}, Weekly{"weekly", 7};

Json Info(const League& league, Player& player) {
  Json::List prizes = ListOf(gifts::HighRollers, [&](const PaidRanks& paid) {
    std::int64_t coins = league.Prize(paid.from, player);
    // The two leagues name the same things differently, down to "voraCoins" and "voracoins". The
    // spellings are part of the answer and can't be merged. Envelopes are shown for the week only,
    // as End gives them only there.
    if (league.days == 1) return Json::Object{{"from", paid.from}, {"to", paid.to}, {"voraCoins", coins}};
    return Json::Object{{"rankStart", paid.from},
                        {"rankEnd", paid.to},
                        {"voracoins", coins},
                        {"availablePrize", paid.envelope ? EnvelopePrize(paid.envelope) : Json()}};
  });
  return Json::Object{{"endDate", DateText((league.Number() + 1) * league.days * Day)},
                      {"endTime", league.Left()},
                      {"prizes", prizes},
                      {"prize", BetsInAll(gifts::HighRollers) * league.days * BetOf(league.State(player), player)},
                      {"isSpecialCelebLeagueUnlock", LevelOf(player) >= UnlockLevel}};
}

Json StateOf(const League& league, Player& player) {
  std::int64_t passed = league.Passed();
  // The first of the celebrities moves on by one with every period, so the same name doesn't lead
  // each time.
  Json::List top = Standings(player, league.Points(player), FirstCeleb + league.Number() % Celebs, Celebs,
                             [=](int rival) { return League::RivalPoints(rival, passed); });
  Json myself;
  for (Json& row : top) {
    bool isOwn = row["isCurrentPlayer"].Bool();
    auto rank = row["rank"].Int();
    // For the others yesterday's rank is made up from today's, at most two places off and never
    // above 1: rank 3 was 1, rank 4 was 4, rank 5 was 7. It depends on the rank alone, so it
    // doesn't flicker between two requests.
    At(row, "previousDayRank") = isOwn ? rank : std::max<std::int64_t>(1, rank + 2 - rank * 3 % 5);
    if (isOwn) myself = row;
  }
  // With a rank beyond 24 the player's own row is the last one and leaves the list. The copy in
  // myself was taken before and is still sent.
  if (myself["rank"].Int() > Celebs) top.pop_back();  // below the list
  // The row has a place in the list even without points; here the rank becomes 0 in that case.
  At(myself, "rank") = league.Rank(player);
  return Json::Object{{"top100", top}, {"myself", Json::List(1, myself)}, {"info", Info(league, player)}};
}

Json WeeklyState(Player& player) {
  Json league = StateOf(Weekly, player);
  const Json fame = player["celebs"]["fame"];
  const Json& lastWon = fame["lastWon"];
  // Puts the player in the place of a celebrity once their own value is higher; with equal values
  // the celebrity stays.
  auto name = [&](const char* place, std::int64_t celeb, const char* record, std::int64_t score, std::int64_t own) {
    Json who =
        own > score ? Json::Object{{"name", "Lucky"}, {"id", player["guid"]}, {"guid", player["guid"]}} : Celeb(celeb);
    // The person is assigned first and the record written into it afterwards. The other way round
    // the assignment would wipe the record.
    At(At(At(league, "info"), place) = who, record) = std::max(own, score);
  };
  name("hallOfFame/maxCPLeader", 3, "max_cp", 48'250, fame["points"].Int());
  name("hallOfFame/totalWinsLeader", 0, "total_wins", 17, fame["wins"].Int());
  name("hallOfFame/maxRepetitiveWinsLeader", 4, "max_repetitive_wins", 5, fame["longestStreak"].Int());
  // Own points count only if the last week won is the one just before this. Otherwise 0 is passed,
  // and the celebrity stands there with the 12,384 points of a full week, the same measure that
  // End ranks by.
  name("previousWeekWinner", Weekly.Number() - 1, "points", League::RivalPoints(0, 7 * Day),
       lastWon["number"].Int() == Weekly.Number() - 1 ? lastWon["points"].Int() : 0);
  return Json::Object{{"weeklyCelebLeague", league}, {"isCurrentWeekData", true}};
}

Json DailyState(Player& player) {
  return Json::Object{{"code", 0},
                      {"dailyCelebLeague", StateOf(Daily, player)},
                      {"weeklyCelebLeague", Json::Object{{"info", Info(Weekly, player)}}},
                      {"isCurrentWeekData", true},
                      {"isExist", true}};
}

// ---- Days and weeks pass

void Begin(const League& league, Player& player) {
  // The whole state is replaced, so nothing of the old period is carried over. The number is that
  // of the present period: after a long absence those in between are skipped, not played one by
  // one.
  league.State(player) = Json::Object{{"number", league.Number()}, {"ends", Now() + league.Left()}, {"points", 0}};
  using enum MissionKind;
  // The missions belong to the day and are renewed with it, whatever the week does. The state has
  // to be written before, since their bet is taken from it.
  if (league.days == 1)
    At(player["celebs"], "missions") = NewTasks(player, BetOf(league.State(player), player),
                                                {{Spin, 15, 50}, {Win, 30, 80}, {Bet, 50, 100}, {BigWin, 1, 150}});
}

// Whoever wins a week or breaks a record hangs in the hall of fame.
void Remember(const Json& week, int rank, Player& player) {
  Json& fame = At(player["celebs"], "fame");
  At(fame, "points") = std::max(fame["points"].Int(), week["points"].Int());
  // Any other rank breaks the streak, also 0 for a week without points. The longest one is updated
  // after this line, so that it includes the week just won.
  At(fame, "streak") = rank == 1 ? fame["streak"].Int() + 1 : 0;
  At(fame, "longestStreak") = std::max(fame["longestStreak"].Int(), fame["streak"].Int());
  if (rank != 1) return;
  Add(At(fame, "wins"), 1);
  At(fame, "lastWon") = week;
}

void End(Casino& casino, const League& league, const Json& last, Player& player) {
  // Ranked against what the rivals have at the end of a full period. Passed() would measure the
  // new period, which is already running.
  int rank = League::Rank(last["points"].Int(), league.days * Day);
  // Reckoned before Begin, because Prize reads the bet from the state that Begin overwrites.
  std::int64_t coins = league.Prize(rank, player);
  // Comes before the return for empty hands, so the next period starts also for who has won
  // nothing.
  Begin(league, player);
  if (league.days > 1) Remember(last, rank, player);
  if (coins == 0) return;
  Json::List prizes{CoinsPrize(coins)};
  // The table of prizes serves both leagues, so the daily one has to leave out the envelope that
  // stands in it.
  if (int envelope = PaidAt(gifts::HighRollers, rank).envelope; envelope && league.days > 1)
    prizes.push_back(EnvelopePrize(envelope));
  prizes = WithPrizesThatExist(casino, prizes).Elements();  // in the envelope's place there may be coins
  // The total is taken from the exchanged list, so coins that replace an envelope are part of what
  // is shown.
  Json reward = Json::Object{{"rank", rank},
                             {"points", last["points"]},
                             {"totalWin", CoinsIn(prizes)},
                             {"dailyReward", league.days == 1},
                             {"weeklyReward", league.days > 1}};
  // The reward is noted as owed and not paid here. If this message gets lost, the login tells of
  // it again under "celebLeagueScore".
  casino.Push("send_celeb_league_score", Owe(player, "celebs", reward, prizes));
}

void Join(Player& player) {
  for (auto& league : {Daily, Weekly}) {
    // A copy, as Begin and At change the state while it is being looked at.
    const Json state = league.State(player);
    if (state["number"].IsNull())
      Begin(league, player);
    else if (state["ends"].IsNull())  // of an older file
      At(league.State(player), "ends") = (state["number"].Int() + 1) * league.days * Day;
  }
}

// ---- The privilege task

Json Privilege(Player& player) {
  // During the pause only the waiting time is answered and no task is made. Without a date to wait
  // for, the time left is 0 and the way is free.
  if (auto wait = TimeTo(player["celebs"]["nextPrivilege"])) return Json::Object{{"endWaitingTime", wait}};
  // The task is made when it is first asked for and then kept, so asking again doesn't reset its
  // progress. Until then CountSpin finds none to advance.
  if (player["celebs"]["privilege"].IsNull()) {
    Json task = NewTask(player, MissionKind::Spin, PrivilegeSpins);
    At(task, "text") = fmt::format("{} spins here at qualifying bets", PrivilegeSpins);
    At(task, "reward") = PrivilegeBets * BetOf(Daily.State(player), player);
    At(player["celebs"], "privilege") = task;
  }
  return Json::Object{{"tasksList", Json::List(1, player["celebs"]["privilege"])}};
}

Json CollectPrivilege(const Json& question, Player& player) {
  const Json task = player["celebs"]["privilege"];
  // The id has to match too: a late request for an earlier task must not collect the present one.
  if (!task["isComplete"].Bool() || task["activityLogID"].Text() != question["activityLogID"].Text())
    return Refusal("There is no privilege to collect");
  // Cleared before the payment, so the same request sent twice pays once. The reward is read from
  // the copy above.
  At(player["celebs"], "privilege") = Json();
  At(player["celebs"], "nextPrivilege") = Now() + PrivilegePause;
  return Json::Object{{"totalWin", task["reward"]},
                      {"currentVoraCoins", Pay(player, task["reward"].Int())},
                      {"voraCoinsStr", CoinsText(player)},
                      {"endWaitingTime", PrivilegePause}};
}

// Whoever has lost the club that had let them in can't collect it there any more.
void SendPrivilege(Casino& casino, Player& player) {
  const Json task = player["celebs"]["privilege"];
  // Three cases leave it alone: it isn't finished, the level opens the lounge by itself, or the
  // club still does. In each of them it can go on or be collected in the lounge.
  if (!task["isComplete"].Bool() || LevelOf(player) >= UnlockLevel || player["club"].Int() == Trillionaires) return;
  At(player["celebs"], "privilege") = Json();
  At(player["celebs"], "nextPrivilege") = Now() + PrivilegePause;
  SendLetters(casino, {CoinsPrize(task["reward"].Int())}, "From the high rollers' lounge",
              "You had earned this there, so here it is.");
}

// ---- Spins

void CountSpin(Casino& casino, const Spin& spin, Player& player) {
  bool isInLounge = spin.question["slotsFeatureKey"].Text() == "highRollerRoom";
  // The bet is compared with the one last sent with the game data, so a level gained at the
  // machine doesn't raise the bar unannounced.
  if (!isInLounge || spin.totalBet < player["celebs"]["qualifiedBet"].Int()) return;
  // The reference is used only within this statement: the next At may add a sibling, and then it
  // would no longer be valid.
  if (Json& task = At(player["celebs"], "privilege"); !task.IsNull()) Advance(task, spin);

  std::int64_t ofMissions = 0;
  for (const Json& done : AdvanceAnew(At(player["celebs"], "missions"), spin)) ofMissions += done["pointsReward"].Int();
  // Both leagues get the same points. A paid spin that completes a mission worth 50 adds 52 to
  // each; a free spin adds the 50 alone, as it moves the missions but earns nothing itself.
  for (auto& league : {Daily, Weekly})
    Add(At(league.State(player), "points"), ofMissions + (spin.isFree ? 0 : PointsOfASpin));
  int rank = Daily.Rank(player), told = static_cast<int>(At(player["celebs"], "rankTold").Int());
  // Told only when a mission was completed or the daily rank has changed, not with every spin. The
  // rank may also change because the rivals have earned meanwhile.
  if (ofMissions == 0 && rank == told) return;
  At(player["celebs"], "rankTold") = rank;
  casino.Push("send_celeb_league_points",
              Json::Object{{"totalPointsDaily", Daily.Points(player)}, {"rankDaily", rank}});
}

Json Missions(Player& player) {
  return Json::Object{{"tasksList", player["celebs"]["missions"]},
                      {"endTime", Daily.Left()},
                      {"dailyPointsReward", Daily.Points(player)}};
}

// ---- The ways in

void OpenTheDoors(Casino& casino) {
  OfferLobbyButton(casino, "HIGHROLLERS");
  casino.OnDesign("managerDesignUnity/highRollersLoungeLobbyIconDesign",
                  Json::Object{{"isActive", true}, {"positionIndex", 4}});
  casino.OnLogin([](Json& answer, Player& player) { At(answer, "user/celebLeagueScore") = Owed(player, "celebs"); });
  for (auto& league : {Daily, Weekly})
    casino.AtTheEnd(std::string("celebs/") + league.name,
                    [league](Casino& casino, const Json& last, Player& player) { End(casino, league, last, player); });
  casino.OnDocument("game data", [](Json& data, Player& player) {
    // Half the usual bet qualifies. It is kept for CountSpin as well as sent, so the game and the
    // count go by the same number.
    At(data, "celebLeagueQulifiedBet") = At(player["celebs"], "qualifiedBet") = UsualBet(LevelOf(player)) / 2;
    At(player["celebs"], "rankTold") = 0;  // the machine's panel begins without one
  });
}

// It sells the way up to others, but not to whom the lounge lets in anyway, be it by a level that they reach meanwhile.
void OfferHighRollerPlay(Casino& casino) {
  casino.OnLogin([&casino](Json& answer, Player& player) {
    constexpr int LevelsOfAnEvening = 10;
    // The login decides for the whole session, so ten levels are granted in advance: who is that
    // close may get in by level the same evening.
    bool isInvited = casino.MayInterrupt("high rollers") && LevelOf(player) + LevelsOfAnEvening >= UnlockLevel;
    At(answer, "user/enableBySwitch/highRollersLoungePopup") = !isInvited || player["club"].Int() == Trillionaires;
  });
  casino.OnDesign(
      "managerDesignUnity/highRollerLoungePopupDesign",
      Json::Object{{"globalMaxClickCounter", 5}, {"unlockPopupId", UnlockSale}, {"supportedSlots", Machines}});
  AddSale(casino, {.key = UnlockSale,
                   .poster = {"ROLL HIGHER", "Coins, and a week in the Trillionaires Club", "green", "crown"},
                   .cents = {1999},
                   .deliverExtra = [](Purchase&, Player& player) {
                     // Time left over isn't lost: with three days to go the pass then lasts ten.
                     // One that has run out, or was never there, starts from now.
                     std::int64_t from = std::max(Now(), player["clubPass"]["ends"].Int());
                     player["clubPass"] = Json::Object{{"ends", from + 7 * Day}};
                   }});
}

}  // namespace

void AnswerHighRollers(Casino& casino) {
  if (casino.MayInterrupt("high rollers")) OpenTheDoors(casino);
  if (casino.MayInterrupt("high roller play")) OfferHighRollerPlay(casino);

  // Registered whether or not the lounge is open, so both leagues have a state after the first
  // login and the answers below have something to read.
  casino.OnLogin(Join);
  casino.OnLogin(SendPrivilege);
  // The same state is asked for under two names, and both must go on being answered.
  casino.On("send_celeb_league_state_daily", DailyState);
  casino.On("celebleague/send_celeb_league_state_daily", DailyState);
  casino.On("celebleague/send_celeb_league_state_weekly", WeeklyState);
  casino.On("celebleague/get_celeb_challenges_data", Missions);
  casino.On("celebleague/get_celeb_extra_challenges_data", Privilege);
  casino.On("celebleague/get_celeb_lounge_lobby_data",
            [](Casino& casino, Player& player) { return MachinesOf(casino, player, Machines); });
  PayOwed(casino, "celebleague/collect_celeb_league_score", "celebLeague");
  casino.On("celebleague/collect_celeb_extra_challenges_task_reward", CollectPrivilege);
  casino.OnWin(CountSpin);
}

}  // namespace desk
