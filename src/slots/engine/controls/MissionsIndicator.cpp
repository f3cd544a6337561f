/*
 * Shows the missions button with its count of uncollected missions, and slides out a hint when one
 * has moved on. What it knows of missions comes through the hooks and events in neighbours. It
 * waits for the active event until missions are enabled, then binds its buttons and follows the
 * count. ShowTooltip and CloseTooltip share _tooltipState, so that neither repeats a slide already
 * made.
 */
#include "slots/engine/controls/MissionsIndicator.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "slots/engine/controls/Neighbours.h"
#include "slots/engine/controls/Tooltips.h"

REGISTER_COMPONENT(MissionsIndicator);

namespace {

constexpr float ShownHeight = 270, HiddenHeight = -200;

// 999,999 is still written in full; 1,000,000 is the first count to be shortened.
std::string Shortened(std::int64_t count) {
  return count > 999'999 ? Utils::ToNumberFormatted(count, 3) : ToText(count, "N0");
}

// Divides as double, since a float is exact only up to 16,777,216. 3 of 4 gives 0.75, and a total
// of zero gives an empty bar.
float ShareOf(std::int64_t done, std::int64_t all) {
  return all > 0 ? static_cast<float>(static_cast<double>(done) / static_cast<double>(all)) : 0;
}

}  // namespace

void MissionsIndicator::OnStart() {
  neighbours::onMissionsActive.Add(this, &MissionsIndicator::CheckStatus);
  neighbours::onMissionsPopupOpened.Add(this, &MissionsIndicator::CloseTooltip);
  CheckStatus();
}

void MissionsIndicator::CheckStatus() {
  bool isEnabled = neighbours::areMissionsEnabled();
  MissionsRoyaleButton->GetObject().Parent()->SetActive(isEnabled);
  if (!isEnabled) return;
  // Leaving the event here keeps the presses below from being bound again. While missions are
  // disabled the handler stays on it.
  neighbours::onMissionsActive.RemoveAllOf(this);
  neighbours::onUncollectedMissionsChanged.AddOnly(this, &MissionsIndicator::ShowCount);
  ShowCount(neighbours::countUncollectedMissions());
  _tooltipState = false;
  Tooltips::SlideBack(_slide, MissionsRoyaleTooltipTransform, HiddenHeight, true);
  for (auto& button : {MissionsRoyaleButton, MissionsRoyaleTooltipButton})
    button->OnPress.Add([] { neighbours::openMissionsTab(); });
}

void MissionsIndicator::ShowCount(int uncollected) {
  if (!MissionsRoyaleNotificationObject) return;
  MissionsRoyaleNotificationObject->SetActive(uncollected > 0);
  MissionsRoyaleNotificationText->Set(std::to_string(uncollected));
}

void MissionsIndicator::Write(const MissionProgress& task) {
  neighbours::loadMissionBackground(task.isPremium, {this, [this](SpritePtr background) {
                                                       // A null sprite leaves the picture that is there.
                                                       if (background)
                                                         MissionsRoyaleMissionBackgroundImage->SetSprite(background);
                                                     }});
  MissionsRoyaleMissionText->Set("- " + task.title + "<color=#00e4ff>" + task.text + "<color=#ffffff> -");
  MissionsRoyaleMissionProgressText->Set(Shortened(task.num - task.numLeft) + " / " + Shortened(task.num));
}

// The bar shows the last step being made.
void MissionsIndicator::ShowTooltip(const MissionProgress& task) {
  if (std::exchange(_tooltipState, true)) return;
  Write(task);
  std::int64_t done = task.num - task.numLeft;
  _progress.Kill();
  // With num 10 and numLeft 7, done is 3: the bar starts at 0.2 and later fills to 0.3.
  MissionsRoyaleMissionProgressImage->SetFill(ShareOf(done - 1, task.num));
  MissionsRoyaleCompletedCanavsGroup->SetAlpha(0);
  Tooltips::SlideOut(_slide, MissionsRoyaleTooltipTransform, ShownHeight);
  Sequence progress(this);
  progress.Wait(Tooltips::Seconds + 0.5)
      .Append(Tween::Fill(MissionsRoyaleMissionProgressImage, ShareOf(done, task.num), 0.6));
  if (task.isComplete) progress.Wait(0.5).Append(Tween::Fade(MissionsRoyaleCompletedCanavsGroup, 1, 0.5));
  _progress = progress;
}

void MissionsIndicator::CloseTooltip() {
  if (std::exchange(_tooltipState, false)) Tooltips::SlideBack(_slide, MissionsRoyaleTooltipTransform, HiddenHeight);
}
