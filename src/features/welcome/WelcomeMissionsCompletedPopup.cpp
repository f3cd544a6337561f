/*
 * Shows one completed mission and has its reward collected through the button. initPopup fills the
 * view and keeps the mission's activityLogID, which ClosePopup sends through
 * WelcomeMissionsManager. A good answer lets the popup leave after two seconds. A first failure
 * gives the button back, and a second one catches up with the server and leaves.
 */
#include "features/welcome/WelcomeMissionsCompletedPopup.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/welcome/WelcomeMissionsManager.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"

namespace Vora::WelcomeMissons {

REGISTER_COMPONENT(WelcomeMissionsCompletedPopup);

void WelcomeMissionsCompletedPopup::initPopup(const AnyData& data) {
  Mission mission = data.As<WelcomeMissions::WelcomeMissionTask>();
  if (!mission) return DestroyPopup();
  _missionId = mission->activityLogID;
  ClientEventsHandler::SendEvent(FTUEEvents::FTUEMissionsImpression);
  auto task = WelcomeMissionsManager::Describe(mission, 140);
  _avatarImage->SetSprite(WelcomeMissionsManager::GetAvatarSprite());
  _missionText->Set(task.text);
  _missionIcon->SetSprite(task.icon);
  _rewardAmountText->Set(ToText(mission->reward, "N0"));
  _popupAnimator->SetTrigger(START);
  _collectButton->OnPress.Add(this, &WelcomeMissionsCompletedPopup::ClosePopup);
  if (_missionCompletedSoundControl) VoraSoundManager::Instance->PlayClip(_missionCompletedSoundControl);
}

void WelcomeMissionsCompletedPopup::ClosePopup() {
  // The button's state is the guard against sending the same mission twice, since ClosePopup is
  // public and may run without a press.
  if (!_collectButton->IsInteractable()) return;
  ClientEventsHandler::SendEvent(FTUEEvents::FTUEMissionsExitClick);
  if (_missionId.empty()) {
    log::Error("WelcomeMissionsCompletedPopup: 'activityLogID' is NULL or EMPTY!");
    return DestroyPopup();
  }
  // Stays off from here on, unless OnCollectFailed turns it on for the one retry.
  _collectButton->SetInteractable(false);
  WelcomeMissionsManager::Instance->SendMissionCompletedData(
      _missionId,
      {this,
       [this] {
         After(2, this, {this, &WelcomeMissionsCompletedPopup::Leave});
       }},
      _collectButton->GetObject(), {this, &WelcomeMissionsCompletedPopup::OnCollectFailed});
}

// One more try; then the player may go on, and the next login offers the reward again. Or only the answers were lost.
void WelcomeMissionsCompletedPopup::OnCollectFailed() {
  // exchange returns the old value, so the first failure reads false and offers a retry, and the
  // second reads true and goes on to CatchUp.
  if (!std::exchange(_hasFailed, true)) {
    _collectButton->SetInteractable(true);
    UIlogic::TellOfRefusal();
    return;
  }
  WelcomeMissionsManager::Instance->CatchUp();
  Leave();
}

}  // namespace Vora::WelcomeMissons
