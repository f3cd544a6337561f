// Lists of tasks that the player works off.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct ChallengeData;
struct Message;

struct Challenges : convertableObjects {
  std::string endDate;
  std::vector<Shared<ChallengeData>> tasksList;
  bool completedAll = false;
  BOOST_DESCRIBE_CLASS(Challenges, (convertableObjects), (endDate, tasksList, completedAll), (), ())
};

// The chase challenges.
struct VoraChaseData : convertableObjects {
  std::vector<Shared<ChallengeData>> tasksList;
  bool completedAll = false, isChaseChallenges = false;
  DateTime endDate;
  std::int64_t endTime = 0;
  std::vector<Shared<Message>> ultimateRewardsPrizesData;
  std::vector<int> slotIds;            // machines in which the chase runs
  std::string showPopupMobileGeneral;  // a server pop-up to show with this answer
  std::string showPopupMobileSale;     // the sale to show when there is none
  BOOST_DESCRIBE_CLASS(VoraChaseData, (convertableObjects),
                       (tasksList, completedAll, isChaseChallenges, endDate, endTime, ultimateRewardsPrizesData,
                        slotIds, showPopupMobileGeneral, showPopupMobileSale),
                       (), ())
};
struct VoraChaseUltimatePrizes : convertableObjects {
  std::vector<Shared<Message>> prizesArray;
  BOOST_DESCRIBE_CLASS(VoraChaseUltimatePrizes, (convertableObjects), (prizesArray), (), ())
};
struct ClawMachinePrizes : convertableObjects {
  std::vector<Shared<Message>> prizes;
  BOOST_DESCRIBE_CLASS(ClawMachinePrizes, (convertableObjects), (prizes), (), ())
};

}  // namespace objectLogic
