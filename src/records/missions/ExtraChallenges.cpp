/*
 * Registers the extra challenge records and derives the money an update wins from the tasks it
 * completed.
 */
#include "records/missions/ExtraChallenges.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(TasksList);
REGISTER_RECORD(ExtraChallenges);
REGISTER_RECORD(ExtraChallengesData);

// Without ExtraChallenges the won list stays empty; a completed task that names no reward adds a 0
// to it.
static Money RewardsOf(const ExtraChallengesData& news) {
  Money money;
  if (news.ExtraChallenges)
    for (auto& task : news.ExtraChallenges->TasksList)
      if (task && task->completedNow) money.won.push_back(task->Reward.value_or(0));
  return money;
}
REGISTER_MONEY(ExtraChallengesData, RewardsOf(it));

}  // namespace objectLogic
