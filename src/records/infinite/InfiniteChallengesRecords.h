// The infinite challenges: tasks that start again whenever they are done, and fill two bars.
#pragma once

#include "records/missions/TaskRules.h"
#include "records/prizes/PrizeRecords.h"

namespace objectLogic {

struct Message;

// The ultimate prizes, for the lounge to show. Never sent.
struct AllChallengesCompleted : convertableObjects {
  std::vector<Shared<Message>> prizesArray;
  BOOST_DESCRIBE_CLASS(AllChallengesCompleted, (convertableObjects), (prizesArray), (), ())
};

}  // namespace objectLogic

namespace Features::InfiniteChallenges {

using Prizes = std::vector<Shared<objectLogic::AvailablePrizesData>>;

// A milestone of the main bar.
struct MainBarData {
  Prizes availablePrizes;
  double locationOnBar = 0;  // in percent
  std::optional<bool> isUltimateReward;
  int pointsRewardMainBar = 0;  // 0 on all of them: they are placed by location only
  BOOST_DESCRIBE_CLASS(MainBarData, (), (availablePrizes, locationOnBar, isUltimateReward, pointsRewardMainBar), (), ())
};

struct InfiniteChallengeTask {
  int id = 0;
  bool enable = false;
  std::string title, text, category;
  int difficulty = 0, timeOut = 0;
  Prizes availablePrizeIds;
  int pointsRewardMainBar = 0, pointsRewardSecondaryBar = 0;  // of one completion
  int betMultiple = 0;
  std::string activityLogID;
  int reward = 0;
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false;
  int completedTimes = 0;  // that the player has not seen
  int pointsRewardMainBarEarned = 0, pointsRewardSecondaryBarEarned = 0;
  int repetitions = 0;
  std::optional<bool> showLeft;

  float Fill() const { return objectLogic::TaskProgress{num, numLeft}.Fill(); }

  BOOST_DESCRIBE_CLASS(InfiniteChallengeTask, (),
                       (id, enable, title, text, category, difficulty, timeOut, availablePrizeIds, pointsRewardMainBar,
                        pointsRewardSecondaryBar, betMultiple, activityLogID, reward, numLeft, num, isComplete,
                        completedTimes, pointsRewardMainBarEarned, pointsRewardSecondaryBarEarned, repetitions,
                        showLeft),
                       (), ())
};

struct InfiniteChallengesData : convertableObjects {
  int pointsRewardMainBar = 0, pointsRewardSecondaryBar = 0;
  int mainBarRound = 0;  // how many are completed
  std::vector<InfiniteChallengeTask> tasksList;
  DateTime endDayDate;
  std::vector<MainBarData> mainBar;
  int maxPointsOnSecondaryBar = 0, maxPointsOnMainBar = 0;
  bool isCompletedNowMainBar = false;
  Prizes mainBarRewards;  // reached, and not yet shown
  int secondaryBarRewardsToCollect = 0;
  Prizes secondaryBarRewards;  // of the present that was just collected
  BOOST_DESCRIBE_CLASS(InfiniteChallengesData, (convertableObjects),
                       (pointsRewardMainBar, pointsRewardSecondaryBar, mainBarRound, tasksList, endDayDate, mainBar,
                        maxPointsOnSecondaryBar, maxPointsOnMainBar, isCompletedNowMainBar, mainBarRewards,
                        secondaryBarRewardsToCollect, secondaryBarRewards),
                       (), ())
};

// ---- The room bonus ----

struct InfiChallengesBonusResponse : convertableObjects {
  std::int64_t timeLeft = 0;  // milliseconds
  std::int64_t reward = 0;
  DateTime dateToCollectNextTime;
  bool isAvailable = false, isSucceeded = false;
  std::int64_t totalVoraCoins = 0, bonusAmount = 0;
  int hours = 0, minutes = 0, seconds = 0;
  std::string name;
  BOOST_DESCRIBE_CLASS(InfiChallengesBonusResponse, (convertableObjects),
                       (timeLeft, reward, dateToCollectNextTime, isAvailable, totalVoraCoins, isSucceeded, bonusAmount,
                        hours, minutes, seconds, name),
                       (), ())
};

struct InfiChallengesCollectBonusResponse : convertableObjects {
  std::int64_t userCoins = 0;  // the new balance
  std::int64_t totalWin = 0;
  DateTime dateToCollectNextTime;
  bool isSucceeded = false;
  std::string voraCoinsStr, totalWinStr;
  BOOST_DESCRIBE_CLASS(InfiChallengesCollectBonusResponse, (convertableObjects),
                       (userCoins, totalWin, dateToCollectNextTime, isSucceeded, voraCoinsStr, totalWinStr), (), ())
};

}  // namespace Features::InfiniteChallenges
