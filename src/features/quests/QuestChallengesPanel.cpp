/*
 * Shows the missions of the quest inside a machine, as a panel with one row for each mission and
 * as a side button with their joint progress. Both follow the same two data events through
 * FollowMissions and redraw from the current stage. The panel also opens the popups for completed
 * missions, rechecks the bet whenever it changes, and takes the player back to the lobby when the
 * quest's time runs out while it is open.
 */
#include "features/quests/QuestChallengesPanel.h"

#include "core/Extensions.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "features/quests/QuestPopupCommands.h"
#include "features/quests/QuestTools.h"
#include "kit/PlayerWaits.h"
#include "player/prizes/IconsManager.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/GameDataRecords.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/AfterSeen.h"

namespace Vora::Features::QuestChallenges {

REGISTER_COMPONENT(QuestChallengesMission);
REGISTER_COMPONENT(QuestChallengesPanel);
REGISTER_COMPONENT(QuestChallengesGameplaySideButton);

namespace {

constexpr float FillSeconds = 0.5f;
constexpr int WidgetSeconds = 4;

// Subscribes the view to the first data and to later updates alike. Nothing is drawn at the call
// itself, so a view stays in its starting state until an event comes.
void FollowMissions(Component* view, Action<QuestSlotStageData&> show) {
  auto update = [view, show] {
    auto missions = Quest().GetQuestChallengesMissionsData();
    if (!missions) return log::Error(Component::ClassNameOf(*view) + ": missions data is missing!");
    // Data without a current stage is passed over, and the view keeps what it shows.
    if (missions->currentStageData) show(*missions->currentStageData);
  };
  Events().QuestChallengesInitializeMissionsDataEvent.AddListener({view, update});
  Events().QuestChallengesUpdatedMissionsDataEvent.AddListener({view, update});
}

bool DoesBetQualify(const Slot& slot) {
  // With the switch off there is no least bet, and each bet counts.
  if (!GameState::user->enableBySwitch->questChallengesQualification) return true;
  auto& weights = BetWeightService::Instance();
  std::int64_t least = weights.UseQuestChallengesBetsWeight() ? weights.GetQuestChallengesQualifiedBet()
                                                              : slot.Settings->questChallengesQualifiedBet.value_or(0);
  // A least bet of 0 means that none is configured, and then no bet qualifies. With 500, a bet of
  // 400 doesn't and one of 500 does.
  return least > 0 && slot.refs.credits->getCurrentBet() >= least;
}

// What the last spin has won is played first, and who goes to the market trades there.
Routine LeaveAtRest() {
  // Otherwise spins that follow one another by themselves could keep the machine from coming to
  // rest.
  if (Slot::instance) Slot::instance->SpinMode = SlotSpinMode::none;
  co_await Until([] { return !Slot::instance || (Slot::instance->IsAtRest() && !PlayerWaits::DoesAny()); });
  VoraSceneManager::SwitchScene(MainScene::lobby);
}

}  // namespace

// ---- A row

void QuestChallengesMission::OnCreated() {
  _button->OnPress.Add(this, &QuestChallengesMission::ShowWidget);
  ShowPointsIcon(_currencyIcon);
  // Starts empty, so that the first update fills the bar visibly from zero.
  _progressionFill->SetFill(0);
}

void QuestChallengesMission::UpdateMission(const QuestMissionData& mission) {
  _isComplete = mission.isComplete;
  _missionText->Set(mission.text);
  _missionIcon->SetSprite(IconsManager::Instance->GetMissionSpriteByID(mission.id, mission.iconVar));
  auto done = StringExtensions::Short3Amount(mission.Progress().Done()),
       all = StringExtensions::Short3Amount(mission.num);
  // Long amounts lose the spaces around the slash to fit the row: 4 and 7 characters make 11 and
  // are set tight, while 5 and 5 keep the spaces.
  _progressionText->Set(done + (done.size() + all.size() > 10 ? "/" : " / ") + all);
  _currencyAmountText->Set(PointsText(mission.pointsReward));
  auto filling = Tween::Fill(_progressionFill, mission.Progress().Fill(), FillSeconds);
  // A mission finished by this update celebrates after its bar has filled; one finished earlier
  // goes straight to its completed look.
  if (mission.completedNow)
    filling.OnDone({this, [this] { _animator->SetTrigger("Complete"); }});
  else if (mission.isComplete)
    _animator->SetTrigger("Completed");
}

void QuestChallengesMission::ShowWidget() {
  // While a widget is still open, another call doesn't play the opening again.
  if (!_showWidgetJob) _animator->SetTrigger("WidgetOpen");
  AfterSeen(WidgetSeconds, _showWidgetJob, this, [this] { _animator->SetTrigger("WidgetClose"); });
}

// ---- The panel

void QuestChallengesPanel::OnCreated() {
  Slot::OnChangedBet.Add(this, &QuestChallengesPanel::CheckBet);
  FollowMissions(this, {this, &QuestChallengesPanel::UpdateMissions});
  // The sign of waiting goes when the first missions have brought their rows.
  ShowWaitOn(_missionsContainer->Parent(), [this] { return !_currentMissionsObjects.empty(); });
  SetTimer();
}

void QuestChallengesPanel::SetTimer() {
  std::int64_t left = MillisecondsUntil(Quest().GetQuestChallengesEndDate());
  // If the time is already over when the panel appears, no countdown starts and the player isn't
  // led away.
  if (left <= 0) return;
  auto leave = [this] {
    _timerText->Set("TIMER ENDED");
    Start(this, LeaveAtRest());
  };
  RunCountdown(_timerGuid, {.label = _timerText, .milliseconds = left, .onEnd = {this, leave}});
}

void QuestChallengesPanel::UpdateMissions(QuestSlotStageData& stage) {
  auto& rows = _currentMissionsObjects;
  bool isFirst = rows.empty();
  // Rows are made with the first missions and then reused; later updates change just their
  // content.
  while (isFirst && rows.size() < stage.tasksList.size())
    rows.push_back(Object::Copy(_QuestChallengesMission_PREFAB, _missionsContainer));

  std::optional<QuestMissionData> lastCompleted;
  // The number of missions may differ from the number of rows in a later update, so the shorter
  // list sets the limit.
  for (size_t i = 0; i < std::min(rows.size(), stage.tasksList.size()); ++i) {
    auto& mission = stage.tasksList[i];
    rows[i]->UpdateMission(mission);
    if (!mission.completedNow) continue;
    New<OpenQuestChallengesMissionsCompletedPopupCommand>()->With(mission).Execute();
    lastCompleted = mission;
    // Tells the service that this completion has been shown. The copy for the joint popup is taken
    // just before.
    Quest().SetTaskCompletedNowHandled(mission);
  }
  // Asks for a mission completed in this very update, so later updates of a finished stage don't
  // open the joint popup again.
  if (lastCompleted && stage.AreAllComplete()) {
    // Its own points have just been told: once more they would look like further ones.
    lastCompleted->pointsReward = 0;
    // The popup tells the sum of the stage: missions worth 100, 200 and 300 points make 600.
    for (auto& mission : stage.tasksList) lastCompleted->pointsReward += mission.pointsReward;
    New<OpenQuestChallengesAllMissionsCompletedPopupCommand>()->With(*lastCompleted).Execute();
  }
  // The new rows have missed any earlier change of bet, so they are checked once here.
  if (isFirst) CheckBet();
}

void QuestChallengesPanel::CheckBet() {
  if (!Slot::instance) return;
  bool qualifies = DoesBetQualify(*Slot::instance);
  for (auto& row : _currentMissionsObjects) {
    row->ToggleWidgetLocked(qualifies);
    row->ShowWidget();
  }
}

// ---- The side button

void QuestChallengesGameplaySideButton::OnCreated() {
  _progressionFill->SetFill(0);
  _completedCanvasGroup->SetAlpha(0);
  ShowPointsIcon(_currencyIcon);
  // _hasMissionsLeft is asked first. It is false until missions arrive, so the machine isn't
  // touched before then.
  _raiseYourBetLockLabel->ShowWhile([this] { return _hasMissionsLeft && !DoesBetQualify(*Slot::instance); });
  FollowMissions(this, {this, &QuestChallengesGameplaySideButton::CalculateStageProgression});
}

void QuestChallengesGameplaySideButton::CalculateStageProgression(QuestSlotStageData& stage) {
  std::int64_t points = 0;
  float progress = 0;
  for (auto& mission : stage.tasksList) {
    points += mission.pointsReward;
    // Each mission has an equal share, whatever its points. Of three missions, one complete, one
    // half done and one untouched give 1.5 / 3, shown as 50%. An empty list skips the loop, and
    // with it the division by zero.
    progress += (mission.isComplete ? 1 : mission.Progress().Fill()) / static_cast<float>(stage.tasksList.size());
  }
  _currencyAmountText->Set(PointsText(points));
  _progressionText->Set(Format("{0:N0}%", progress * 100));
  auto filling = Tween::Fill(_progressionFill, progress, FillSeconds);
  if (!stage.tasksList.empty() && stage.AreAllComplete())
    filling.OnDone({this, [this] { Tween::Fade(_completedCanvasGroup, 1, FillSeconds); }});
  // Set before the label is checked, because its condition reads this field.
  _hasMissionsLeft = !stage.AreAllComplete();
  _raiseYourBetLockLabel->Check();
}

}  // namespace Vora::Features::QuestChallenges
