// The quest: a week of three rounds, each a path of machines and chests, and a market for the points. Every spin in a
// machine that was entered from the path moves its missions on.
#include "desk/game/Gifts.h"
#include "desk/game/Promises.h"
#include "desk/game/Purchases.h"
#include "desk/game/Store.h"
#include "desk/game/Tasks.h"
#include "desk/game/slots/Machine.h"

namespace desk {
namespace {

// Stages alternate between machine and chest, beginning with a machine, so a round of 8 has 4 of
// either and `Machines` holds StagesPerRound / 2 ids for it.
constexpr int Rounds = 3, StagesPerRound = 8;
constexpr int StagesToAdvance = 6;                   // the last two may be left behind
constexpr std::int64_t Length = 7 * Day - 4 * Hour;  // so that it doesn't end while somebody plays at the same hour
constexpr std::int64_t MarketStaysFor = Day;
// One row for a round, in the order of the path. Lobby reads the title straight from what
// Machine::Find gives, so each id has to be a machine that it knows.
constexpr int Machines[Rounds][StagesPerRound / 2] = {
    {1128, 1117, 1101, 1126}, {1127, 1134, 1119, 1141}, {1133, 1147, 1152, 1138}};

// Points for money, not for the market: `cents` has to be one of PricePoints, and the points
// arrive as a gift, through BookPoints.
struct PointsOnSale {
  int id, points, cents;
};
constexpr PointsOnSale ForSale[] = {{1701, 150, 199}, {1702, 450, 499}, {1703, 1000, 999}};

// Worth `bets` times the bet of the quest. The call needs its desk::, because this function hides
// the one of the same name there.
Json BagPrize(Player& player, int bets) {
  std::int64_t coins = bets * BetOf(player["quest"], player);
  return With(desk::BagPrize(coins), {{"voraCoinsMulti", coins}});
}

// ---- The path

Json MachineStage(Player& player, int round, int number) {
  using enum MissionKind;
  // Grows by one with the round and with the machine: 1 for the first machine of all, which asks
  // for 15 spins, and 6 for the last, which asks for 65. A mission there earns 2 and 7 times
  // QuestPoints.
  std::int64_t effort = 1 + round + number, points = gifts::QuestPoints * (1 + effort);
  const Json::List missions =
      NewTasks(player, BetOf(player["quest"], player),
               {{Spin, 5 + 10 * effort, points}, {Win, 16 * effort, points}, {Bet, 30 * effort, points}});
  // `maxRewardPoints` has to be the sum of what the missions earn, since CountSpin takes the
  // machine as done once `userPoints` reaches it. A fourth mission would need the factor 4.
  return Json::Object{{"stageType", "slotGame"},
                      {"gameId", Machines[round][number]},
                      {"tasksList", missions},
                      {"userPoints", 0},
                      {"maxRewardPoints", 3 * points}};
}

Json RewardStage(Player& player, int round, int number) {
  // Just the second chest keeps these coins, and adds cookies to them; for the numbers 0, 2 and 3
  // the list is replaced below.
  Json::List prizes{CoinsPrize(gifts::QuestChests[1] * (1 + round) * BetOf(player["quest"], player))};
  if (number == 0) prizes = {BagPrize(player, gifts::QuestChests[0] * (1 + round)), ItemsPrize(QuestPointsGift, 20)};
  if (number == 1) prizes.push_back(ItemsPrize(CookiesGift, 3));
  if (number == 2) prizes = {ItemsPrize(QuestPointsGift, 40 + 20 * round)};
  if (number == 3)
    prizes = {BagPrize(player, gifts::QuestChests[2] * (1 + round)), ItemsPrize(QuestPointsGift, 60),
              MultiXPPrize(2, 1)};
  // A chest has no `gameId`. By that, Lobby, ReachedChest and CollectReward tell it from a
  // machine.
  return Json::Object{{"stageType", "reward"}, {"isCollected", false}, {"availablePrizesData", prizes}};
}

// The sums of the path and of the market go by one bet, until the next round.
void BeginRound(Player& player, int round) {
  // Has to come before the stages, whose sums are reckoned from the bet of the quest while they
  // are built.
  At(player["quest"], "bet") = UsualBet(LevelOf(player));
  // Even indexes are machines and odd ones chests, and i / 2 counts within the kind: stage 5 is
  // chest number 2. Stage 0 alone starts unlocked.
  const Json::List stages = ListOf(0, StagesPerRound, [&](int i) {
    return With(i % 2 ? RewardStage(player, round, i / 2) : MachineStage(player, round, i / 2),
                {{"stageIndex", i}, {"isLocked", i > 0}});
  });
  At(player["quest"], "round") = round;
  At(player["quest"], "stages") = stages;
}

// Replaces the whole quest, so the counts of trades start afresh and only points live on: 30 left
// over and 150 in `pointsForNext` make 180. A new round, in contrast, leaves points and trades as
// they are.
void BeginEvent(Player& player) {
  Add(player["questsBegun"], 1);
  player["quest"] = Json::Object{{"ends", Now() + Length},
                                 {"points", player["quest"]["points"].Int() + player["quest"]["pointsForNext"].Int()}};
  BeginRound(player, 0);
}

// Refers to the list in the player's own record, so what a caller changes there stays. Lobby takes
// a copy instead.
auto& Stages(Player& player) {
  return At(player["quest"], "stages").MakeList();
}

// Stages are finished strictly in their order, so this count is also the index of the first that
// is not done. CurrentStage, ReachedChest and Lobby rely on it.
int StagesDone(Player& player) {
  return std::ranges::count_if(
      Stages(player), [](const Json& stage) { return stage["completedAll"].Bool() || stage["isCollected"].Bool(); });
}

// False from the very moment `ends` on. The market doesn't ask this, as it outlasts the path by
// MarketStaysFor.
bool IsRunning(Player& player) {
  return player.Has("quest") && Now() < player["quest"]["ends"].Int();
}

// Rounds count from 0, so round 2 is the last of the 3.
bool HasNextRound(Player& player) {
  return player["quest"]["round"].Int() + 1 < Rounds;
}

// Doesn't look at the time; AdvanceRound asks IsRunning besides.
bool MayAdvance(Player& player) {
  return HasNextRound(player) && StagesDone(player) >= StagesToAdvance;
}

// The first that is not done; none when the round or the quest is over.
Json* CurrentStage(Player& player) {
  // With all 8 done the count would point behind the list, hence the second test. The pointer
  // leads into the player's record and holds until BeginRound replaces the stages.
  if (!IsRunning(player) || StagesDone(player) == StagesPerRound) return nullptr;
  return &Stages(player)[StagesDone(player)];
}

// ---- The market

Json::List TradeOffers(Player& player) {
  // The offers are built anew for each question, with ids counted up from 1 by the lambda itself.
  // A `limit` of 0 means no limit; an offer with limit 2 is locked from its second trade on.
  auto offer = [&, id = 0](int price, int limit, int fromRound, const Json::List& prizes) mutable {
    std::int64_t times = player["quest"]["trades"][std::to_string(++id)].Int();
    return Json::Object{{"id", id},
                        {"pointsReward", price},
                        {"limit", limit},
                        {"purchasedTimes", times},
                        {"isLocked", limit > 0 && times >= limit},
                        {"unlockFromRoundIndex", fromRound},
                        {"availablePrizes", prizes}};
  };
  // A braced list is evaluated from left to right, which makes the ids 1 to 7. Trades are counted
  // under these ids, so an offer put in between would inherit the count of another; a new one
  // belongs at the end.
  return {offer(60, 0, 0, {BagPrize(player, 10)}),
          offer(100, 3, 0, {BoostOr(player, BagPrize(player, 20))}),
          offer(150, 2, 0, {VoucherPrize(VoucherKind::Store, 25)}),
          offer(300, 2, 0, {BagPrize(player, 40), MultiXPPrize(2, 2), VoucherPrize(VoucherKind::Sale, 25)}),
          offer(500, 0, 0, {BagPrize(player, 110)}),
          offer(900, 2, 1, {BagPrize(player, 240)}),
          offer(1800, 1, 2, {BagPrize(player, 500), MultiXPPrize(3, 4), VoucherPrize(VoucherKind::Store, 100)})};
}

// ---- The answers

Json Lobby(Player& player) {
  if (!player.Has("quest")) return Refusal("there is no quest");
  // A copy, so that `isPossibleToUnlock` goes into the answer and not into the player's record.
  Json::List stages = Stages(player), machines;
  for (Json& stage : stages) {
    if (stage["gameId"].IsNull()) continue;
    // Holds for a machine behind an opened chest: with stages 0 and 1 done the count is 2, and
    // stage 2 is the one to unlock. Chests need no such step, as CountSpin unlocks them.
    At(stage, "isPossibleToUnlock") = stage["isLocked"].Bool() && stage["stageIndex"].Int() == StagesDone(player);
    std::string id = stage["gameId"].Text();
    machines.push_back(Json::Object{{"id", id},
                                    {"name", slots::Machine::Find(std::stoi(id))->about.title},
                                    {"enable", true},
                                    {"sceneBundle", Json::Object{{"sceneName", "slotGame_" + id}}}});
  }
  return Json::Object{{"questCounter", player["questsBegun"].Int()},
                      {"pointsReward", player["quest"]["points"]},
                      {"roundIndex", player["quest"]["round"]},
                      {"amountOfRounds", Rounds},
                      {"hasNextRound", HasNextRound(player)},
                      {"isPossibleToAdvanceNextRound", MayAdvance(player)},
                      {"stagesData", stages},
                      {"slotsData", Json::Object{{"slots", machines}}},
                      {"storeItems", ListOf(ForSale, [](auto& offer) { return offer.id; })},
                      {"store", TradeOffers(player)}};
}

Json Missions(const Json& question, Player& player) {
  // Machines of this round that are done are still found here, as they stay unlocked.
  for (const Json& stage : Stages(player))
    if (stage["gameId"].Int() == question["gameId"].Int() && !stage["isLocked"].Bool())
      return Json::Object{{"currentStageData", stage}};
  return Refusal("this machine is not open in the quest");
}

Json Unlock(const Json& question, Player& player) {
  Json* stage = CurrentStage(player);
  // No current stage means that the round is finished or the quest is over. Otherwise only the
  // next machine on the path may be unlocked, whatever the game asks for.
  if (!stage || (*stage)["gameId"].Int() != question["gameId"].Int()) return Refusal("this stage is not next");
  At(*stage, "isLocked") = false;
  return Lobby(player);
}

// Marks the chest before its prizes go out, and sends them from a copy of the list. The next stage
// is current from then on.
void Open(Casino& casino, Json& chest) {
  At(chest, "isCollected") = true;
  SendPrizes(casino, Json(chest["availablePrizesData"]).Elements(), "questChallengesStage");
}

// Reached, but not opened: it is the player's when its round or the quest is over. Null: there is none.
Json* ReachedChest(Player& player) {
  // Unlike CurrentStage this doesn't ask for the time, because SendChest needs the chest of a
  // quest that has ended.
  if (StagesDone(player) >= std::ssize(Stages(player))) return nullptr;
  Json& stage = Stages(player)[StagesDone(player)];
  return stage["gameId"].IsNull() && !stage["isLocked"].Bool() ? &stage : nullptr;
}

// Here the prizes go as letters. Once the chest is marked, the first stage not done is a machine
// or none at all, so a second call sends nothing.
void SendChest(Casino& casino, Player& player) {
  Json* chest = ReachedChest(player);
  if (!chest) return;
  At(*chest, "isCollected") = true;
  SendLetters(casino, Json((*chest)["availablePrizesData"]).Elements(), "The quest is over",
              "You had reached this chest in time, so here is what it holds.");
}

Json AdvanceRound(Casino& casino, Player& player) {
  if (!IsRunning(player) || !MayAdvance(player)) return Refusal("this round is not done");
  // BeginRound throws the old stages away, so a chest that waits has to be opened before. With 7
  // stages done that is the last one; with 6 a machine is next, and there is none.
  if (Json* chest = ReachedChest(player)) Open(casino, *chest);
  BeginRound(player, static_cast<int>(player["quest"]["round"].Int()) + 1);
  return Lobby(player);
}

// The index has to match the current stage, so a question that comes twice gets a refusal the
// second time and doesn't open a later chest.
Json CollectReward(Casino& casino, const Json& question, Player& player) {
  Json* stage = CurrentStage(player);
  if (!stage || !(*stage)["gameId"].IsNull() || (*stage)["stageIndex"].Int() != question["stageIndex"].Int())
    return Refusal("there is nothing to collect at this stage");
  Open(casino, *stage);
  return Json::Object{{"read", true}};
}

Json Trade(Casino& casino, const Json& question, Player& player) {
  if (!player.Has("quest") || Now() > player["quest"]["ends"].Int() + MarketStaysFor)
    return Refusal("the market is closed");
  // The question gives just an id. Price, limit and prizes come from the offers built here, and
  // the loop keeps this list while points and counts change below.
  for (const Json& offer : TradeOffers(player)) {
    if (offer["id"].Int() != question["id"].Int()) continue;
    Json& quest = player["quest"];
    if (offer["isLocked"].Bool() || quest["round"].Int() < offer["unlockFromRoundIndex"].Int()) break;
    if (quest["points"].Int() < offer["pointsReward"].Int()) return Refusal("too few points");
    Add(At(quest, "points"), -offer["pointsReward"].Int());
    // The path leads to the same member that TradeOffers reads as `trades` and then the id.
    Add(At(quest, "trades/" + offer["id"].Text()), 1);
    SendPrizes(casino, offer["availablePrizes"].Elements(), "questChallengesStore");
    return Lobby(player);
  }
  return Refusal("this is not on offer");
}

// ---- Spins and prizes

void CountSpin(Casino& casino, Spin& spin, Player& player) {
  // The same machine entered from elsewhere has another key or none, and its spins leave the
  // missions alone.
  Json* stage = spin.question["slotsFeatureKey"].Text() == "loungeRoom" ? CurrentStage(player) : nullptr;
  if (!stage || (*stage)["gameId"].Int() != spin.machine || (*stage)["isLocked"].Bool()) return;
  if (spin.totalBet < LeastBetForTasks(spin, player)) return;
  std::int64_t earned = 0;
  Json::List missions, news;
  for (Json& mission : At(*stage, "tasksList").MakeList()) {
    // Points are due for the spin that moves a mission and finds it complete. One that was
    // complete before and doesn't move earns nothing again.
    bool hasMoved = Advance(mission, spin), isDone = hasMoved && mission["isComplete"].Bool();
    if (isDone) earned += mission["pointsReward"].Int();
    // `completedNow` is set on the copy, so the game hears of it but the player's record doesn't
    // keep it.
    missions.push_back(mission);
    At(missions.back(), "completedNow") = isDone;
    if (hasMoved) news.push_back(missions.back());
  }
  // The stage counts its points to know when it is done, the quest to have them spent in the
  // market. Trades lower only the latter.
  Add(At(*stage, "userPoints"), earned);
  Add(At(player["quest"], "points"), earned);
  if ((*stage)["userPoints"].Int() < (*stage)["maxRewardPoints"].Int()) {
    // A mission that is finished is told until it is heard; mere progress is pushed once, as later
    // news replaces it.
    constexpr const char* News = "update_quest_task_progress";
    for (const Json& mission : news)
      mission["completedNow"].Bool() ? casino.PushUntilHeard(News, mission) : casino.Push(News, mission);
    return;
  }
  // Has to be marked before CurrentStage is asked again below, which then gives the next stage.
  // Behind a machine that is a chest, since machines have even indexes and the last stage is 7.
  At(*stage, "completedAll") = true;
  Json whole = *stage;
  At(whole, "tasksList") = missions;
  casino.PushUntilHeard("update_quest_challenges_data", Json::Object{{"currentStageData", whole}});
  At(*CurrentStage(player), "isLocked") = false;  // the chest behind it
}

// Points from chests and from the store come through here as gifts, while CountSpin adds those of
// missions directly. The message takes the new balance along.
void BookPoints(Json& message, Player& player) {
  if (!player.Has("quest")) return;
  Add(At(player["quest"], "points"), message["amountOfItems"].Int());
  At(message, "pointsReward") = player["quest"]["points"];
}

void OfferQuest(Casino& casino, Json& answer, Player& player) {
  if (!casino.IsOpen("quests")) return;
  // Between the end and the closing of the market the old quest stays, so that its points can be
  // spent. The next one thus begins 7 days and 20 hours after this one at the earliest, and only
  // at a login.
  if (!player.Has("quest") || Now() > player["quest"]["ends"].Int() + MarketStaysFor) BeginEvent(player);
  std::int64_t ends = player["quest"]["ends"].Int();
  At(answer, "user/enableBySwitch/questChallenges") = true;
  At(answer, "user/enableBySwitch/questChallengesQualification") = true;
  At(answer, "user/enableBySwitch/questsChallengesBetsWeight") = true;
  At(answer, "user/questChallenges") = Json::Object{
      {"available", true}, {"endDate", DateText(ends)}, {"endDateCollectFromStore", DateText(ends + MarketStaysFor)}};
}

}  // namespace

// The map opens by itself for who has never seen it, so a quiet casino has it only with the switch "quests".
void AnswerQuests(Casino& casino) {
  casino.OnDesign(
      "managerDesignUnity/QuestChallengesDesign",
      Json::Object{{"currencyName", "Compasses"}, {"confettiStartColor", "#FFD84A"}, {"confettiEndColor", "#3FE0D0"}});
  casino.AtTheEnd("quest", SendChest);
  casino.OnLogin(OfferQuest);
  NameLeastBet(casino, "questChallengesQualifiedBet", "quest");
  casino.OnWin(CountSpin);
  OnPrize(casino, QuestPointsGift, BookPoints);
  casino.On("quest_challenges/get_lobby", Lobby);
  casino.On("quest_challenges/get_challenges_by_game", Missions);
  casino.On("quest_challenges/unlock_stage", Unlock);
  casino.On("quest_challenges/advance_round", AdvanceRound);
  casino.On("quest_challenges/collect_stage_reward", CollectReward);
  casino.On("quest_challenges/purchase", Trade);
  for (auto offer : ForSale)
    SellStoreItem(casino, {.id = offer.id,
                           .name = "questPoints",
                           .cents = offer.cents,
                           .prizes = {ItemsPrize(QuestPointsGift, offer.points)},
                           .hasCoins = true});
}

}  // namespace desk
