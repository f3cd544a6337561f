/*
 * Draws the current task on a dial, a progress text and the attached widget, and fades between the
 * progress and the remaining time. SetTask refreshes the lot for ordinary news.
 * ShowMissionCompleted builds on it and then, after a pause, asks VoraChaseController for the next
 * task. The pending _nextTask job also marks that a celebration is running, which TellTimeIsUp
 * respects.
 */
#include "features/chase/VoraChaseSideButton.h"

#include "core/log.h"
#include "features/chase/VoraChaseController.h"
#include "player/analytics/GameEvents.h"

REGISTER_COMPONENT(VoraChaseSideButton);

namespace {

constexpr double MoveSeconds = 0.6;

}  // namespace

void VoraChaseSideButton::OnCreated() {
  _widget->FollowScenes();
  raiseYourBet->ShowWhile([] { return !VoraChaseWidget::IsCurrentBetQualified(); });
}

void VoraChaseSideButton::SetTask(const Chase::Task& data, bool openWidget) {
  try {
    // Kept for the click event, which is sent with this task's id. It is null between the end of a
    // celebration and the next SetTask.
    _currentChallengeData = data;
    std::string progress = Chase::ProgressText(data, " / ", "0 /");
    float fill = Chase::FillOf(data);
    _progressionText->Set(progress);
    _progressionFillAmount->SetFill(fill);
    _widget->SetMissionDescription(Chase::specialMission, "- " + data->text + " -", progress, fill,
                                   data->repetitions ? Chase::RepetitionsText(data) : "");
    _widget->SetPrizes(data->availablePrizesData);
    TurnDial(fill);
    ShowRepetitions(data);
    if (openWidget) _widget->openWidget();
  } catch (const std::exception& error) {
    log::Error("{0}: Failed initiating vora chase side button!, ex -> {1}", "VoraChaseSideButton",
               ExceptionText(error));
  }
}

void VoraChaseSideButton::TurnDial(float fill) {
  // A fill of 0.5 turns the dial to half of dialMeterOffset. The wobble of its first child begins
  // after a turn and loops without end, so the check keeps later turns from starting a second one.
  Tween::Rotate(dialMeterObj, fill * Chase::dialMeterOffset, MoveSeconds).OnDone([this] {
    if (_wobble.IsActive() || dialMeterObj->ChildCount() == 0) return;
    _wobble = Tween::Rotate(dialMeterObj->Child(0), -3, 0.8).Ease(Ease::InBounce).Loops(-1, Loop::BackAndForth);
  });
}

void VoraChaseSideButton::ShowRepetitions(const Chase::Task& task) {
  sideButtonMissionCounterText->GetObject().Parent()->SetActive(task->maxRepetitions >= 2);
  sideButtonMissionCounterText->Set(Chase::RepetitionsText(task));
}

void VoraChaseSideButton::ShowMissionCompleted(const Chase::Task& challengeData) {
  // Comes first because it writes the ordinary progress into the widget and hides the completed
  // mark, which the next call then overrides.
  SetTask(challengeData, false);
  _widget->ShowMissionCompleted(challengeData);
  loopedSwitchAnimation.Kill();
  // A second completion within the five seconds starts the wait anew, so the next task is asked
  // for once.
  _nextTask.Kill();
  _nextTask = After(5, this, [this] {
    _currentChallengeData = nullptr;
    if (VoraChaseController::Instance) VoraChaseController::Instance->CheckIfThereNextTask();
  });
}

void VoraChaseSideButton::TellTimeIsUp() {
  if (_nextTask) return;  // the task was done in time, and is being celebrated
  loopedSwitchAnimation.Kill();
  _progressionText->Set("ENDED");
  _widget->TellTimeIsUp();
}

Guid VoraChaseSideButton::SetTimer(std::int64_t time, const SideTimerOptions& options) {
  Guid id = SideButtonBase::SetTimer(time, options);
  // The base class has taken the new time already. The fading is set up once, so a repeated call
  // doesn't add a second job.
  if (!sideButtonTimer || _canvasFadeJob) return id;
  auto timer = sideButtonTimer->GetObject().GetOrAdd<FadeGroup>();
  progressionCanvasGroup->GetObject().MoveLast();
  progressionCanvasGroup->SetAlpha(0);
  _canvasFadeJob = Every({.every = SWITCH_BETWEEN_CANVAS_GROUPS_INTERVAL}, this, [this, timer] {
    if (!timer) return _canvasFadeJob.Kill();
    // One side fades out in the first 0.3 seconds and the other fades in during the next 0.3, so
    // the two don't overlap.
    Tween::Fade(_showingTimer ? progressionCanvasGroup : timer, 0, MoveSeconds / 2);
    Tween::Fade(_showingTimer ? timer : progressionCanvasGroup, 1, MoveSeconds / 2).Delay(MoveSeconds / 2);
    _showingTimer = !_showingTimer;
  });
  return id;
}

void VoraChaseSideButton::OnButtonClickedHandler() {
  if (_currentChallengeData) ChaseEvents::SendClickAnalyticsEvent(_currentChallengeData->id);
  SideButtonBase::OnButtonClickedHandler();
  // Ends the old rotation whether this click opens or closes the widget. After opening, the panes
  // switch at 2 seconds and then every 6.
  loopedSwitchAnimation.Kill();
  if (_widget->IsWidgetOpen()) return CloseWidget();
  _widget->openWidget();
  loopedSwitchAnimation = Every({.every = 6, .first = 2}, this, {_widget.Get(), &VoraChaseWidget::switchWidgetMode});
}
