// The chase among the lobby's own buttons, with a widget that shows the task and by turns its prizes.
#pragma once

#include "features/chase/ChaseTexts.h"
#include "player/buttons/LobbyDynamicButtonBase.h"
#include "player/prizes/PrizeCell.h"

namespace Features::VoraChase {

// The lobby's scene has only the looks that all its buttons share. These are the chase's own.
class VoraChaseBtnParts : public Component {
 public:
  // progressParentObj is the side that takes turns with prizesGrid; whether it is active tells
  // SwitchView which of the two is showing.
  Ref<Object> completedMissionObj, missionCounterRepetitionsObj, progressParentObj, dialMeterObj;
  Ref<Animator> widgetAnimator, switchAnimator;
  Ref<Text> missionTitleText, missionDescText, missionProgressText, missionCounterText;
  Ref<Image> missionFillAmount;
  Ref<PrizeRow> prizesGrid;
  BOOST_DESCRIBE_CLASS(VoraChaseBtnParts, (Component),
                       (completedMissionObj, missionCounterRepetitionsObj, progressParentObj, dialMeterObj,
                        widgetAnimator, switchAnimator, missionTitleText, missionDescText, missionProgressText,
                        missionCounterText, missionFillAmount, prizesGrid),
                       (), ())
};

// Holds one task and its widget; the controller's answers reach it through the public methods,
// while presses and timers work on the same flags.
class VoraChaseBtn : public LobbyDynamicButtonBase {
 public:
  void SetupUI(const Chase::Task& task, bool doOpenAnimation, bool isCompleted = false);
  // Shows the task as finished and resets the view by itself after three seconds.
  void CompletedTask(const Chase::Task& task);
  // Ends the finished view and lets the prizes be built anew; the task itself stays.
  void ResetTask();
  void ForgetTask();
  void TellTimeIsUp();
  void ForceCloseChaseWidget();
  const Chase::Task& GetCurrentTask() const { return _currentChallengeData; }

  void OnButtonClicked() override;

 private:
  static constexpr const char *pressTrigger = "Press", *closeTrigger = "Close", *openTrigger = "Open",
                              *switchTrigger = "Switch";

  void OnStart() override;
  void OnEnabled() override;
  VoraChaseBtnParts& Parts();
  void Toggle();
  void OpenForAWhile();
  void IgnoreTouches(double seconds);
  void ShowTask(const Chase::Task& task);
  void OpenBesideTournament(bool doOpenAnimation, bool isCompleted);
  void ShowPrizes(const Chase::Task& task);
  void SwitchView();
  void ShowCompleted(bool isCompleted);

  // Empty until Parts() is first called.
  Ref<VoraChaseBtnParts> _parts;
  // downloadedImages means that the prize row is built for this task. openedAnimationOn follows
  // the last trigger sent, not the end of the animation. showingEndingTask holds off updates and
  // turns.
  bool downloadedImages = false, openedAnimationOn = false, showingEndingTask = false;
  // The first runs on from the first task with prizes; the second is pending while presses are
  // ignored.
  Job doLoopedSwitchAnimation, _deafness;
  // Null means no task, and then the button stays hidden.
  Chase::Task _currentChallengeData;
  BOOST_DESCRIBE_CLASS(VoraChaseBtn, (LobbyDynamicButtonBase), (), (), ())
};

}  // namespace Features::VoraChase
