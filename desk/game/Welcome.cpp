// A new player's first minutes: the greeting, five scripted spins, and a chain of three missions.
// Switch: "welcome" at a quiet casino, where a new player has all that behind them.
#include "desk/game/Tasks.h"
#include "desk/game/Turns.h"
#include "desk/game/slots/Dealer.h"

namespace desk {
namespace {

Json NewChain(Player& player) {
  using enum MissionKind;
  std::int64_t bet = UsualBet(1);
  Json chain;
  struct Mission {
    int id;  // of what the host says to it
    MissionKind kind;
    std::int64_t target;
    int rewardInBets;
  };
  for (auto [id, kind, target, rewardInBets] :
       {Mission{1, Spin, 3, 10}, {4, Bet, 12 * bet, 20}, {6, Win, 20 * bet, 30}}) {
    Append(chain, NewTask(player, kind, target, {{"uniqueId", id}, {"reward", rewardInBets * bet}}));
  }
  return chain;
}

Json Words() {
  Json words;
  auto add = [&](MissionKind kind, const char* before, const char* after) {
    At(words, std::to_string(static_cast<int>(kind))) = Json::List{before, after};
  };
  add(MissionKind::Spin, "Spin", "time");
  add(MissionKind::Win, "Win", "coins");
  add(MissionKind::Bet, "Bet", "coins");
  add(MissionKind::LevelUp, "Level up", "time");
  return words;
}

Json Describe(Player& player) {
  const Json::List& tasks = player["welcomeMissions"].Elements();
  auto areAll = [&](const char* flag) {
    return std::ranges::all_of(tasks, [=](auto& task) { return task[flag].Bool(); });
  };
  return Json::Object{
      {"tasksList", tasks}, {"completedAll", areAll("isComplete")}, {"collectedAll", areAll("isCollectedReward")}};
}

// Only the first open mission counts, and only once those before it are collected; until then each spin reminds.
void Count(Casino& casino, Spin& spin, Player& player) {
  if (!player.Has("welcomeMissions")) return;
  auto& tasks = player["welcomeMissions"].MakeList();
  auto task = std::ranges::find_if(tasks, [](auto& each) { return !each["isCollectedReward"].Bool(); });
  if (task == tasks.end() || !(Advance(*task, spin) || (*task)["isComplete"].Bool())) return;
  if (!(*task)["isComplete"].Bool()) return casino.Push("update_ftue_task_progress", *task);
  TakeTurn(casino);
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
  casino.OnDesign(
      [](Json& design) { At(design, "managerDesignUnity/tutorialDesign/welcomeMissionsDescription") = Words(); });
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
