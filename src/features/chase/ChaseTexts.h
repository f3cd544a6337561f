// What both buttons of the chase say of a task.
#pragma once

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "records/missions/ChallengeData.h"
#include "records/missions/TaskRules.h"

namespace Chase {

using Task = Shared<objectLogic::ChallengeData>;

constexpr const char* specialMission = "Special Mission";
constexpr float dialMeterOffset = -120;  // degrees of the dial when a task is done

inline float FillOf(const Task& task) {
  return objectLogic::TaskProgress{task->num, task->numLeft}.Fill();
}

// `single` stands before the total of a task of one step.
inline std::string ProgressText(const Task& task, const char* between, const char* single) {
  std::string total = Utils::ToNumberFormatted(task->num, 3);
  return task->num == 1 ? single + total : Utils::ToNumberFormatted(task->num - task->numLeft, 3) + between + total;
}

inline std::string RepetitionsText(const Task& task) {
  return Format("{0}/{1}", task->repetitions.value_or(0), task->maxRepetitions);
}

}  // namespace Chase
