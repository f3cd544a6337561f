// A new player's first minutes: the greeting, five scripted spins, and a chain of three missions.
// Switch: "welcome" at a quiet casino, where a new player has all that behind them.
#include "desk/game/Tasks.h"
#include "desk/game/Turns.h"
#include "desk/game/slots/Dealer.h"

namespace desk {
namespace {

// With the ids of what the host says to them.
Json NewChain(Player& player) {
  using enum MissionKind;
  std::int64_t bet = UsualBet(1);
  return Json::List{NewTask(player, Spin, 3, {{"uniqueId", 1}, {"reward", 10 * bet}}),
                    NewTask(player, Bet, 12 * bet, {{"uniqueId", 3}, {"reward", 20 * bet}}),
                    NewTask(player, Win, 20 * bet, {{"uniqueId", 6}, {"reward", 30 * bet}})};
}

Json Words() {
  using enum MissionKind;
  auto id = [](MissionKind kind) { return std::to_string(static_cast<int>(kind)); };
  return Json::Object{{id(Spin), Json::List{"Spin", "time"}},
                      {id(Win), Json::List{"Win", "coins"}},
                      {id(Bet), Json::List{"Bet", "coins"}},
                      {id(LevelUp), Json::List{"Level up", "time"}}};
}

Json Describe(Player& player) {
  const Json::List& tasks = player["welcomeMissions"].Elements();
  auto areAll = [&](const char* flag) {
    return std::ranges::all_of(tasks, [=](auto& task) { return task[flag].Bool(); });
  };
  return Json::Object{
      {"tasksList", tasks}, {"completedAll", areAll("isComplete")}, {"collectedAll", areAll("isCollectedReward")}};
}

// One mission counts after the other, though its page may keep the player waiting. Until it is collected, each spin
// reminds of the first.
void Count(Casino& casino, Spin& spin, Player& player) {
  if (!player.Has("welcomeMissions")) return;
  auto& tasks = player["welcomeMissions"].MakeList();
  auto without = [&](const char* flag) {
    return std::ranges::find_if(tasks, [=](auto& each) { return !each[flag].Bool(); });
  };
  auto counted = without("isComplete"), task = without("isCollectedReward");
  bool hasAdvanced = counted != tasks.end() && Advance(*counted, spin);
  if (hasAdvanced && (*counted)["isComplete"].Bool()) TakeTurn(casino);
  if (task == tasks.end() || !(hasAdvanced || (*task)["isComplete"].Bool())) return;
  if (!(*task)["isComplete"].Bool()) return casino.Push("update_ftue_task_progress", *task);
  Json news = Describe(player);
  At(news, "completedTaskActivityLogID") = (*task)["activityLogID"];
  casino.Push("update_ftue_challenges_data", news);
}

Json Complete(const Json& question, Player& player) {
  bool hasMissions = player.Has("welcomeMissions");
  Json* task = hasMissions ? Find(player["welcomeMissions"], "activityLogID", question["activityLogID"]) : nullptr;
  if (!task || !(*task)["isComplete"].Bool() || (*task)["isCollectedReward"].Bool())
    return Refusal("There is nothing to collect");
  At(*task, "isCollectedReward") = true;
  Json answer = Won(player, (*task)["reward"].Int(), {{"ftueChallenges", Describe(player)}});
  if (answer["ftueChallenges"]["collectedAll"].Bool()) player.Forget("welcomeMissions");
  return answer;
}

}  // namespace

void AnswerWelcome(Casino& casino) {
  casino.OnNewPlayer([&casino](Player& player) {
    if (player["isVeteran"].Bool() || !casino.MayInterrupt("welcome")) return;
    player["awaitsGreeting"] = true;
    player["awaitsTutorial"] = true;
    player["welcomeMissions"] = NewChain(player);
    for (const char* outcome : {"win", "nothing?", "win", "big win?", "win"}) AskFor(player, outcome);
  });
  casino.OnDesign("managerDesignUnity/tutorialDesign/welcomeMissionsDescription", Words());
  casino.OnLogin([](Json& answer, Player& player) {
    At(answer, "user/isNewUser") = player.Has("awaitsGreeting");
    At(answer, "user/bubblesTutorialCompleted") = player.Has("awaitsTutorial") ? "" : "yes";
    At(answer, "user/isFtueChallenges") = player.Has("welcomeMissions");
  });
  // Who is called away during the greeting gets it again, and is led to the first machine after all.
  casino.OnDocument("game data", [](Json&, Player& player) { player.Forget("awaitsGreeting"); });
  casino.OnWin(Count);
  casino.On("ftue_challenges/get_ftue_challenges", [](Player& player) {
    return player.Has("welcomeMissions") ? Describe(player) : Json::Object{{"collectedAll", true}};
  });
  casino.On("ftue_challenges/complete_ftue_task", Complete);
  casino.On("player/tutorial_complete", [](Player& player) { player.Forget("awaitsTutorial"); });
}

}  // namespace desk
