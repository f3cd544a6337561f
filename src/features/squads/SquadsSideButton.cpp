/*
 * Shows the state of the squads event on a side button and in the widget that belongs to it. New
 * data from the manager is stored in _data, from which texts, timer and progress are then set.
 * UpdateTimer chooses between get ready, running and ended. Mission progress and a repeating job
 * open the widget, which swaps its two containers a few times and closes. SetButton has to come
 * first, since the other methods rely on the manager and the data it stores.
 */
#include "features/squads/SquadsSideButton.h"

#include "core/NumberText.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/ShownScene.h"
#include "services/TaskWidget.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(SquadsWidget);

// A widget that is already open keeps the container it shows, whatever mode is asked for.
void SquadsWidget::openWidget(WidgetMode mode) {
  if (isWidgetOpen) return;
  BaseWidget::openWidget(false);
  ShowMode(mode);
}

// The containers are the only record of the mode: the one that is active now decides which comes
// next.
void SquadsWidget::switchWidgetMode() {
  ShowMode(SquadMissionContainer->IsActive() ? WidgetMode::MissionDescription : WidgetMode::SquadMission);
  SwitchAnimator->SetTrigger("Switch");
}

void SquadsWidget::ShowMode(WidgetMode mode) {
  MissionDescriptionContainer->SetActive(mode == WidgetMode::MissionDescription);
  SquadMissionContainer->SetActive(mode == WidgetMode::SquadMission);
}

void SquadsWidget::SetNextRankText(const std::string& text, bool showIcon) {
  howMuchForNextRankText->Set(text);
  SP_Icon->SetActive(showIcon);
}

// Without a mission the former texts stay as they are.
void SquadsWidget::SetTaskTexts(const std::vector<objectLogic::ChallengeData>& squadsTasksList) {
  if (squadsTasksList.empty()) return;
  taskDescText->Set(squadsTasksList.front().text);
  TaskRewardPointsText->Set(Format("Get {0:N0} SP", squadsTasksList.front().pointsReward));
}

void SquadsWidget::SetEarned(std::int64_t points) {
  taskDescText->Set("Mission done!");
  TaskRewardPointsText->Set(Format("+{0:N0} SP", points));
}

