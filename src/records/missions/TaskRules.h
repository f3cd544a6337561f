// What all families of tasks do alike: how far a task is, which one is up, and how the server is told which is meant.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct ChallengeData;

// Completes, collects or replaces one task.
struct CollectTaskRequest : convertableObjects {
  std::string activityLogID;

  explicit CollectTaskRequest(std::string activityLogID = {}) : activityLogID(std::move(activityLogID)) {}
  BOOST_DESCRIBE_CLASS(CollectTaskRequest, (convertableObjects), (activityLogID), (), ())
};

struct TaskProgress {
  std::int64_t num = 0, numLeft = 0;

  std::int64_t Done() const { return num - numLeft; }
  double Percent() const { return num == 0 ? 0 : static_cast<double>(Done()) / static_cast<double>(num) * 100; }
  float Fill() const { return static_cast<float>(Percent() / 100); }
  std::string Text() const;  // "12K / 50K"
};

bool HasRunOut(const ChallengeData& task);  // of repetitions
// The first that has neither run out nor is withheld; none when there is no such.
Shared<ChallengeData> CurrentTask(const std::vector<Shared<ChallengeData>>& tasks);

}  // namespace objectLogic
