/*
 * Shows the current mission beside a slot machine, turns its display between reward and mission,
 * and has the host say a line for a mission once. Updates come from the manager's event into
 * UpdateMissionUI, which also asks for a speech bubble. CheckForBubble holds the mission's number,
 * and ShowHeldBubble says its line when no popup is in the way, which is why it also runs after a
 * popup is destroyed.
 */
#include "features/welcome/WelcomeMissionsPanel.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "records/ShownScene.h"
#include "slots/engine/SlotEvents.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace Vora::WelcomeMissons {

REGISTER_COMPONENT(WelcomeMissionsPanel);

void WelcomeMissionsPanel::OnStart() {
  _dynamicTextBubbleAnimator->GetObject().SetActive(false);
  WelcomeMissionsManager::OnUpdatedCurrentMissionTaskDataEvent.Add(this, &WelcomeMissionsPanel::UpdateMissionUI);
  WelcomeMissionsManager::OnCompletedAllWelcomeMissionsEvent.Add(this, [this] { closeButton->Press(); });
  PopupManager::Instance->OnPopupDestroyed.Add(this, &WelcomeMissionsPanel::ShowHeldBubble);
  // CheckForBubble refuses outside a slot scene, so a mission that came too early gets another
  // chance here.
  SlotEvents::OnSlotReady.Add(this, [this] {
    if (auto mission = WelcomeMissionsManager::GetCurrentMissionData()) CheckForBubble(mission->uniqueId);
  });
  // Catches up with a mission announced before this panel had subscribed.
  if (auto mission = WelcomeMissionsManager::GetCurrentMissionData()) UpdateMissionUI(mission);
}

void WelcomeMissionsPanel::UpdateMissionUI(const Mission& mission) {
  if (!mission)
    return log::logMsg(
        LogLevel::Error,
        "WelcomeMissionsPanel: Error in 'UpdateMissionUI' -> Trying to update UI with a NULL mission object!");
  Get<TaskRow>()->Show(WelcomeMissionsManager::Describe(mission, 240, WelcomeMissionsManager::Lines::Three));
  CheckForBubble(mission->uniqueId);
  _avatarImage->SetSprite(WelcomeMissionsManager::GetAvatarSprite());
  _missionRewardTextAmount->Set(Utils::ToNumberFormatted(mission->reward, 3));
  // A running routine is left alone, since a restart at each progress update would keep going back
  // to the reward.
  if (!_faces.IsRunning()) _faces = Start(this, SwitchFaces());
}

// The reward's face for a moment, then the mission's for longer.
Routine WelcomeMissionsPanel::SwitchFaces() {
  // Starts with the reward for 3 seconds, then the mission for 10, so a round takes 13. The loop
  // ends when the animator is gone.
  for (bool showsMission = false; _missionAnimatorUI; showsMission = !showsMission) {
    Utils::ResetAllAnimatorTriggers(_missionAnimatorUI);
    _missionAnimatorUI->SetTrigger(SWITCH_UI);
    _missionAnimatorUI->SetBool("ShowsMission", showsMission);
    co_await Seconds(showsMission ? 10 : 3);
  }
}

void WelcomeMissionsPanel::CheckForBubble(int uniqueId) {
  if (!ShownScene::IsSlot() || uniqueId < 0 || viewedDynamicTextsBubbles.contains(uniqueId)) return;
  _heldBubble = uniqueId;
  ShowHeldBubble();
}

void WelcomeMissionsPanel::ShowHeldBubble() {
  if (!_heldBubble || PopupManager::CheckForPopupsCount() > 0 || PopupManager::currentShownPopup) return;
  // Emptied before the text is looked up, so a mission without a text is dropped and not tried
  // again after the next popup.
  int uniqueId = *std::exchange(_heldBubble, std::nullopt);
  std::string text = WelcomeMissionsManager::GetMissionDynamicTextByID(uniqueId);
  if (text.empty() || !viewedDynamicTextsBubbles.insert(uniqueId).second) return;
  // Otherwise the older routine would go on and hide the new bubble at its own end.
  _bubble.Stop();
  _bubble = Start(this, ShowBubble(text));
}

// The text is taken by value because the routine outlives the caller's local string.
Routine WelcomeMissionsPanel::ShowBubble(std::string text) {
  _dynamicTextBubbleText->Set(text);
  _dynamicTextBubbleAnimator->GetObject().SetActive(true);
  _dynamicTextBubbleAnimator->SetTrigger(START);
  co_await Seconds(TEXT_BUBBLE_DURATION);
  _dynamicTextBubbleAnimator->SetTrigger(END);
  co_await Seconds(Utils::GetAnimationDuration(_dynamicTextBubbleAnimator, "TextBubble_Intro"));
  _dynamicTextBubbleAnimator->GetObject().SetActive(false);
}

}  // namespace Vora::WelcomeMissons