namespace Features::Squads::General {

REGISTER_COMPONENT(SquadsSideButton);

// The button listens also while it is hidden, and so misses nothing.
void SquadsSideButton::SetButton(const Ref<SquadsCoreManager>& manager) {
  // Stored before the handlers are added, because they and the call at the end read from it.
  _manager = manager;
  manager->OnEndTimeViewRanks.Add(this, &SquadsSideButton::OnTimerEndedDuringActiveEvent);
  manager->OnSquadsTaskProgression.Add(this, &SquadsSideButton::OnSquadsTaskProgress);
  SquadsCoreManager::OnSquadsChallengesUpdate.Add(this, &SquadsSideButton::OnGetSquadChallengesData);
  SquadsCoreManager::OnUpdateSquadPointsData.Add(this, [this](auto&) { SetTexts(); });
  // A move to a scene other than the lobby starts the widget's repeat. A move to the lobby leaves
  // a running repeat as it is.
  ShownScene::MovedScene.Add(this, [this](auto&) {
    if (!ShownScene::IsLobby()) setWidgetAnimationInterval();
  });
  // The events tell of later changes only, so the present data is applied here by hand. It must
  // not be null.
  OnGetSquadChallengesData(manager->GetCurrentData());
}

void SquadsSideButton::OnButtonClickedHandler() {
  if (_inGetReadyState) return;
  SideButtonBase::OnButtonClickedHandler();
  if (_manager) _manager->SendHttpGetSquadsRanking();
}

// ---- What it shows

void SquadsSideButton::OnGetSquadChallengesData(const Challenges& data) {
  // This comes first because the steps below read _data. The waiting request is killed, as the
  // data it would ask for has arrived.
  _data = data;
  _sendHttpAfterEndedStartTimer.Kill();
  SetTexts();
  UpdateTimer();
  if (!data->tasksList.empty()) SetTaskProgressionUi(data->tasksList.front());
}

// The percent of the last call goes into the check, and the new one is kept for the next. When a
// finished mission opens the widget, its reward is remembered: numLeft 0 and pointsReward 200 make
// the widget say +200 SP. If the widget stays closed, _justEarned is left alone.
void SquadsSideButton::OnSquadsTaskProgress(const objectLogic::ChallengeData& mission) {
  auto step = Utils::NeedToOpenWidget(mission, _lastActiveTaskPercent);
  _lastActiveTaskPercent = step.percent;
  if (!step.staysClosed) _justEarned = mission.numLeft < 1 ? mission.pointsReward : 0;
  SetTaskProgressionUi(mission);
  // openWidget sets the texts itself, so they need setting here only when it isn't called.
  step.staysClosed ? SetTexts() : openWidget();
}

void SquadsSideButton::SetTexts() {
  SetRankTexts();
  _justEarned > 0 ? _widget->SetEarned(_justEarned) : _widget->SetTaskTexts(_data->tasksList);
  SetNextRankText();
}

void SquadsSideButton::SetRankTexts() {
  bool hasRank = _data->playerRank != -1;
  // A squad rank of 0 or less is shown as 4. A player without a rank gets a 0 that stays hidden,
  // with playToRank in its place.
  userCurrentSquadNumberText->Set(Format("#{0}{1}", _data->squadRank > 0 ? _data->squadRank : 4, RANK_TEXT_FORMAT));
  userPlacementInRankText->Set(Format("#{0}{1}", hasRank ? _data->playerRank : 0, RANK_TEXT_FORMAT));
  userPlacementInRankText->GetObject().SetActive(hasRank);
  playToRank->SetActive(!hasRank);
}

void SquadsSideButton::SetNextRankText() {
  auto& missing = _data->pointsToNextRank;
  // An empty pointsToNextRank doesn't compare as greater than 0, so it goes on to the lines below.
  // A value of 1500 gives the point count with the icon, and 0 at rank 1 gives the praise. An
  // empty value gives the call to missions even at rank 1.
  if (missing > 0) return _widget->SetNextRankText(Format("{0:N0} points to Rank Up!", *missing), true);
  bool isFirst = missing && _data->playerRank == 1;
  _widget->SetNextRankText(isFirst ? "You're ranked 1st, keep it up!" : "Complete missions\nto rank up!", false);
}

void SquadsSideButton::SetTaskProgressionUi(const objectLogic::ChallengeData& mission) {
  std::int64_t done = mission.num - mission.numLeft;
  _progressText->Set(Utils::ToNumberFormatted(mission.num == 1 ? 0 : done, 3) + "/" +
                     Utils::ToNumberFormatted(mission.num, 3));
  // With num 50 and numLeft 20, done is 30 and the bar fills to 0.6; without the casts the integer
  // division would give 0. A num of 0 gives an empty bar instead of a division by zero.
  Utils::TweenImageFillEffect(_progressFill,
                              mission.num > 0 ? static_cast<float>(done) / static_cast<float>(mission.num) : 0);
}

// ---- From the announcement to the end

void SquadsSideButton::UpdateTimer() {
  // A start that is still ahead outweighs the rest. After it, a toEnd above 0 means running, and 0
  // or less means ended, for which no countdown is set.
  std::int64_t toStart = _manager->TimeToStart(), toEnd = _manager->TimeToEnd();
  _inGetReadyState = toStart > 0;
  RankAnimator->SetTrigger(_inGetReadyState ? GET_READY_IN_TRIGGER_NAME : LOOP_TRIGGER_NAME);
  MarkAsEndedViewWidget(!_inGetReadyState && toEnd < 1);

  // A countdown that is only moved would keep its former end action.
  bool hasTimer = CanSetTimer();
  ToggleTimer(false);
  ToggleTimer(hasTimer);
  if (_inGetReadyState) {
    SetTimer(toStart, {.onTimerEnd = {this, &SquadsSideButton::OnStartEventTimerEnded}, .amountOfTimeParams = 2});
  } else if (toEnd > 0) {
    SetTimer(toEnd, {.onTimerEnd = {this, &SquadsSideButton::OnTimerEndedDuringActiveEvent},
                     .includeDays = true,
                     .onTickCallback = {this, &SquadsSideButton::checkRemainingTime},
                     .amountOfTimeParams = 2});
  }
}

void SquadsSideButton::checkRemainingTime(TimeSpan left) {
  if (left < HOURS_FOR_HURRY_UP_ANIMATION) ShowHurryUpAnimation();
}

void SquadsSideButton::ShowHurryUpAnimation() {
  // The countdown calls again at each tick below 2 hours, so without this test each tick would
  // start another repeat. The one that runs shows the notification for 6 seconds in every 120.
  if (_hurryUp) return;
  _hurryUp = Every({.every = ANIMATION_REPEAT_RATE_SECONDS}, this, [this] {
    HurryUpNotification->SetActive(true);
    After(ANIMATION_DURATION_UNTIL_DISABLED_SECONDS, this, [this] { HurryUpNotification->SetActive(false); });
  });
}

// The server pushes the new event. Only if it doesn't is it asked.
void SquadsSideButton::OnStartEventTimerEnded() {
  _inGetReadyState = false;
  RankAnimator->SetTrigger(GET_READY_OUT_TRIGGER_NAME);
  RankAnimator->SetTrigger(LOOP_TRIGGER_NAME);
  _progressText->Set("Spin Now");
  // OnGetSquadChallengesData kills this job, so data that arrives within 30 seconds makes the
  // request needless.
  _sendHttpAfterEndedStartTimer =
      After(SecondsToWaitForTheStart, this, [this] { _manager->RequestSquadsChallengesData(); });
}

// Serves both the end of the countdown and the manager's OnEndTimeViewRanks. The local clock alone
// doesn't remove the button; the answer decides that in OnEnded.
void SquadsSideButton::OnTimerEndedDuringActiveEvent() {
  _manager->RequestSquadsChallengesData({this, &SquadsSideButton::OnEnded});
}

void SquadsSideButton::OnEnded(const Challenges& data) {
  // By the server's clock it may still run, or the next one has begun.
  if (data->endTime < 1 && data->endTimeViewRanks < 1)
    SideButtonsManager::Instance->RemoveButton(SideButtonType::Squads);
}

void SquadsSideButton::MarkAsEndedViewWidget(bool hasEnded) {
  // The switching is killed before the widget closes, or it would go on behind a closed widget.
  // Its normal completion would have cleared _justEarned, so that is done here.
  if (hasEnded) {
    RankAnimator->SetTrigger(RESET_TRIGGER_NAME);
    loopedSwitchAnimation.Kill();
    _justEarned = 0;
    _hurryUp.Kill();
    _widget->closeWidget();  // no mission counts any more
  }
  _running->SetActive(!hasEnded);
  endedTimerStaticObj->SetActive(hasEnded);
}

// ---- The widget

void SquadsSideButton::setWidgetAnimationInterval() {
  // Missing client data counts as an interval of 0, which starts no repeat.
  double interval = _data->clientData ? _data->clientData->widgetIntervalTimeInSeconds : 0;
  if (!_manager->IsActive() || interval <= 0) return;
  widgetIntervalRepeat.Kill();
  // The former repeat is killed first, or each change of scene would add one more. The interval
  // has a floor of 120 seconds: 45 becomes 120, while 300 stays 300.
  widgetIntervalRepeat = Every({.every = std::max(interval, WIDGET_MINIMUM_REPEAT_RATE_SECONDS)}, this, [this] {
    if (!_manager->IsActive()) return widgetIntervalRepeat.Kill();
    _manager->RequestSquadsChallengesData();
    if (!_inGetReadyState) openWidget();  // its mission doesn't count yet
  });
}

void SquadsSideButton::openWidget() {
  SetTexts();  // else it would tell of the last mission once more
  _widget->openWidget(SquadsWidget::WidgetMode::MissionDescription);
  // Progress can come while the widget is open, and two switching jobs would then work against
  // each other. Counted from here, the switches fall at 4, 10, 16 and 22 seconds, after which the
  // widget closes.
  loopedSwitchAnimation.Kill();
  loopedSwitchAnimation = Every({.every = WIDGET_SWITCH_ANIMATION_REPEAT_RATE_SECONDS,
                                 .first = WIDGET_SWITCH_ANIMATION_DELAY_SECONDS,
                                 .times = WIDGET_SWITCH_ANIMATION_TOTAL_REPETITIONS},
                                this, [this] { _widget->switchWidgetMode(); });
  loopedSwitchAnimation.OnComplete({this, [this] {
                                      _widget->closeWidget();
                                      _justEarned = 0;
                                    }});
}

}  // namespace Features::Squads::General
