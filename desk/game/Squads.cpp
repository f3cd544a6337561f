// The squads event, in player["squads"]: it is announced, runs, shows its final ranks, pays, and comes again.

#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Login.h"
#include "desk/game/People.h"
#include "desk/game/Promises.h"
#include "desk/game/Turns.h"

namespace desk {
namespace {

// At each quarter of a mission the button's widget comes out for 22 seconds.
constexpr int Rivals = 12, SpinsInAMission = 60, MissionPoints = 600, PointsToQualify = 100;
// Only the end of an event is stored, in "ends". The start, the ranks and the next event's
// lateness are all reckoned from it with these lengths, so a change here also moves an event
// already under way.
constexpr std::int64_t EventTime = 2 * Day, RanksTime = 6 * Hour, AnnouncedTime = Hour, FirstAnnouncedTime = 8 * Minute;

// The event as it stands now.
class Event {
 public:
  // Whoever changes player["squads"] builds a new Event before asking for the results, as
  // CountSpin does after adding points.
  explicit Event(Player& player)
      : _bet(BetOf(player["squads"], player)),
        _state(player["squads"]),
        _isRewardDue(!Owed(player, "squads").empty()) {}

  std::int64_t ToStart() const { return TimeTo(Ends() - EventTime); }
  std::int64_t ToEnd() const { return TimeTo(Ends()); }
  // Zero before the end as well as after the six hours of ranks, so zero alone doesn't mean that
  // all is over. IsOver asks ToEnd too.
  std::int64_t ToRanksEnd() const { return ToEnd() > 0 ? 0 : TimeTo(Ends() + RanksTime); }
  bool IsRunning() const { return ToStart() == 0 && ToEnd() > 0; }
  bool IsRewardDue() const { return _isRewardDue; }
  // A new player has no "ends", which reads as 0 and so counts as over; that is how the first
  // event gets started. A reward still owed holds the next event back.
  bool IsOver() const { return ToEnd() == 0 && ToRanksEnd() == 0 && !IsRewardDue(); }
  bool IsNextLate() const { return IsOver() && Now() > Ends() + RanksTime + AnnouncedTime; }
  // The counter grows by one with each event, so the player moves on to the next squad: events 1
  // to 4 give squads 1, 2, 3 and 0.
  int OwnSquad() const { return static_cast<int>(_state["counter"].Int() % 4); }
  std::int64_t Points() const { return _state["points"].Int(); }
  // The first squad gets a half, the fourth a fifth. Of this, Prize gives rank 1 two ninths and
  // rank 2 four twenty-sevenths. The sum 1/2 + 1/3 + ... + 1/14 is about 9/4, so 4/9 shares out
  // the whole among twelve rivals and the player; another number of Rivals needs another factor.
  std::int64_t GrandPrize(int squadRank) const { return _bet * gifts::Squads / (squadRank + 1); }
  // The shares of all players make up the whole.
  std::int64_t Prize(int rank) const { return rank < 1 ? 0 : GrandPrize(SquadRank(OwnSquad())) * 4 / 9 / (rank + 1); }
  // Envelopes go from 14, for the first of the first squad, down to 9, for the third of the
  // fourth. The card needs first place in both.
  Json::List FurtherPrizes(int squadRank, int rank) const {
    if (rank < 1 || rank > 3) return {};
    Json::List prizes{EnvelopePrize(16 - squadRank - rank)};
    if (rank == 1) prizes.push_back(MultiXPPrize(2, 1));
    if (rank == 1 && squadRank == 1 && _state["hasCard"].Bool()) prizes.push_back(ScratchCardPrize());
    return prizes;
  }

