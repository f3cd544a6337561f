// The chain of missions that a new pet's owner is led through.
#pragma once

#include "records/inbox/Message.h"

namespace Vora::Pets {

// Only members named in BOOST_DESCRIBE_CLASS are visible to code that walks a record, so a new
// member has to be declared and listed as well. With the default of isActive, a fresh record
// counts as inactive whatever its endDate holds.
struct PetsFTUeUserLoginData : convertableObjects {
  bool isActive = false;
  DateTime endDate;
  bool isShowFTUEEventOnLogin = false;  // the last tutorial is still due
  BOOST_DESCRIBE_CLASS(PetsFTUeUserLoginData, (convertableObjects), (isActive, endDate, isShowFTUEEventOnLogin), (), ())
};

// One step of the chain, with its goal, its progress and its reward. The progress flags are plain
// stored values: nothing here derives isComplete from num and numLeft, so code that changes one
// has to set the others itself.
struct PetsFTUeMissionTask : convertableObjects {
  int id = 0, iconVar = 0;  // its kind
  bool enable = false;
  std::string text, category;
  int timeOut = 0;
  bool showLeft = false;
  std::vector<int> availablePrizeIds;
  // The default 0 does not mean "none": only a negative number does, so a task without a bubble
  // has to say so explicitly.
  int uniqueId = 0;  // of its speech bubble; below 0: none
  int difficulty = 0;
  std::string activityLogID;
  int reward = 0;
  // 64 bits wide, because some missions count coins, and such amounts can pass the 2,147,483,647
  // that an int holds.
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false, isCollectedReward = false, isCollectedRewardNow = false;
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizesData;
  int unlockByCompleteDifficulty = 0, multipleTime = 0;
  bool disabledByDifficulty = false;

  // True only between finishing the task and taking its reward. Complete and uncollected gives
  // true; once isCollectedReward is set it gives false, and an unfinished task gives false too.
  // isCollectedRewardNow plays no part in the result.
  bool WaitsToBeCollected() const { return isComplete && !isCollectedReward; }
  BOOST_DESCRIBE_CLASS(PetsFTUeMissionTask, (convertableObjects),
                       (id, iconVar, enable, text, category, timeOut, showLeft, availablePrizeIds, uniqueId, difficulty,
                        activityLogID, reward, numLeft, num, isComplete, isCollectedReward, isCollectedRewardNow,
                        availablePrizesData, unlockByCompleteDifficulty, multipleTime, disabledByDifficulty),
                       (), ())
};

struct PetsFTUeMissionsData : convertableObjects {
  bool isPetChallenges = false;
  DateTime endDate;
  std::vector<Shared<PetsFTUeMissionTask>> tasksList;
  // Two flags, because a finished task may still have its reward waiting. They are stored apart
  // from the flags in tasksList, so changing a task locally does not update them.
  bool completedAll = false, collectedAll = false;
  std::string activityLogID;
  int completedTask = 0;
  std::string completedTaskActivityLogID;  // in a push
  BOOST_DESCRIBE_CLASS(PetsFTUeMissionsData, (convertableObjects),
                       (isPetChallenges, endDate, tasksList, completedAll, collectedAll, activityLogID, completedTask,
                        completedTaskActivityLogID),
                       (), ())
};

// Carries the finished task together with the state of the whole chain. For the money bookkeeping
// only readMessagesResult counts; the reward inside task is not added, so a prize without a
// message goes unseen there.
struct PetsFTUeCompletedMissionData : convertableObjects {
  int completedTaskIndex = 0;
  Shared<PetsFTUeMissionsData> petChallenges;
  std::string activityLogID;
  Shared<PetsFTUeMissionTask> task;
  std::vector<Shared<objectLogic::Message>> readMessagesResult;
  BOOST_DESCRIBE_CLASS(PetsFTUeCompletedMissionData, (convertableObjects),
                       (completedTaskIndex, petChallenges, activityLogID, task, readMessagesResult), (), ())
};

struct CompleteMissionRequestExtraData : convertableObjects {
  std::string activityLogID;

