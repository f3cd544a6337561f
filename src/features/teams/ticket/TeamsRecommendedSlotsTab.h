// The ticket's second tab: the player's task, and the machines that suit it.
#pragma once

#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "features/teams/TeamsLooks.h"

class TeamsRecommendedSlotsTab : public Component {
 protected:
  void OnCreated() override;

 private:
  // Shown alone when the model recommends no machine for the task.
  static constexpr int UsualMachine = 1128;

  void RefreshRecommendedSlotsTabViewHandler();
  void SetRecommendedSlots(const Teams::TeamsTaskData& task);
  void AddSlotIcon(int machine);
  void ShowTask(const Teams::TeamsTaskData& task);
  // Also the way out when there is no task, or when the countdown does not start.
  void OnTimerEnded();

  // Run again by each ShowTask, so twice in a refresh whose answer brings a task.
  Teams::Countdown _countdown;
  Ref<Text> _taskDescription, _taskTimerText;
  Ref<Image> _taskIcon;
  Ref<Object> _recommendedSlotsContainer;
  BOOST_DESCRIBE_CLASS(TeamsRecommendedSlotsTab, (Component), (), (),
                       (_taskDescription, _taskTimerText, _taskIcon, _recommendedSlotsContainer))
};
