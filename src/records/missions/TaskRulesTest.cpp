/*
 * Checks the task rules on edge cases: no target, exhausted or withheld tasks, and keys that are
 * missing or doubled.
 */
#include "records/missions/TaskRules.h"

#include <gtest/gtest.h>

#include "records/missions/ChallengeData.h"
#include "records/missions/ChallengeRecords.h"
#include "records/missions/ExtraChallenges.h"

namespace objectLogic {

TEST(TaskRules, ATaskWithoutATargetHasNoProgress) {
  // Done() is -5 here, but a target of 0 gives 0 percent before anything is divided.
  EXPECT_EQ((TaskProgress{0, 5}.Percent()), 0);
  EXPECT_EQ((TaskProgress{20, 5}.Percent()), 75);
  EXPECT_EQ((TaskProgress{20, 5}.Text()), "15 / 20");
}

TEST(TaskRules, TheCurrentTaskIsTheFirstThatIsNeitherDoneNorWithheld) {
  // Tasks 1 and 2 stand at and above their maximum and 3 is withheld. Task 4 names no repetitions,
  // so its default maximum of 0 does not rule it out.
  auto list = convertFromJSON<Challenges>(R"({"tasksList": [
      {"id": 1, "maxRepetitions": 3, "repetitions": 3}, {"id": 2, "maxRepetitions": 3, "repetitions": 4},
      {"id": 3, "disabledByDifficulty": true}, {"id": 4, "disabledByDifficulty": false}]})");
  EXPECT_EQ(CurrentTask(list->tasksList)->id, 4);
  list->tasksList.pop_back();
  EXPECT_FALSE(CurrentTask(list->tasksList));
}

TEST(TaskRules, AnExtraTaskNamesItsKindUnderEitherKey) {
  // A missing id stays 0, so the first task falls back to Id. The third has Num without NumLeft,
  // so its progress becomes 0 of 0.
  auto answer = convertFromJSON<ExtraChallengesData>(
      R"({"ExtraChallenges": {"TasksList": [{"Id": 7}, {"id": 5, "Id": 7}, {"Num": 4}]}})");
  auto& tasks = answer->ExtraChallenges->TasksList;
  EXPECT_EQ(tasks[0]->ResolvedID(), 7);
  EXPECT_EQ(tasks[1]->ResolvedID(), 5);
  EXPECT_EQ(tasks[2]->Progress().Fill(), 0);
  EXPECT_FALSE(tasks[2]->pointsReward);
}

}  // namespace objectLogic
