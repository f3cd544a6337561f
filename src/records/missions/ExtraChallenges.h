// The task lists of the lounge's extra challenges and of the celebrity league.
#pragma once

#include "records/convertableObjects.h"
#include "records/missions/TaskRules.h"

namespace objectLogic {

struct RoomBonus;

// One task, despite its name.
struct TasksList {
  int id = 0, iconVar = 0;
  std::int64_t UniqueTaskId = 0;
  bool IsComplete = false;
  bool completedNow = false;  // by the update that carries this record
  bool DisabledByActiveTasksAmount = false;
  std::int64_t RewardPoints = 0;  // for the lounge's bar
  int Id = 0;
  std::optional<bool> Enable;
  std::string Title, Text, Category;
  std::optional<std::int64_t> TimeOut, Reward;
  std::optional<std::int64_t> pointsReward;  // for the celebrity league
  std::optional<bool> ShowLeft;
  std::string ActivityLogId;
  std::optional<std::int64_t> NumLeft, Num, Difficulty;
  std::optional<bool> Const;
  std::optional<std::int64_t> CurrentWinStreak, completedTimes;
  bool isCollectedReward = false;
  int slotId = 0;

  int ResolvedID() const { return id >= 1 ? id : Id; }  // the kind of mission: servers fill either key
  TaskProgress Progress() const { return Num && NumLeft ? TaskProgress{*Num, *NumLeft} : TaskProgress{}; }

  BOOST_DESCRIBE_CLASS(TasksList, (),
                       (id, iconVar, UniqueTaskId, IsComplete, completedNow, DisabledByActiveTasksAmount, RewardPoints,
                        Id, Enable, Title, Text, Category, TimeOut, Reward, pointsReward, ShowLeft, ActivityLogId,
                        NumLeft, Num, Difficulty, Const, CurrentWinStreak, completedTimes, isCollectedReward, slotId),
                       (), ())
};

struct ExtraChallenges {
  std::optional<std::int64_t> completedUniqueTaskId;
  std::vector<Shared<::objectLogic::TasksList>> TasksList;
  std::vector<Shared<::objectLogic::TasksList>> taskListReplaced;  // follow those that this update has completed
  bool CompletedAll = false;
  Guid ActivityLogId;
  bool IsFirstDayChallanges = false, IsExtraTasks = false, IsStoryTasks = false;
  std::int64_t ExtraTasksCounter = 0;
  bool ReceivedUltimateRewards = false;
  Shared<::objectLogic::RoomBonus> RoomBonus;
  std::optional<int> repetitions;  // present: the second round runs
  int totalTasks = 0, totalTasksCompleted = 0;
  BOOST_DESCRIBE_CLASS(ExtraChallenges, (),
                       (completedUniqueTaskId, TasksList, taskListReplaced, CompletedAll, ActivityLogId,
                        IsFirstDayChallanges, IsExtraTasks, IsStoryTasks, ExtraTasksCounter, ReceivedUltimateRewards,
                        RoomBonus, repetitions, totalTasks, totalTasksCompleted),
                       (), ())
};

struct ExtraChallengesData : convertableObjects {
  std::int64_t total = 0, current = 0;  // the points of the lounge's bar
  std::int64_t duration = 0;
  Shared<::objectLogic::ExtraChallenges> ExtraChallenges;
  std::optional<int> repetitions;
  BOOST_DESCRIBE_CLASS(ExtraChallengesData, (convertableObjects),
                       (total, current, duration, ExtraChallenges, repetitions), (), ())
};

}  // namespace objectLogic
