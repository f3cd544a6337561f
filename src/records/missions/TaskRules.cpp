/*
 * Answers how far a task is and which one is up, and registers the request that names a task.
 */
#include "records/missions/TaskRules.h"

#include "core/NumberText.h"
#include "records/missions/ChallengeData.h"

namespace objectLogic {

REGISTER_RECORD(CollectTaskRequest);

std::string TaskProgress::Text() const {
  return Utils::ToNumberFormatted(Done(), 3, 80) + " / " + Utils::ToNumberFormatted(num, 3, 80);
}

bool HasRunOut(const ChallengeData& task) {
  // Without repetitions a task never runs out, whatever maxRepetitions holds; 3 of 3 and 4 of 3
  // both have.
  return task.repetitions && *task.repetitions >= task.maxRepetitions;
}

Shared<ChallengeData> CurrentTask(const std::vector<Shared<ChallengeData>>& tasks) {
  // List order decides; null entries are passed over, and a missing disabledByDifficulty counts as
  // not withheld.
  for (auto& task : tasks)
    if (task && !HasRunOut(*task) && !task->disabledByDifficulty.value_or(false)) return task;
  return {};
}

}  // namespace objectLogic