  // Rivals earn evenly.
  std::int64_t RivalPoints(int rival) const {
    std::int64_t passed = PassedForRivals(EventTime - ToEnd(), EventTime);
    // The division is in whole numbers, so points rise in steps of 100. With nothing passed, rival
    // 0 has 100 * (1 + 12 * 8 / 16) = 700 and rival 11 has 100; after all 48 hours they have 4300
    // and 400. A higher index never has more points, which Ranks needs to find the next one ahead.
    return PointsToQualify * (1 + (Rivals - rival) * (Hour * 8 + passed) / (Hour * 16));
  }
  int PlayerRank() const {
    // Without a rank there is no prize. One mission, at 600 points, is enough to qualify.
    if (Points() < PointsToQualify) return -1;
    return RankAmong(Points(), Rivals, [this](int rival) { return RivalPoints(rival); });
  }
  std::int64_t SquadPoints(int squad) const {
    std::int64_t points = 0;
    for (int rival = 0; rival < Rivals; ++rival) points += RivalPoints(rival);
    // Adding 4 keeps the remainder from going below zero.
    int behind = (squad - OwnSquad() + 4) % 4;
    // The other squads have 105, 96 and 87 percent of what the own rivals earn, so a player
    // without points sees the own squad second. At the start the rivals have 4800 and the leaders
    // 5040: one mission makes 5400 and takes the lead. Later the gap grows with the rivals'
    // points.
    return behind == 0 ? points + Points() : points * (114 - 9 * behind) / 100;
  }
  int SquadRank(int squad) const {
    int rank = 1;
    // Counts the squads with more points, so equal squads share a rank.
    for (int other = 0; other < 4; ++other) rank += SquadPoints(other) > SquadPoints(squad);
    return rank;
  }

  Json Mission() const {
    return Json::Object{{"id", 1},
                        {"text", fmt::format("Spin {} times in any machine", SpinsInAMission)},
                        {"num", SpinsInAMission},
                        {"numLeft", SpinsInAMission - _state["spins"].Int()},
                        {"pointsReward", MissionPoints},
                        {"useShowProgressLogic", true}};
  }
  Json Ranks() const {
    Json ranks =
        Json::Object{{"squadId", OwnSquad()}, {"squadRank", SquadRank(OwnSquad())}, {"playerRank", PlayerRank()}};
    // Rivals are in order of points, so for rank 3 the one just ahead is rival 1, hence rank - 2.
    // The first has nobody ahead and gets 0.
    if (int rank = PlayerRank(); rank > 0)
      At(ranks, "pointsToNextRank") = rank == 1 ? 0 : RivalPoints(rank - 2) - Points();
    return ranks;
  }
  Json Describe() const {
    return With(Ranks(), {{"endDate", DateText(Ends())},
                          {"endTime", ToEnd()},
                          {"endTimeViewRanks", ToRanksEnd()},
                          {"isUserEligibleForRewards", IsRewardDue()},
                          {"minimalPointsRewardForBasicPrize", PointsToQualify},
                          {"clientData", Looks()},
                          {"tasksList", Json::List{Mission()}}});
  }
  static Json Looks() {
    return Json::Object{{"eventName", "Clash of Squads"},
                        {"widgetIntervalTimeInSeconds", 300},
                        {"squadsNames", Json::List{"Red Hearts", "Blue Gems", "Green Bells", "Royal Crowns"}}};
  }

 private:
  std::int64_t Ends() const { return _state["ends"].Int(); }