  // The default argument lets this serve as the default constructor as well, while explicit keeps
  // a bare string from turning into a request unnoticed. The id is taken by value and moved, which
  // spares a second copy.
  explicit CompleteMissionRequestExtraData(std::string id = {}) : activityLogID(std::move(id)) {}
  BOOST_DESCRIBE_CLASS(CompleteMissionRequestExtraData, (convertableObjects), (activityLogID), (), ())
};

// Both maps are filled by initialisers, so a default-made record already has its texts. Each
// description holds exactly two strings: kind 5 with the number 3 gives "Win free spins", 3,
// "time". The kinds have gaps, so look them up with find: operator[] on an unknown kind would
// insert an empty vector, which has no first or second string to read.
struct PetsFTUeMissionsDesign : convertableObjects {
  // By the kind of mission: the words before the number, and the unit after it.
  std::map<int, std::vector<std::string>> missionsDescription{
      {1, {"Spin", "time"}},          {5, {"Win free spins", "time"}}, {9, {"Big win", "time"}},
      {13, {"Level up", "time"}},     {16, {"Win", "spin"}},           {17, {"Max Bet", "time"}},
      {31, {"Win", "coins"}},         {41, {"Win", "coins"}},          {42, {"Bet", "coins"}},
      {58, {"Pet Level Up", "Time"}}, {59, {"Use A Perk", "Time"}},    {60, {"Make A Trick", "Time"}}};
  // The keys are 0, 1 and 3; there is no 2, so a lookup has to cope with a missing entry. Colour
  // tags and line breaks are part of the text and have to survive an edit.
  std::map<int, std::string> missionsDynamicTextsBubbles{
      {0, "Let's Play!\nSee me perform a <color=#FA8717>Trick</color>\nby getting a <color=#FA8717>BIG WIN</color>."},
      {1,
       "Great!\nLet's <color=#1FC735>Spin<color=#000> to activate my <color=#0079F7>Perk<color=#000>\nand get a "
       "<color=#0079F7>DRAGON ENVELOPE<color=#000>."},
      {3,
       "<color=#000>PRO TIP:\nIncrease your Bets to get better</color> <color=#0079F7>Perks</color> "
       "<color=#000>and</color> <color=#FA8717>Tricks</color><color=#000>.</color>"}};
  BOOST_DESCRIBE_CLASS(PetsFTUeMissionsDesign, (convertableObjects), (missionsDescription, missionsDynamicTextsBubbles),
                       (), ())
};

// Texts of the tutorial steps, some with numbered placeholders. What a number stands for depends
// on the entry: in entry 7, {0} is the kind of pet and {1} its name, so "dragon" and "Rex" give
// "Say Hello to your new dragon - Rex", tags aside.
struct PetsFTUeTutorialDesign : convertableObjects {
  // The keys run from 0 to 7 without a gap. Entries 2 and 7 use {0} and {1}, entry 0 uses {0}
  // only, and the others take no arguments; a changed text must keep to the arguments its caller
  // passes.
  std::map<int, std::string> tutorialDynamicTexts{
      {0,
       "<size=100%><color=#000>Tap </size></color><size=130%><color=#C58A08>once</color></size><color=#000><size=100%> "
       "to feed {0} with </color><color=#C58A08>Cookies</color><color=#000>\nand watch its Powers "
       "activated.</color></size>"},
      {1,
       "<color=#000>Now your pet is ACTIVE and can grant you</color>\n<color=#FA8717>BIG WINS "
       "BOOSTER</color><color=#000> and </color><color=#0471F9>EXTRA ENVELOPES</color><color=#000>!</color>"},
      {2,
       "Give {0} a <color=#FE29CF>Power Juice<color=#000> to <color=#FE29CF>Level-Up<color=#000> and Evolve it.\nEach "
       "Level-Up will increase {1}'s <color=#FA8717>Tricks<color=#000> & <color=#0471F9>Perks<color=#000>."},
      {3,
       "You can find <color=#C58A08>Cookies<color=#000> & <color=#FE29CF>Power Juices<color=#000>\nwhile playing "
       "Slots, Special Events, or purchasing them."},
      {4,
       "You are all set!\nKeep me <color=#C58A08>ENERGIZED<color=#000>, increase your <color=#0471F9>Bets<color=#000>, "
       "<color=#FE29CF>Level me Up<color=#000>\nand start winning!"},
      {5, "<color=#000>Click here to </color><color=#FE29CF>Level me Up</color><color=#000>.</color>"},
      {6,
       "<color=#000>PRO TIP:\nCollect FREE </color><color=#C58A08>Cookies</color><color=#000> and feed "
       "me\n<u>BEFORE</u> you start spinning.</color>"},
      {7,
       "<color=#000>Say Hello to your new {0} - </color><color=#FB110F>{1}</color><color=#000>.\nIt will take your "
       "Gameplay to the Next Level!</color>"}};
  bool shouldDisplaySkipButton = false;
  BOOST_DESCRIBE_CLASS(PetsFTUeTutorialDesign, (convertableObjects), (tutorialDynamicTexts, shouldDisplaySkipButton),
                       (), ())
};

}  // namespace Vora::Pets
