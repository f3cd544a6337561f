// The team's ticket, in player["teamTicket"]: nine tasks, which the player's spins and the mates' time work off.

#include "desk/game/Purchases.h"
#include "desk/game/Tasks.h"
#include "desk/game/teams/Team.h"

namespace desk::teams {
namespace {

constexpr int Lines = 3, TasksInALine = 3;
constexpr std::int64_t TicketTime = 2 * Day, MatesTaskTime = 25 * Minute;

Json::List& Tasks(Player& player) {
  return At(player["teamTicket"], "tasksList").MakeList();
}

// Null without a team or when no task fits; otherwise the first that fits, easy ones before hard.
// The pointer leads into the stored ticket and must not be kept across anything that may bring a
// new one.
Json* FindTask(Player& player, const std::function<bool(const Json&)>& isWanted) {
  if (!IsInTeam(player)) return nullptr;
  auto found = std::ranges::find_if(Tasks(player), isWanted);
  return found == Tasks(player).end() ? nullptr : &*found;
}

// A task that is done keeps the guid of who started it, so it does not become free again.
bool IsFree(const Json& task) {
  return task["startedTaskUserId"].Int() == 0;
}

// With false, this is the task the player is working on, one at most. With true, it is one that is
// done and not collected, of which several may be waiting.
Json* OwnTask(Player& player, bool isComplete) {
  return FindTask(player, [=, own = player["guid"]](const Json& task) {
    return task["startedTaskUserId"] == own && task["isComplete"].Bool() == isComplete && !task["isCollected"].Bool();
  });
}

std::int64_t LinePoints(const Json& ticket, std::int64_t difficulty) {
  return 50 * difficulty * (ticket["isPremium"].Bool() ? 2 : 1);
}

// Difficulties 1, 2 and 3 ask for 10, 40 and 90 spins, or for that many usual bets to win or to
// stake. The last task of ticket 2 has the id 232, brings 70 points and may take 90 minutes.
Json NewTask(Player& player, int ticket, int difficulty, int column) {
  constexpr MissionKind Kinds[] = {MissionKind::Spin, MissionKind::Win, MissionKind::Bet};
  std::int64_t spins = 10 * difficulty * difficulty;
  return desk::NewTask(player, Kinds[column], column == 0 ? spins : spins * UsualBet(LevelOf(player)),
                       {{"uniqueTaskId", ticket * 100 + difficulty * 10 + column},
                        {"difficulty", difficulty},
                        {"pointsReward", 20 * difficulty + 5 * column},
                        {"taskDurationMinutes", 30 * difficulty}});
}

void Begin(Json& task, const Json& guid, std::int64_t time) {
  At(task, "startedTaskUserId") = guid;
  At(task, "ends") = time + task["taskDurationMinutes"].Int() * Minute;
  At(task, "startDate") = DateText(time);
  At(task, "endDate") = DateText(task["ends"].Int());
}

void GiveUp(Json& task) {
  At(task, "startedTaskUserId") = 0;
  At(task, "numLeft") = task["num"];
}

void Complete(Json& task) {
  At(task, "numLeft") = 0;
  At(task, "isComplete") = true;
  At(task, "completedTaskUserId") = task["startedTaskUserId"];
}

void PayTask(const Json& task, Player& player) {
  AddPoints(player, task["completedTaskUserId"].Int(), task["pointsReward"].Int());
}

// Paid to the team's total and to no member. The task must be marked as collected before, so that
// the last one of its line finds none open. The hard line brings 150, or 300 on a premium ticket.
void PayLineIfDone(std::int64_t difficulty, Player& player) {
  auto isOpenInLine = [=](const Json& task) {
    return task["difficulty"].Int() == difficulty && !task["isCollected"].Bool();
  };
  if (!FindTask(player, isOpenInLine)) AddPoints(player, 0, LinePoints(player["teamTicket"], difficulty));
}

void Collect(Json& task, Player& player) {
  At(task, "isCollected") = true;
  PayTask(task, player);
  PayLineIfDone(task["difficulty"].Int(), player);
}

// True for a ticket without tasks as well. That is how LetTimePass comes to make the first one
// after Enter has forgotten the old.
bool IsFinished(Player& player) {
  return !FindTask(player, [](auto& task) { return !task["isCollected"].Bool(); });
}

void NewTicket(Player& player, std::int64_t begins) {
  int number = static_cast<int>(player["teamTicket"]["createdCounter"].Int()) + 1;
  // The mates' clock starts 50 minutes early, which gives them two rounds at once: the first
  // starts the last task, the second completes it and starts the one before. The player finds a
  // ticket already under way.
  player["teamTicket"] = Json::Object{
      {"createdCounter", number}, {"ends", begins + TicketTime}, {"matesMoved", begins - 2 * MatesTaskTime}};
  for (int difficulty = 1; difficulty <= Lines; ++difficulty)
    for (int column = 0; column < TasksInALine; ++column)
      Append(At(player["teamTicket"], "tasksList"), NewTask(player, number, difficulty, column));
}

// One mate at a time works on a task, from the hard end. They leave the last free one to the player. The third of
// each ticket is given up. Between two seasons they rest.
void LetMatesWork(Player& player, std::int64_t until) {
  Json::List mates;
  for (auto& member : player["team"]["members"].Elements())
    if (member["guid"] != player["guid"]) mates.push_back(member["guid"]);
  // Time between two seasons is not made up for: work stops at the end of one and resumes at most
  // two rounds before the start of the next.
  const std::int64_t seasonEnds = Season(player)["ends"].Int(), seasonBegan = seasonEnds - SeasonTime;
  until = std::min(until, seasonEnds);
  std::int64_t time = std::max(player["teamTicket"]["matesMoved"].Int(), seasonBegan - 2 * MatesTaskTime);
  // Only whole rounds count. Two hours hold four of them, and the 20 minutes left over are kept
  // for the next call through "matesMoved".
  for (; !mates.empty() && time + MatesTaskTime <= until; time += MatesTaskTime) {
    if (Json* task = FindTask(player, [&](auto& each) {
          return !IsFree(each) && each["startedTaskUserId"] != player["guid"] && !each["isComplete"].Bool();
        })) {
      Add(At(player["teamTicket"], "matesTasks"), 1);
      // The round that gives a task up starts no other; the next one does.
      if (player["teamTicket"]["matesTasks"].Int() == 3) {
        GiveUp(*task);
        continue;
      }
      Complete(*task);
      Collect(*task, player);
    }
    auto free = std::ranges::count_if(Tasks(player), IsFree);
    if (free < 2) continue;
    Json& next = *std::find_if(Tasks(player).rbegin(), Tasks(player).rend(), IsFree);
    // The number of free tasks picks the mate, so that they take turns: with 8 free and 5 mates it
    // is the fourth. The start lies at the end of this round, which may be long past.
    Begin(next, mates[free % mates.size()], time + MatesTaskTime);
    At(next, "numLeft") = next["num"].Int() / 2;
  }
  // Without mates the clock still runs on, so one who comes later does not work off the hours
  // before.
  At(player["teamTicket"], "matesMoved") = mates.empty() ? until : time;
}

// The mates go on while the player is away, ticket after ticket. Who comes back finds a new one, with tasks to do.
void LetTimePass(Player& player) {
  // Freed first, because a task the player is working on would hold back the ticket's end below.
  if (Json* task = OwnTask(player, false); task && (*task)["ends"].Int() <= Now()) GiveUp(*task);
  if (Json* task = FindTask(player, [&](auto& each) {
        return !IsFree(each) && !each["isComplete"].Bool() && !FindMember(player, each["startedTaskUserId"].Int());
      }))
    GiveUp(*task);  // of a mate who has left
  if (IsFinished(player)) NewTicket(player, Now());
  // A ticket's end waits for what the player is doing, or has done and not collected.
  auto ends = [&] { return player["teamTicket"]["ends"].Int(); };
  while (ends() <= Now() && !OwnTask(player, true) && !OwnTask(player, false)) {
    LetMatesWork(player, ends());
    // The next ticket begins where the last one ended if it would be over by now, too; otherwise
    // it begins now. After an end five days ago, one runs until three days ago, one until
    // yesterday, and the third starts now with its full two days.
    NewTicket(player, ends() + TicketTime <= Now() ? ends() : Now());
  }
  LetMatesWork(player, Now());
}

void CountSpin(Casino& casino, const Spin& spin, Player& player) {
  Json* task = OwnTask(player, false);
  if (!task) return;
  // The ticket has not been moved on here, so a task past its time may still be running. This is
  // asked before the bet is, so even a spin too small to count reports it.
  if ((*task)["ends"].Int() <= Now()) {
    GiveUp(*task);
    return casino.Push("expire_team_task", *task);
  }
  if (spin.totalBet < LeastBetForTasks(spin, player)) return;
  if (!Advance(*task, spin)) return;
  if (!(*task)["isComplete"].Bool()) return casino.Push("update_team_task_progress", *task);
  Complete(*task);
  Json news = DescribeTicket(casino, Json(player["teamTicket"]));
  At(news, "completedTask") = (*OwnTask(player, true))["uniqueTaskId"];
  casino.Push("update_team_challenges_data", news);
}

Json CollectOwnTask(Casino& casino, Player& player) {
  Json* task = OwnTask(player, true);
  if (!task) return TeamAnswer(casino, "isSuccess", false);
  Collect(*task, player);
  // Described before TeamAnswer, which puts a new ticket in the place of a finished one.
  Json finished = IsFinished(player) ? DescribeTicket(casino, Json(player["teamTicket"])) : Json();
  auto answer = TeamAnswer(casino, "isSuccess");
  answer["deleteAllTeamChallengesForUI"] = finished;
  return answer;
}

// It doubles the whole ticket, however much of it the mates have done meanwhile: what was paid is paid once more.
void Upgrade(Player& player) {
  // Lines that are done are paid while "isPremium" is still off, so at the plain price: a hard one
  // that brought 150 brings 150 more.
  for (int difficulty = 1; difficulty <= Lines; ++difficulty) PayLineIfDone(difficulty, player);
  for (Json& task : Tasks(player)) {
    // The old reward has to be paid before it is doubled. A collected task of 70 comes to 140 that
    // way, and an open one pays 140 later.
    if (task["isCollected"].Bool()) PayTask(task, player);
    Add(At(task, "pointsReward"), task["pointsReward"].Int());
  }
  At(player["teamTicket"], "isPremium") = true;
}

// A payment may be approved late. Who has parted with their team meanwhile, or whose season is over, finds it on the
// first ticket that can be played again.
void SellUpgrade(Casino& casino, Player& player) {
  player["hasTicketUpgrade"] = true;
  if (IsInTeam(player)) MoveTicketOn(casino);
}

}  // namespace

void MoveTicketOn(Casino& casino) {
  Player& player = casino.GetPlayer();
  LetTimePass(player);
  if (Season(player)["ends"].Int() <= Now()) return;
  // The upgrade is taken only if the ticket is not premium yet, so a second one stays for the next
  // ticket. It comes after time has passed, or it could go to a ticket that is about to be
  // replaced.
  if (!player["teamTicket"]["isPremium"].Bool() && std::exchange(player["hasTicketUpgrade"], false).Bool())
    Upgrade(player);
}

// Each pass marks one task as collected, which ends the loop. With none waiting, a ticket past its
// end is no longer held back, and LetTimePass may bring the next.
void CollectDoneTasks(Player& player) {
  while (Json* task = OwnTask(player, true)) Collect(*task, player);
  if (IsInTeam(player)) LetTimePass(player);
}

// Points may still open a prize of the pass, and an upgrade that was paid for goes on to the next team.
void LeaveTicket(Player& player) {
  CollectDoneTasks(player);
  const Json ticket = player["teamTicket"];
  // The upgrade is given back only if the ticket had both time and tasks left; otherwise it has
  // been used up.
  bool isOpen = TimeTo(ticket["ends"]) > 0 && !IsFinished(player);
  if (isOpen && ticket["isPremium"].Bool()) player["hasTicketUpgrade"] = true;
}

void PushWhatMatesDid(Casino& casino) {
  Player& player = casino.GetPlayer();
  if (!IsInTeam(player) || !player.Has("teamTicket")) return;
  const Json before = player["teamTicket"];
  MoveTicketOn(casino);
  const Json now = player["teamTicket"];
  if (now["createdCounter"] != before["createdCounter"])
    return casino.Push("changed_team_challenges",
                       Json::Object{{"allTeamChallengesForUI", DescribeTicket(casino, now)},
                                    {"deleteAllTeamChallengesForUI", DescribeTicket(casino, before)}});
  // Tasks keep their places within a ticket, so before and after can be compared one by one. A
  // changed task that is free was given up, a collected one was completed by a mate, and the rest
  // have been started.
  for (size_t i = 0; i < now["tasksList"].Size(); ++i) {
    const Json& task = now["tasksList"][i];
    if (task == before["tasksList"][i]) continue;
    casino.Push(IsFree(task)                 ? "end_team_task"
                : task["isCollected"].Bool() ? "collect_team_task"
                                             : "start_team_task",
                task);
  }
}

Json DescribeTicket(Casino& casino, const Json& ticket) {
  return Json::Object{{"endDate", DateText(ticket["ends"].Int())},
                      {"seasonEndDate", DateText(Season(casino.GetPlayer())["ends"].Int())},
                      {"createdCounter", ticket["createdCounter"]},
                      {"isPremium", ticket["isPremium"].Bool()},
                      {"isTeamChallenges", true},
                      {"tasksList", ticket["tasksList"]},
                      {"tasksListEasyPointsReward", LinePoints(ticket, 1)},
                      {"tasksListMediumPointsReward", LinePoints(ticket, 2)},
                      {"tasksListHardPointsReward", LinePoints(ticket, 3)},
                      {"premiumStoreItem", StoreObject(casino, TicketUpgradeItem)}};
}

void AnswerTicket(Casino& casino) {
  NameLeastBet(casino, "teamChallengesQualifiedBet", "team");
  casino.OnWin(CountSpin);
  casino.On("teams/start_task", [&casino](const Json& question, Player& player) {
    Json* task = FindTask(player, [id = question["uniqueTaskId"]](auto& each) { return each["uniqueTaskId"] == id; });
    // A running task of the player's stands in the way of another; one that is done and waits to
    // be collected does not.
    bool starts = task && IsFree(*task) && !OwnTask(player, false);
    if (starts) Begin(*task, player["guid"], Now());
    return TeamAnswer(casino, "isSuccess", starts);
  });
  casino.On("teams/end_task", [&casino](const Json& question, Player& player) {
    Json* task = OwnTask(player, false);
    bool ends = task && (*task)["uniqueTaskId"] == question["uniqueTaskId"];
    if (ends) GiveUp(*task);
    return TeamAnswer(casino, "isSuccess", ends);
  });
  casino.On("teams/get_active_task", [](Player& player) {
    Json answer = Json::Object{};
    if (Json* task = OwnTask(player, false)) Append(At(answer, "personalTeamChallenges/tasksList"), *task);
    return answer;
  });
  casino.On("teams/collect_completed_active_task", CollectOwnTask);
  SellStoreItem(casino, {.id = TicketUpgradeItem,
                         .name = "grand team ticket",
                         .cents = 299,
                         .prizes = {Json::Object{{"giftType", TicketUpgradeGift}}},
                         .deliver = [&casino](Purchase&, Player& player) { SellUpgrade(casino, player); }});
}

}  // namespace desk::teams
