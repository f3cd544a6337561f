// The lounge, open for six days at a time: spins find the items of five rooms, twice over; its own machines count for
// twelve extra challenges, which are played twice, too; and free coins come every three hours.
#include "desk/game/Gifts.h"
#include "desk/game/Lobby.h"
#include "desk/game/Promises.h"
#include "desk/game/Rewards.h"
#include "desk/game/Tasks.h"
#include "desk/game/Turns.h"
#include "desk/game/slots/Catalogue.h"

namespace desk {
namespace {

constexpr int Rooms = 5, ItemsInRoom = 6, AllItems = Rooms * ItemsInRoom, OpenTasks = 3;
constexpr int UsualSpinsForItem = 20;
constexpr std::int64_t Length = 6 * Day - 4 * Hour, BonusEvery = 3 * Hour, AllPoints = 50'000;
const Json::List Machines{"1121", "1124", "1129", "1132", "1136"};

constexpr Plan Challenges[] = {
    {MissionKind::Spin, 15, 600},       {MissionKind::Win, 30, 900},   {MissionKind::Bet, 50, 1500},
    {MissionKind::BigWin, 1, 2000},     {MissionKind::Spin, 60, 2500}, {MissionKind::Win, 120, 3000},
    {MissionKind::FreeSpins, 20, 4000}, {MissionKind::Bet, 200, 5000}, {MissionKind::BigWin, 4, 6000},
    {MissionKind::Spin, 200, 7000},     {MissionKind::Win, 400, 8500}, {MissionKind::FreeSpins, 60, 9000}};
// Who comes to so many points gets so many bets on top of the task's reward.
constexpr std::pair<int, int> Milestones[] = {{1001, gifts::LoungeBar[0]},  {7501, gifts::LoungeBar[1]},
                                              {13501, gifts::LoungeBar[2]}, {25751, gifts::LoungeBar[3]},
                                              {39001, gifts::LoungeBar[4]}, {AllPoints, gifts::LoungeBar[5]}};

std::int64_t Bets(Player& player, std::int64_t count) {
  return count * BetOf(player["lounge"], player);
}

bool IsOpen(Player& player) {
  return player["playsLounge"].Bool() && Now() < player["lounge"]["ends"].Int();
}

// ---- The rooms

std::int64_t RoomPrize(Player& player, int room) {
  const Json& bets = player["lounge"]["roomBets"];  // of one that began when they were worth more
  std::int64_t first = bets.IsNull() ? gifts::LoungeRoom : bets.Int();
  return Bets(player, first * (room + 1) * (player["lounge"]["isRoundTwo"].Bool() ? 2 : 1));
}

constexpr const char *RoomNews = "model_collections_items", *NewsList = "ModelCollectionsItemsClientData";

// The news are the items after so many.
Json Models(Player& player, const char* listName, std::int64_t before) {
  std::int64_t found = player["lounge"]["items"].Int();
  Json::List rooms = ListOf(0, Rooms, [&](int room) {
    std::int64_t first = room * ItemsInRoom, end = first + ItemsInRoom;
    Json::List items = ListOf(first, std::min(end, found), [&](std::int64_t item) {
      return Json::Object{{"ItemId", item - first + 1}, {"IsNew", item >= before}};
    });
    return Json::Object{{"Items", items},
                        {"maxItems", ItemsInRoom},
                        {"totalWin", RoomPrize(player, room)},
                        {"IsCurrent", first <= found && before < end},
                        {"isCompleted", found >= end},
                        {"isCompletedNow", found >= end && before < end}};
  });
  const char* id = player["lounge"]["isRoundTwo"].Bool() ? "default_b" : "default_a";
  return Json::Object{{"defaultModelId", id},
                      {"collectionModelWinType", "spin"},
                      {listName, Json::List{Json::Object{{"modelId", id}, {"collections", rooms}}}}};
}

void BeginRoundTwoIfDue(Json& lounge) {
  if (lounge["items"].Int() < AllItems || lounge["isRoundTwo"].Bool()) return;
  At(lounge, "isRoundTwo") = true;
  At(lounge, "items") = 0;
}

Json GetRooms(Player& player) {
  BeginRoundTwoIfDue(player["lounge"]);
  return Models(player, "modelCollectionsItems", player["lounge"]["items"].Int());
}

// Of the one that these news complete.
std::int64_t PrizeOfRoom(const Json& news) {
  Json rooms = news[NewsList][0]["collections"];
  const Json* room = Find(rooms, "isCompletedNow", true);
  return room ? (*room)["totalWin"].Int() : 0;
}

// Higher bets find them sooner, and who has waited finds several. A turn brings those of one room, so that a room which
// can be completed is the likelier to have one. Its prize is added to the shown balance by its pop-up.
void FindItem(Casino& casino, Spin& spin, Player& player) {
  std::int64_t needed = Bets(player, UsualSpinsForItem), weight = std::min(spin.totalBet, Bets(player, 4));
  Json& lounge = player["lounge"];
  BeginRoundTwoIfDue(lounge);
  std::int64_t before = lounge["items"].Int();
  Add(At(lounge, "staked"), weight);
  if (before == AllItems) return;
  if (lounge["staked"].Int() >= needed) {
    At(lounge, "staked") = 0;
    Add(At(lounge, "hidden"), 1);
  }
  std::int64_t hidden = lounge["hidden"].Int(), leftInRoom = ItemsInRoom - before % ItemsInRoom;
  if (hidden == 0 || !HasTurn(casino, hidden < leftInRoom ? UsualOdds : UsualOdds / 2)) return;
  std::int64_t found = std::min(hidden, leftInRoom);
  Add(At(lounge, "hidden"), -found);
  At(lounge, "items") = before + found;
  const Json news = Models(player, NewsList, before);
  if (found < leftInRoom) return casino.Push(RoomNews, news);
  Pay(player, PrizeOfRoom(news));
  casino.PushUntilHeard(RoomNews, news);
}

// What no turn has shown before the end is in its place all the same. Gives what the rooms that it completes have won.
std::int64_t PlaceHiddenItems(Player& player) {
  Json& lounge = player["lounge"];
  std::int64_t won = 0;
  for (std::int64_t left = lounge["hidden"].Int(); left > 0; --left) {
    BeginRoundTwoIfDue(lounge);
    std::int64_t items = lounge["items"].Int() + 1;
    if (items > AllItems) break;
    At(lounge, "items") = items;
    if (items % ItemsInRoom == 0) won += RoomPrize(player, static_cast<int>(items / ItemsInRoom) - 1);
  }
  At(lounge, "hidden") = 0;
  return won;
}

// ---- The extra challenges

Json NextTask(Player& player) {
  std::int64_t number = player["lounge"]["tasksGiven"].Int();
  Add(At(player["lounge"], "tasksGiven"), 1);
  const Plan& plan = Challenges[number];
  return With(NewTasks(player, Bets(player, 1), {plan}).front(),
              {{"UniqueTaskId", number + 1}, {"RewardPoints", plan.points}, {"Reward", Bets(player, 1 + number / 2)}});
}

bool IsDone(const Json& task) {
  return task["isComplete"].Bool();
}

// Three count at a time, also for who plays on without a look at them.
void OpenNextTasks(Player& player) {
  Json::List tasks = player["lounge"]["tasks"].Elements();
  auto open = std::ssize(tasks) - std::ranges::count_if(tasks, IsDone);
  for (; open < OpenTasks && player["lounge"]["tasksGiven"].Int() < std::ssize(Challenges); ++open)
    tasks.push_back(NextTask(player));
  At(player["lounge"], "tasks") = tasks;
}

void BeginChallenges(Player& player) {
  for (const char* count : {"tasksDone", "points", "tasksGiven"}) At(player["lounge"], count) = 0;
  OpenNextTasks(player);
}

// Its points fill the bar. Gives what the player has won by it.
std::int64_t CountTask(Json& task, Player& player) {
  std::int64_t before = player["lounge"]["points"].Int(), after = before + task["RewardPoints"].Int();
  for (auto [points, bets] : Milestones)
    if (before < points && points <= after) Add(At(task, "Reward"), Bets(player, bets));
  At(player["lounge"], "points") = after;
  Add(At(player["lounge"], "tasksDone"), 1);
  At(task, "completedNow") = true;
  return task["Reward"].Int();
}

// Nobody has come to look at what was completed.
void Settle(Casino& casino, Player& player) {
  std::int64_t won = PlaceHiddenItems(player);
  Json::List tasks = player["lounge"]["tasks"].Elements();
  for (Json& task : tasks)
    if (IsDone(task)) won += CountTask(task, player);
  std::erase_if(tasks, IsDone);
  At(player["lounge"], "tasks") = tasks;
  if (won > 0)
    SendLetters(casino, {CoinsPrize(won)}, "The lounge has closed",
                "This is what your last finds and challenges there have won.");
}

// A task is paid when the player comes to look. Only three have a row: those that are open beyond them take the places
// of those that are done, and in the end the first ones of the second round do.
Json GetChallenges(Player& player) {
  OpenNextTasks(player);
  Json::List tasks = player["lounge"]["tasks"].Elements(), shown, replacements, kept;
  for (Json& task : tasks) {
    if (IsDone(task))
      Pay(player, CountTask(task, player));
    else
      kept.push_back(task);
    (IsDone(task) || shown.size() < OpenTasks ? shown : replacements).push_back(task);
  }
  At(player["lounge"], "tasks") = kept;
  const Json lounge = player["lounge"];
  bool beginsAnew = kept.empty() && !lounge["repeats"].Bool();
  if (beginsAnew) {
    At(player["lounge"], "repeats") = true;
    BeginChallenges(player);
    (shown.empty() ? shown : replacements) = player["lounge"]["tasks"].Elements();  // an older file has none to replace
  }
  Json challenges = Json::Object{{"TasksList", shown},
                                 {"taskListReplaced", replacements},
                                 {"CompletedAll", kept.empty() && !beginsAnew},
                                 {"totalTasks", std::ssize(Challenges)},
                                 {"totalTasksCompleted", lounge["tasksDone"].Int()}};
  if (player["lounge"]["repeats"].Bool()) At(challenges, "repetitions") = 1;
  return Json::Object{{"total", AllPoints}, {"current", lounge["points"].Int()}, {"ExtraChallenges", challenges}};
}

void CountSpin(Casino& casino, Spin& spin, Player& player) {
  if (!IsOpen(player)) return;
  if (!spin.isFree) FindItem(casino, spin, player);
  if (!Holds(Machines, std::to_string(spin.machine))) return;  // by whatever door the player has come
  for (Json& task : At(player["lounge"], "tasks").MakeList()) Advance(task, spin);
  OpenNextTasks(player);
}

// ---- The room bonus

constexpr const char* Bonus = "lounge bonus";
constexpr int BetsOfBonus = gifts::LoungeBonus;

Json RoomBonus(Player& player) {
  return Json::Object{{"CollectAfterUnixTs", player["loungeBonusAt"].Int() / Second},
                      {"TotalWin", Promised(player, Bonus, BetsOfBonus)}};
}

Json CollectRoomBonus(Player& player) {
  if (!IsOpen(player) || Now() / Second < player["loungeBonusAt"].Int() / Second)
    return Refusal("the bonus is not ready");
  player["loungeBonusAt"] = Now() + BonusEvery;
  std::int64_t win = TakePromised(player, Bonus, BetsOfBonus), balance = Pay(player, win);
  return Json::Object{{"RoomBonus", RoomBonus(player)}, {"TotalWin", win}, {"TotalVoraCoins", balance}};
}

// ---- The event

void AddToLogin(Casino& casino, Json& answer, Player& player) {
  bool hasRooms = casino.IsOpen("lounge");
  player["playsLounge"] = hasRooms;
  if (!hasRooms && !player["playsInfinite"].Bool()) return;
  if (Now() >= player["lounge"]["ends"].Int()) {
    player["lounge"] = Json::Object{{"ends", Now() + Length}};
    BeginChallenges(player);
  }
  At(answer, "user/enableBySwitch/collectionModelsBetsWeight") = hasRooms;
  Json& lounge = At(answer, "user/roomLoungeData");
  At(lounge, "available") = true;
  At(lounge, "duration") = player["lounge"]["ends"].Int() / Second;
  At(lounge, "isCollectionModelsLive") = hasRooms;
  At(lounge, "roomBonus") = RoomBonus(player);
  At(lounge, "ClientData") = Json::Object{{"isPuzzlesCollectionMode", casino.IsOn("lounge puzzles")},
                                          {"lobbySlotIconURL", ServePicture(casino, "Lounge/icon")()}};
}

}  // namespace

// Items bring up pop-ups, so a quiet casino has the rooms only with the switch "lounge". With "lounge puzzles" they are
// puzzles.
void AnswerLounge(Casino& casino) {
  OfferLobbyButton(casino, "LOUNGE");
  // The game tells of what is found only if it has these, but doesn't ask for them.
  for (const char* package : {"LOUNGE_POPUPS_MANAGER", "LOUNGE_COLLECTION_ROOMS", "INFINITE_CHALLENGES"})
    SendUnasked(casino, package, "lounge");
  casino.OnDesign([&casino](Json& design) {
    At(design, "managerDesignUnity/enableLoungeWidget") = casino.MayInterrupt("lounge");
    At(design, "managerDesignUnity/loungeDesign/isCollectableItemClickable") = true;
  });
  casino.AtTheEnd("lounge", Settle, Minute);
  casino.OnLogin(AddToLogin);
  casino.OnDocument("game data", [](Json& data, Player& player) {
    if (IsOpen(player)) At(data, "collectionModelBetsByRange") = BetRanges(0, Bets(player, 4), 8);
  });
  casino.OnWin(CountSpin);
  TellAgainAsGift(casino, RoomNews, &PrizeOfRoom);
  casino.On("lounge/get_model_collections_items", GetRooms);
  casino.On("get_lounge_lobby_data", [](Casino& casino, Player& player) {
    return MachinesOf(casino, player, IsOpen(player) ? Machines : Json::List{});
  });
  casino.On("challenges/get_extra_challenges_data", GetChallenges);
  casino.On("challenges/collect_extra_challenges_room_bonus", CollectRoomBonus);
}

}  // namespace desk
