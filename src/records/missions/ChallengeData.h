// One task that the player works off, in whatever feature.
#pragma once

#include "records/prizes/PrizeRecords.h"

namespace objectLogic {

struct ChallengeData : convertableObjects {
  bool useShowProgressLogic = false;  // its widget opens by itself at each step of progress
  int id = 0;                         // the kind of mission, which also names its picture
  std::string text;
  std::int64_t reward = 0;
  bool showLeft = false;
  std::int64_t num = 0, numLeft = 0;
  bool isComplete = false, isCollectedReward = false, disabledByTask = false, enable = false;
  std::string title, category;
  int difficulty = 0, timeOut = 0, pointsReward = 0;
  std::string activityLogID;  // of this very task
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  std::optional<bool> disabledByDifficulty;  // it is withheld
  int maxRepetitions = 0;
  std::optional<int> completedTask, repetitions;
  std::vector<int> availablePrizeIds;
  std::string popupOnCompleteMobileGeneral, popupOnCompleteMobileSale;  // keys of server pop-ups; the first wins
  BOOST_DESCRIBE_CLASS(ChallengeData, (convertableObjects),
                       (useShowProgressLogic, id, text, reward, showLeft, num, numLeft, isComplete, isCollectedReward,
                        disabledByTask, enable, title, category, difficulty, timeOut, pointsReward, activityLogID,
                        availablePrizesData, disabledByDifficulty, maxRepetitions, completedTask, repetitions,
                        availablePrizeIds, popupOnCompleteMobileGeneral, popupOnCompleteMobileSale),
                       (), ())
};

}  // namespace objectLogic
