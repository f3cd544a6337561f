/*
 * Shows the task and its prizes in two panes, of which ShowMode leaves one active. The widget
 * opens by itself when a slot is entered or initialised and when the bet changes, and openWidget
 * refreshes the lock label on the way. Completion and time-up go through ShowMissionAnew, which
 * brings back the mission pane and restarts the closing time.
 */
#include "features/chase/VoraChaseWidget.h"

#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(VoraChaseWidget);

void VoraChaseWidget::FollowScenes() {
  Slot::OnChangedBet.Add(this, [this] { openWidget(); });
  Slot::OnInitializing.Add(this, [this] { openWidget(); });  // only now there is a bet
  ShownScene::MovedScene.Add(
      this, [this](const std::string&) { ShownScene::IsSlot() ? openWidget() : ToggleMinBetLock(true); });
}

void VoraChaseWidget::openWidget(WidgetMode widgetMode) {
  // Stands before the early return so that a bet change updates the label of a widget that is
  // already open. Outside a slot the label is hidden.
  ToggleMinBetLock(!ShownScene::IsSlot() || IsCurrentBetQualified());
  if (IsWidgetOpen()) return;
  BaseWidget::openWidget(true);
  ShowMode(widgetMode);
}

void VoraChaseWidget::switchWidgetMode() {
  ShowMode(MissionContainer->IsActive() ? WidgetMode::Prizes : WidgetMode::MissionDescription);
  SwitchAnimator->SetTrigger(SWITCH);
}

void VoraChaseWidget::ShowMode(WidgetMode mode) {
  MissionContainer->SetActive(mode == WidgetMode::MissionDescription);
  PrizesContainer->SetActive(mode == WidgetMode::Prizes);
}

void VoraChaseWidget::SetMissionDescription(const std::string& headlineText, const std::string& missionDescriptionText,
                                            const std::string& missionProgressionText, float fillAmount,
                                            const std::string& repetitionsText) {
  MissionHeadline->Set(headlineText);
  MissionDescriptionText->Set(missionDescriptionText);
  MissionProgressText->Set(missionProgressionText);
  _missionRepetitionsText->Set(repetitionsText);
  // The parent goes with the text, so an empty string leaves no bare frame.
  _missionRepetitionsText->GetObject().Parent()->SetActive(!repetitionsText.empty());
  Utils::TweenImageFillEffect(MissionProgressImage, fillAmount);
  // Clears the mark of the task before. ShowMissionCompleted therefore has to be called after this
  // method, not before it.
  CompletedMissionObject->SetActive(false);
}

void VoraChaseWidget::SetPrizes(const AvailablePrizesUtils::Prizes& availablePrizesData) {
  prizesGrid->Show(availablePrizesData);
}

void VoraChaseWidget::ShowMissionCompleted(const Chase::Task& task) {
  ShowMissionAnew();
  CompletedMissionObject->SetActive(true);
  MissionProgressText->Set("COMPLETED");
  _missionRepetitionsText->Set(Chase::RepetitionsText(task));
  // The fill animation from SetMissionDescription may still be running and would overwrite the
  // full bar.
  Tweens::KillOf(MissionProgressImage->GetObject());
  MissionProgressImage->SetFill(1);
  // Set after ShowMissionAnew, which kills this job. The mission pane is active at that point, so
  // the switch after three seconds brings the prizes.
  _prizesToCome = After(3, this, {this, &VoraChaseWidget::switchWidgetMode});
}

void VoraChaseWidget::TellTimeIsUp() {
  ShowMissionAnew();
  MissionDescriptionText->Set("Time's up!");
}

// For its whole time, though it may be open for what was told just before.
void VoraChaseWidget::ShowMissionAnew() {
  // Does nothing to the pane if the widget is open already, hence the separate ShowMode.
  openWidget();
  ShowMode(WidgetMode::MissionDescription);
  _prizesToCome.Kill();
  closeWidgetJob.Kill();
  closeWidgetJob = After(waitTime, this, {this, &VoraChaseWidget::closeWidget});
}

std::int64_t VoraChaseWidget::GetMinBetQualification() {
  // Once the weights are initialised they alone decide: 500 gives 500, and 0 gives -1. Before that
  // the smallest bet in the slot's settings is taken, so 300 and 100 give 100, and no slot or an
  // empty list gives -1.
  if (auto& weights = BetWeightService::Instance(); weights.IsInitialized)
    return weights.GetVoraChaseQualifiedBet() > 0 ? weights.GetVoraChaseQualifiedBet() : -1;
  auto settings = Slot::instance ? Slot::instance->Settings : nullptr;
  return settings && !settings->albumsQulifiedBets.empty() ? std::ranges::min(settings->albumsQulifiedBets) : -1;
}

bool VoraChaseWidget::IsCurrentBetQualified() {
  std::int64_t least = GetMinBetQualification();
  auto& switches = GameState::user->enableBySwitch;
  // Without a positive minimum, or with the switch missing or off, the bet isn't tested at all. A
  // missing slot, settings or credits also count as qualified.
  if (least <= 0 || !switches || !switches->chaseQualifications) return true;
  auto& slot = Slot::instance;
  return !slot || !slot->Settings || !slot->refs.credits || slot->refs.credits->getCurrentBet() > least;
}
