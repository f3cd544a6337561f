// The card that a task's tile opens: there the player starts the task, quits it, or looks for a machine.
#pragma once

#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"

namespace Vora::Features::Teams {

// The owner gives the card its task with SetWidget and takes it away with ResetWidget. The card
// does not keep the task's data, only its id, and asks the model for the rest.
class TeamTaskWidget : public Component {
 public:
  // Shared by all cards, with the one that opened as its argument. A closing card does not raise
  // it, so the handlers that close the others set off no further round.
  static inline Event<TeamTaskWidget&> OnWidgetOpenEvent;
  // Belongs to the single card, unlike the event above; the ticket subscribes to it on each card
  // and switches its tab.
  Event<> OnShowRecommendedSlotsTabEvent;

  void SetWidget(const TeamsTaskData& task);
  void SetMemberName(const std::string& name);
  void ResetWidget();
  void ToggleWidget() { SetOpen(!_isOpen); }

 protected:
  void OnCreated() override;

 private:
  void SetOpen(bool isOpen);
  void SetWidgetState();
  void SetTimer(const TeamsTaskData& task);
  void TellTimeIsUp(const std::string& task);
  void StartTask();
  void OnStartAnswered();
  void AskBeforeQuitting();
  void QuitTask();
  void OnUserEndedTaskHandler();
  void ShowRecommendedSlots();
  void OnWidgetOpenEventHandler(TeamTaskWidget& opened);

  // Changed only in SetOpen, which compares against it to skip repeated requests.
  bool _isOpen = false;
  int _uniqueTaskId = TeamsModel::NoTask;
  Countdown _countdown;
  // Filled by the first SetMemberName, one entry for each label.
  std::map<Text*, std::string> _captions;  // as they were written, with the place for a name
  Ref<Text> _taskDescriptionText, _taskTimerText, _winAmountText, _taskInProgressUserName, _taskCompletedUserName;
  Ref<Button> _startTaskButton, _endTaskButton, _recommendedSlotsButton;
  Ref<Object> _taskPendingStartContainer, _taskInProgressContainer, _taskInProgressByOtherContainer,
      _taskCompletedContainer, _busyText;
  BOOST_DESCRIBE_CLASS(TeamTaskWidget, (Component), (), (),
                       (_taskDescriptionText, _taskTimerText, _winAmountText, _taskInProgressUserName,
                        _taskCompletedUserName, _startTaskButton, _endTaskButton, _recommendedSlotsButton,
                        _taskPendingStartContainer, _taskInProgressContainer, _taskInProgressByOtherContainer,
                        _taskCompletedContainer, _busyText, ToggleWidget))
};

}  // namespace Vora::Features::Teams
