// The teams' button in the side bar: the progress of the player's task, and in a machine a widget that tells of it.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"
#include "player/buttons/BaseWidget.h"
#include "player/buttons/SideButtonBase.h"
#include "slots/engine/controls/RaiseYourBet.h"

// Has two faces, for a running task and for none, and a lock label that goes by the bet.
// TeamsSideButton fills it through InitWidget, with null when no task runs, and opens or closes it
// on a click.
class TeamsSideButtonWidget : public BaseWidget {
 public:
  enum class WidgetMode { TaskInProgress, HelpYourTeam };
  enum class WidgetLockState { None, Locked, Open };

  void InitWidget(const Teams::TeamsTaskData* task);
  void ToggleWidgetOnClick(WidgetMode mode);
  void TellTimeIsUp();
  // Static, as the button's raiseYourBet condition asks it too, without a widget at hand.
  static bool IsBetQualified();

 private:
  static constexpr const char *TASK_IN_PROGRESS = "TASK IN-PROGRESS", *PLEA = "Help your team!";

  void ShowMode(WidgetMode mode);
  void OpenWithPlea();
  bool SetMinBetLock();  // true: it has changed
  void OnBetChanged();
  void OnHelpYourTeamButtonClicked();

  // Starts as Open, so a bet that qualifies at the first check is no change and doesn't open the
  // widget; one that is too low does.
  WidgetLockState _previousLockState = WidgetLockState::Open;
  Ref<Object> _raiseYourBetLockLabel, TaskInProgressUI, HelpYourTeamUI;
  Ref<Button> _helpYourTeamButton;
  Ref<Text> _taskHeadlineText, _taskDescriptionText, _amountText, plea;
  // The macro takes the members' own names, so a renamed one has to be renamed here as well.
  // OnHelpYourTeamButtonClicked is listed as a method, to be found by its name.
  BOOST_DESCRIBE_CLASS(TeamsSideButtonWidget, (BaseWidget), (), (),
                       (_raiseYourBetLockLabel, TaskInProgressUI, HelpYourTeamUI, _helpYourTeamButton,
                        _taskHeadlineText, _taskDescriptionText, _amountText, plea, OnHelpYourTeamButtonClicked))
};

// Holds what belongs to the shown task: its countdown, its id and the bar's movement. The widget
// gets its task from here and doesn't look for one itself.
class TeamsSideButton : public SideButtonBase {
 public:
  void InitButton(const Click& baseCallback, const Click& additionalCallback, const std::string& imageURL) override;

 private:
  void UpdateUI();
  void UpdateTaskUI(const Teams::TeamsTaskData& task);
  void SetProgressBar(float share);
  void SetTaskSideButtonTimer();
  void OnNoActiveTaskData();
  void OnTimeUp();
  void OnTeamsSideButtonClicked(SideButtonBase&);
  void RegisterEventListeners();
  void InitTaskProgressUI();

  Teams::Countdown _countdown;
  int _uniqueTaskId = Teams::TeamsModel::NoTask;  // the last one that was shown
  // Kept so that SetProgressBar can end the last movement before it starts another on the same
  // image.
  Tween _filling;
  Ref<TeamsSideButtonWidget> _teamsWidget;
  Ref<Object> _progressBarObject;
  Ref<RaiseYourBet> raiseYourBet;
  Ref<Text> _missionProgressionText;
  Ref<Image> _missionProgressionImage;
  Ref<FadeGroup> _missionProgressCompletedCanvasGroup;
  BOOST_DESCRIBE_CLASS(TeamsSideButton, (SideButtonBase), (), (),
                       (_teamsWidget, _progressBarObject, raiseYourBet, _missionProgressionText,
                        _missionProgressionImage, _missionProgressCompletedCanvasGroup))
};