  std::int64_t _bet;
  Json _state;
  bool _isRewardDue;
};

// Since the player last looked.
const char* MoveTo(int rank, Player& player) {
  // Looking also stores the rank, even one of -1, so a second look without a change says "SAME".
  // Call it once for each answer.
  std::int64_t before = std::exchange(At(player["squads"], "rankSeen"), rank).Int();
  if (rank < 1 || rank == before) return "SAME";
  // A smaller number is better: from 5 to 3 is "UP". So is the first rank after none.
  return before < 1 || rank < before ? "UP" : "DOWN";
}

Json OwnSquadsPlayers(const Event& event, Player& player) {
  int squadRank = event.SquadRank(event.OwnSquad());
  Json::List rows = Standings(
      player, event.Points(), FirstCeleb, Rivals, [&](int rival) { return event.RivalPoints(rival); }, "pointsReward",
      "playerRank");
  for (Json& row : rows) {
    bool isOwn = row["isCurrentPlayer"].Bool();
    // The player's rank comes from the event, as it is -1 below 100 points, and then Prize gives 0
    // and FurtherPrizes nothing. Rivals have no stored rank to compare; their arrow just follows
    // from the rank, 4 giving "UP" and 5 "DOWN".
    int rank = isOwn ? event.PlayerRank() : static_cast<int>(row["playerRank"].Int());
    row = With(row, {{"playerRank", rank},
                     {"avatar", row["img"]},
                     {"voraCoins", event.Prize(rank)},
                     {"availablePrizesData", event.FurtherPrizes(squadRank, rank)},
                     {"rankStatus", isOwn ? MoveTo(rank, player) : std::array{"SAME", "UP", "DOWN"}[rank % 3]}});
  }
  return rows;
}

Json Rankings(Player& player) {
  const Event event(player);
  Json::List squads = ListOf(0, 4, [&](int id) {
    return Json::Object{{"squadId", id},
                        {"squadRank", event.SquadRank(id)},
                        {"squadPoints", event.SquadPoints(id)},
                        {"grandPrize", event.GrandPrize(event.SquadRank(id))},
                        {"availablePrizesDataForWinner", event.FurtherPrizes(event.SquadRank(id), 1)},
                        {"ranking", id == event.OwnSquad() ? OwnSquadsPlayers(event, player) : Json(Json::List{})}};
  });
  // Squads that share a rank stay in the order of their ids.
  std::ranges::stable_sort(squads, {}, [](const Json& squad) { return squad["squadRank"].Int(); });
  return Json::Object{{"squadChallenges", event.Describe()},
                      {"grandPrize", event.GrandPrize(1)},
                      {"updateDate", DateText(Now())},
                      {"squadRanking", squads}};
}

void OweReward(Player& player) {
  Event event(player);
  int rank = event.PlayerRank();
  if (rank < 1) return;
  Json::List prizes = event.FurtherPrizes(event.SquadRank(event.OwnSquad()), rank);
  const Json results = With(event.Ranks(), {{"availablePrizesData", prizes},
                                            {"totalWin", event.Prize(rank)},
                                            {"playerPoints", event.Points()},
                                            {"squadPoints", event.SquadPoints(event.OwnSquad())}});
  // Added only after the results are made: they show the coins as "totalWin", not among the
  // further prizes, but the coins must be owed too.
  prizes.push_back(CoinsPrize(event.Prize(rank)));
  Owe(player, "squads", results, prizes);
}

Json PayReward(Casino& casino, Player& player) {
  const Json::List rewards = Owed(player, "squads");
  if (rewards.empty()) return Refusal("There is no squad reward to collect");
  Json results = rewards.front();
  // One request pays one reward, the first. The prizes must be given before the balance is read
  // below.
  GivePrizes(casino, TakeOwed(player, results["uniqID"].Text()), "squads", 10);
  At(results, "voraCoins") = Coins(player);
  At(results, "voraCoinsStr") = CoinsText(player);
  return results;
}

void Begin(Player& player, std::int64_t wait) {
  // Read before the record is replaced. The new one keeps just the counter and the mark of
  // waiting; points, spins, placing and the rank seen start afresh.
  const Json last = player["squads"];
  bool hasMissedLast = last["hasWaited"].Bool() && !last["isPlaced"].Bool();
  player["squads"] = Json::Object{
      {"counter", last["counter"].Int() + 1}, {"ends", Now() + wait + EventTime}, {"hasWaited", hasMissedLast}};
}

// Only a login can announce an event, the first one briefly; with the switch "squads" that one runs at once. So does
// one that is late: a short visit would end before it.
void AnnounceNextIfDue(Casino& casino, Player& player) {
  if (!Event(player).IsOver()) return;
  bool isFirst = player["squads"]["counter"].Int() == 0;
  // Must be known before Begin, which raises the counter and moves the end.
  bool runsAtOnce = isFirst ? casino.IsOn("squads") : Event(player).IsNextLate();
  Begin(player, runsAtOnce ? 0 : isFirst ? FirstAnnouncedTime : AnnouncedTime);
}

// What has begun while the player was away would greet on top of the morning's gifts. It waits for some minutes, but
// not again on the next morning, nor does the next event for who has missed this one: some visits are shorter.
void LetGiftsComeFirst(Casino& casino, Player& player) {
  if (!Event(player).IsRunning() || !IsMorning(player) || casino.IsOn("squads")) return;
  Json& squads = player["squads"];
  // The mark is set only for who isn't placed yet. The first time it was unset and the event is
  // put off; the next time it stops here.
  if (squads["isPlaced"].Bool() || std::exchange(At(squads, "hasWaited"), true).Bool()) return;
  // Moving the end moves the start with it, so the event still lasts its full two days.
  At(squads, "ends") = Now() + FirstAnnouncedTime + EventTime;
}

// Who hears of a running event for the first time is put into a squad. A game that wakes up asks before its login.
Json TellState(Casino& casino, Player& player) {
  Event event(player);
  Json answer = event.Describe();
  bool hasSlept = Now() > player["lastLogin"].Int() + 8 * Hour;
  // Nobody is placed by such an early question, so the login can still put the event off.
  if (!event.IsRunning() || hasSlept) return answer;
  if (!std::exchange(At(player["squads"], "isPlaced"), true).Bool()) {
    At(player["squads"], "placedAt") = Now();
    TakeTurn(casino);
  }
  // That answer may get lost, and is asked for again within seconds.
  At(answer, "isCreatedSquadsChallenges") = Now() < player["squads"]["placedAt"].Int() + 2 * Minute;
  return answer;
}

void AddLogin(Casino& casino, Json& answer, Player& player) {
  if (!casino.IsOpen("squads")) return;
  // The order matters: an event that begins at once here may be put off by the next step, and the
  // answer must tell the times that result.
  AnnounceNextIfDue(casino, player);
  LetGiftsComeFirst(casino, player);
  Event event(player);
  At(answer, "user/squadsData") = Json::Object{{"clientData", Event::Looks()},
                                               {"isSquadChallengesActive", event.IsRunning()},
                                               {"isUserEligibleForRewards", event.IsRewardDue()},
                                               {"endTimeViewRanks", event.ToRanksEnd()},
                                               {"timeToStart", event.ToStart()}};
}

void CountSpin(Casino& casino, const Spin& spin, Player& player) {
  if (spin.isFree || !player.Has("squads")) return;
  // A late event can begin in the middle of a visit, without waiting for a login.
  if (Event(player).IsNextLate()) Begin(player, 0);
  if (!Event(player).IsRunning()) return;
  // TellState does the placing, so this is pushed until it has placed the player.
  if (!player["squads"]["isPlaced"].Bool()) casino.Push("get_squad_challenges_data", TellState(casino, player));
  Add(At(player["squads"], "spins"), 1);
  const Json mission = Event(player).Mission();  // a full one is told as such; the next begins with the next spin
  if (mission["numLeft"].Int() < 1) {
    At(player["squads"], "spins") = 0;
    Add(At(player["squads"], "points"), MissionPoints);
    // A new Event, so that the ranks include the points just added.
    casino.Push("send_squad_points", Event(player).Ranks());
  }
  casino.Push("update_squad_task_progress", mission);
}

}  // namespace

void AnswerSquads(Casino& casino) {
  // Asked once, here; whether the squads are open is asked again at each login.
  if (!casino.MayInterrupt("squads")) return;
  // The game waits for this package, but doesn't ask for it.
  SendUnasked(casino, "SQUADS");
  casino.AtTheEnd("squads", OweReward);
  casino.OnLogin(AddLogin);
  casino.OnSpin(CountSpin);
  casino.On("squads/get_squad_challenges_data", TellState);
  casino.On("squads/get_squad_rankings", Rankings);
  casino.On("squads/collect_squad_rewards", PayReward);
}

}  // namespace desk
