// The tiles of the ticket, and the rows in which they stand.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/ticket/TeamTaskWidget.h"

namespace Vora::Features::Teams {

// A task's picture, points and progress, and the face of who took it.
class TeamTask : public Component {
 public:
  int UniqueTaskId() const { return _uniqueTaskId; }
  void UpdateTaskUI(const TeamsTaskData& task);
  void UpdateTaskState(const TeamsTaskData& task);
  void SetNewRunningPointsValue(const TeamsTaskData& task);
  void ResetTask();

 protected:
  void OnCreated() override;

 private:
  static constexpr const char* NEUTRAL = "Neutral";

  void Refresh();
  void UpdateTaskTeamMember(int userId);
  void PlayCompleteAnimation();
  void OnMissionCompletedEventHandler(int id);
  void OnMissionProgressEventHandler(int id);

  int _uniqueTaskId = TeamsModel::NoTask;
  Ref<Image> _taskIcon, _userProfileIcon, _progressImage, _currencyImage;
  Ref<Text> _winAmountText;
  Ref<Button> _button;
  Ref<TeamTaskWidget> _taskWidget;
  BOOST_DESCRIBE_CLASS(TeamTask, (Component), (), (),
                       (_taskIcon, _userProfileIcon, _progressImage, _currencyImage, _winAmountText, _button,
                        _taskWidget))
};

// The tasks of one difficulty. When all are done, the line pays points of its own.
class TeamTasksRowContainer : public Component {
 public:
  using Tasks = std::vector<TeamsTaskData>;

  void SetTasks(const Tasks& tasks);
  void SetRowPoints(int points) { CountUp(_winAmountText, points, points, 0); }
  void SetRowTasksNewRunningPointsValues(const Tasks& tasks);
  void SetLineNewRunningPointsValue(int points);
  float GetLineCompletionAnimationDuration() const;
  void ResetRow();

 protected:
  void OnCreated() override;

 private:
  static constexpr float LINE_COMPLETION_ANIMATION_DELAY = 2;

  bool IsLineCompleted() const;
  void CheckIsLineCompletedNow();

  bool _isLineCompleted = false;
  Ref<Animator> _lineAnimator;
  Ref<Text> _winAmountText;
  std::vector<Ref<TeamTask>> _teamTasksArray;
  BOOST_DESCRIBE_CLASS(TeamTasksRowContainer, (Component), (), (), (_lineAnimator, _winAmountText, _teamTasksArray))
};

}  // namespace Vora::Features::Teams
