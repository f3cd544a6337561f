// The chase in the side bar: a dial for the task, and by turns its numbers and the time that is left.
#pragma once

#include "engine/motion/Tween.h"
#include "features/chase/VoraChaseWidget.h"
#include "player/buttons/SideButtonBase.h"
#include "slots/engine/controls/RaiseYourBet.h"

class VoraChaseSideButton : public SideButtonBase {
 public:
  void SetTask(const Chase::Task& data, bool openWidget);
  void ShowMissionCompleted(const Chase::Task& challengeData);  // and then asks for the next task
  void TellTimeIsUp();
  void CloseWidget() { _widget->closeWidget(); }

  Guid SetTimer(std::int64_t time, const SideTimerOptions& options) override;
  void OnButtonClickedHandler() override;

 private:
  static constexpr double SWITCH_BETWEEN_CANVAS_GROUPS_INTERVAL = 5;

  void OnCreated() override;
  void TurnDial(float fill);
  void ShowRepetitions(const Chase::Task& task);

  Ref<Object> dialMeterObj;
  Ref<RaiseYourBet> raiseYourBet;
  Ref<VoraChaseWidget> _widget;
  Ref<FadeGroup> progressionCanvasGroup;
  Ref<Text> _progressionText, sideButtonMissionCounterText;
  Ref<Image> _progressionFillAmount;

  Job _canvasFadeJob, loopedSwitchAnimation, _nextTask;
  bool _showingTimer = true;
  Tween _wobble;
  Chase::Task _currentChallengeData;
  BOOST_DESCRIBE_CLASS(VoraChaseSideButton, (SideButtonBase), (), (),
                       (dialMeterObj, raiseYourBet, _widget, progressionCanvasGroup, _progressionText,
                        sideButtonMissionCounterText, _progressionFillAmount))
};
