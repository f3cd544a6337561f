// A new player's chain of missions, and the tuning of their first minutes.
#pragma once

#include <map>

#include "records/convertableObjects.h"

namespace WelcomeMissions {

struct WelcomeMissionTask : convertableObjects {
  int id = 0, iconVar = 0;  // its kind, by which it has words and a picture
  bool enable = false;
  std::string text, category;
  int timeOut = 0;
  bool showLeft = false;
  int uniqueId = 0;  // its number in the chain; below 0: the host has nothing to say
  int difficulty = 0;
  std::string activityLogID;
  int reward = 0;
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false;
  std::optional<bool> isCollectedReward, disabledByDifficulty;
  std::optional<int> unlockByCompleteDifficulty, maxRepetitions, multipleTime, stampTypeId;

  bool WaitsToBeCollected() const { return isComplete && !isCollectedReward.value_or(false); }

  BOOST_DESCRIBE_CLASS(WelcomeMissionTask, (convertableObjects),
                       (id, iconVar, enable, text, category, timeOut, showLeft, uniqueId, difficulty, activityLogID,
                        reward, numLeft, num, isComplete, isCollectedReward, unlockByCompleteDifficulty, maxRepetitions,
                        multipleTime, disabledByDifficulty, stampTypeId),
                       (), ())
};

struct WelcomeMissionsData : convertableObjects {
  int experiment = 0;
  bool collectedAll = false, completedAll = false;
  std::vector<Shared<WelcomeMissionTask>> tasksList;
  std::string activityLogID;
  std::string completedTaskActivityLogID;  // in a push
  bool isFtueChallenges = false;
  BOOST_DESCRIBE_CLASS(WelcomeMissionsData, (convertableObjects),
                       (experiment, collectedAll, completedAll, tasksList, activityLogID, completedTaskActivityLogID,
                        isFtueChallenges),
                       (), ())
};

struct CompletedMissionData : convertableObjects {
  int totalWin = 0;
  std::string voraCoinsStr, totalWinStr;
  std::int64_t voraCoins = 0;  // the new balance
  int completedTaskIndex = 0;
  Shared<WelcomeMissionsData> ftueChallenges;
  std::string activityLogID;
  Shared<WelcomeMissionTask> task;
  BOOST_DESCRIBE_CLASS(CompletedMissionData, (convertableObjects),
                       (totalWin, voraCoinsStr, totalWinStr, voraCoins, completedTaskIndex, ftueChallenges,
                        activityLogID, task),
                       (), ())
};

}  // namespace WelcomeMissions

namespace Vora::Design {

// A table that the server sends takes the place of the whole one here.
struct TutorialDesign {
  bool shouldDisplayHandSuggest = true;
  bool shouldToggleOffLobbyButton = false;
  int spinsToFinishTutorial = 5;
  bool shouldUseAnnaImage = true;
  // By the kind of mission, the words before and after its number.
  std::map<int, std::vector<std::string>> welcomeMissionsDescription{
      {13, {"Level up", "time"}}, {1, {"Spin", "time"}},     {5, {"Win free spins", "time"}},
      {16, {"Win", "spin"}},      {17, {"Max Bet", "time"}}, {9, {"Big win", "time"}},
      {31, {"Win", "coins"}},     {41, {"Win", "coins"}},    {42, {"Bet", "coins"}}};
  // By a mission's number in the chain, what the host says.
  std::map<int, std::string> welcomeMissionsDynamicTextsBubbles{
      {1, "Click the <color=#00CA0A>SPIN<color=#000000> button to start spinning"},
      {2, "Well Done, Complete Missions, and Get Rewards!"},
      {3, "You’re doing really well!"},
      {4, "Higher bets, Bigger Rewards!"},
      {5, "Spin Spin Spin Win Win Win!"},
      {6, "Last mission, let's do this!"}};

  static Shared<TutorialDesign> Current();  // the server's, or else the defaults

  BOOST_DESCRIBE_CLASS(TutorialDesign, (),
                       (shouldDisplayHandSuggest, shouldToggleOffLobbyButton, spinsToFinishTutorial, shouldUseAnnaImage,
                        welcomeMissionsDescription, welcomeMissionsDynamicTextsBubbles),
                       (), ())
};

}  // namespace Vora::Design
