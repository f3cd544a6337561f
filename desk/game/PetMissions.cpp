// The missions of a new pet's owner. They begin when they are first asked for, and only the first open one counts.
#include "desk/game/Pets.h"
#include "desk/game/Tasks.h"

namespace desk {
namespace {

constexpr const char* Key = "petMissions";

// The order of the ids is the order of the missions. The coins grow with the place in the list: 5
// usual bets for the first, 15 for the third and 20 for the fourth, while the second gives juice.
// The bet is that of the level at the beginning.
void Begin(Player& player) {
  Json::List tasks;
  for (int id : {int(PetTrick), int(PetPerk), int(PetLevelUp), int(MissionKind::Spin)}) {
    auto number = static_cast<std::int64_t>(tasks.size());
    // Who has used up their juice gets what the next mission takes.
    Json prize = id == PetPerk ? ItemsPrize(JuiceGift, 5) : CoinsPrize(UsualBet(LevelOf(player)) * (5 + 5 * number));
    tasks.push_back(NewTask(player, static_cast<MissionKind>(id), id == int(MissionKind::Spin) ? 5 : 1,
                            {{"uniqueId", number}, {"availablePrizesData", Json::List{prize}}}));
  }
  player[Key] = Json::Object{{"ends", Now() + 2 * Day}, {"tasks", tasks}, {"isTipDue", true}};
}

// Collected ones leave the list. When their time is over, so do all but one that is complete: that can still be
// collected.
Json* Current(Player& player) {
  if (!player.Has(Key)) return nullptr;
  auto& tasks = At(player[Key], "tasks").MakeList();
  if (player[Key]["ends"].Int() < Now())
    std::erase_if(tasks, [](const Json& each) { return !each["isComplete"].Bool(); });
  // Points into the player's own list, so a caller can change the mission in place, but must not
  // use the pointer once the list has changed.
  return tasks.empty() ? nullptr : &tasks.front();
}

std::string EndDate(Player& player) {
  Json* current = Current(player);
  std::int64_t ends = player.Has(Key) ? player[Key]["ends"].Int() : 0;
  // A complete mission can be collected for at least another day from now, even if the time ran
  // out an hour ago. An end further off than that stays.
  return DateText(current && (*current)["isComplete"].Bool() ? std::max(ends, Now() + Day) : ends);
}

Json Missions(Player& player) {
  // Must come before the state is copied: it calls Current, which removes what has expired.
  std::string endDate = EndDate(player);
  Json state = player[Key];
  bool isOver = state["tasks"].Size() == 0;
  return Json::Object{{"isPetChallenges", true},
                      {"endDate", endDate},
                      {"tasksList", state["tasks"]},
                      {"completedAll", isOver},
                      {"collectedAll", isOver}};
}

// Takes the task by value, as Missions may remove elements from the list it came from. An
// unfinished one is sent alone, a complete one as its id within the whole state.
void TellProgress(Casino& casino, Json task) {
  if (!task["isComplete"].Bool()) return casino.Push("update_pet_task_progress", task);
  Json missions = Missions(casino.GetPlayer());
  At(missions, "completedTaskActivityLogID") = task["activityLogID"];
  casino.Push("update_pet_challenges_data", missions);
}

Json Complete(Casino& casino, const Json& question, Player& player) {
  Json* current = Current(player);
  // Comparing the id with the first mission also refuses a repeated request, since by then another
  // mission, or none, is first.
  if (!current || (*current)["activityLogID"] != question["activityLogID"] || !(*current)["isComplete"].Bool())
    return Refusal("task is not complete");
  // Copied before the erasure, which leaves the pointer invalid. The missions in the answer are
  // read afterwards and so begin with the next one.
  Json task = *current;
  auto& tasks = At(player[Key], "tasks").MakeList();
  tasks.erase(tasks.begin());
  Json prize = GrantPrize(casino, task["availablePrizesData"].Elements().front(), "petChallenges");
  return Json::Object{{"petChallenges", Missions(player)}, {"task", task}, {"readMessagesResult", Json::List{prize}}};
}

void AddToLogin(Json& answer, Player& player) {
  bool isActive = Current(player);
  Json state = player.Has(Key) ? player[Key] : Json();
  At(answer, "user/enableBySwitch/petChallenges") = true;
  // The tip shows when missions have begun and none is left, until the player's game reports it as
  // seen.
  At(answer, "user/petChallengesData") =
      Json::Object{{"isActive", isActive},
                   {"endDate", EndDate(player)},
                   {"isShowFTUEEventOnLogin", !isActive && state["isTipDue"].Bool()}};
}

}  // namespace

bool IsPetMissionUp(Player& player, PetDeed deed) {
  Json* task = Current(player);
  // A deed counts only while its own mission is first and open; done earlier, it is not
  // remembered.
  return task && (*task)["id"].Int() == deed && !(*task)["isComplete"].Bool();
}

void AnswerPetMissions(Casino& casino) {
  // Read once, at registration: without it no handler is added at all.
  if (!casino.MayInterrupt("pets")) return;
  casino.OnLogin(AddToLogin);
  casino.OnSpin([&casino](Spin& spin, Player& player) {
    if (Json* task = Current(player); task && Advance(*task, spin)) TellProgress(casino, *task);
  });
  casino.OnNews("pet deed", [&casino](const Json& deed, Player& player) {
    if (!IsPetMissionUp(player, static_cast<PetDeed>(deed["id"].Int()))) return;
    // The check above has made sure that there is a current mission. One deed completes it, as
    // these missions begin with a target of 1.
    Json& task = *Current(player);
    At(task, "numLeft") = 0;
    At(task, "isComplete") = true;
    TellProgress(casino, task);
  });
  casino.On("pet_challenges/get_pet_challenges", [](Player& player) {
    // An emptied list still counts as begun, so the missions don't start over.
    if (!player.Has(Key)) Begin(player);
    return Missions(player);
  });
  casino.On("pet_challenges/complete_pet_task", Complete);
  casino.On("pet_challenges/update_is_show_ftue_event", [](Player& player) { At(player[Key], "isTipDue") = false; });
}

}  // namespace desk
