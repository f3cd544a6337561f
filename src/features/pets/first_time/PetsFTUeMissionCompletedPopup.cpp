/*
 * Opens and runs the pop-up in which the player collects a finished mission. The command loads the
 * template and hands the mission over as data; initPopup fills the texts and pictures from it and
 * wires the two buttons. A press on collect goes to Missions().CompleteCurrentMission, whose
 * result comes back in OnCompleted or OnFailed. Success presses the close button by itself,
 * failure shows it to the player.
 */
#include "features/pets/first_time/PetsFTUeMissionCompletedPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsUtils.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "player/prizes/IconsManager.h"
#include "records/AssetBundleControllerType.h"
#include "screens/ConnectionPopups.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsFTUeMissionCompletedPopup);

SpritePtr IconOf(const PetsFTUeMissionTask& mission) {
  return IconsManager::Instance->GetMissionSpriteByID(mission.id, mission.iconVar);
}

void ShowReward(const PetsFTUeMissionTask& mission, const Ref<Image>& picture, const Ref<Text>& amount) {
  // Without a prize, picture and text keep what the template shows; of several prizes only the
  // first is shown.
  if (mission.availablePrizesData.empty()) return;
  auto [text, sprite] = AvailablePrizesUtils::ConvertAvailablePrizeData(mission.availablePrizesData.front());
  amount->Set(text);
  picture->SetSprite(sprite);
}

void OpenMissionCompletedPopupCommand::InternalExecute() {
  Open({.package = PackageType::PETS_FTUE,
        .templateName = "PetsMissionsCompletedPopup",
        .request = Popup::New()
                       ->WithName(PopupName)
                       ->WithData(_completedTaskData)
                       ->WithNotification(PopupShowNotification::All)
                       ->WithBlackBackground(true),
        .wait = _showLoadingScreen ? Wait::Shown : Wait::Unseen,
        .isOwed = true});
}

void OpenMissionCompletedPopupCommand::OnFailed() {
  log::Error("OpenMissionCompletedPopupCommand: HandleOnError() - Failed To Load Bundle");
}

void PetsFTUeMissionCompletedPopup::initPopup(const AnyData& data) {
  auto mission = data.As<PetsFTUeMissionTask>();
  // Without a mission in the data the pop-up goes before any button is wired.
  if (!mission) return DestroyPopup();
  _missionText->Set(Missions().GetMissionDescriptionByID(mission->id, mission->num, 140, false));
  _missionIcon->SetSprite(IconOf(*mission));
  ShowReward(*mission, _missionRewardImage, _missionRewardText);
  Get<Animator>()->SetTrigger(START);
  _collectButton->OnPress.Add(this, &PetsFTUeMissionCompletedPopup::OnCollect);
  _closeButton->OnPress.Add(this, [this] { DestroyAfterOutro(Get<Animator>(), "Popup_ScaleUpWithRotation_Outro"); });
  PlayEffect(_missionCompletedSoundControl);
}

void PetsFTUeMissionCompletedPopup::ClosePopup() {
  // As long as the close button is hidden, closing means pressing collect, so the prize isn't
  // lost. While a request runs collect is locked, and the call does nothing.
  auto& wayOut = _closeButton->GetObject().IsActive() ? _closeButton : _collectButton;
  if (wayOut->IsInteractable()) wayOut->Press();
}

void PetsFTUeMissionCompletedPopup::OnCollect() {
  // Locked before the call, not after it: CompleteCurrentMission may fail at once, and OnFailed
  // must have the last word on the button.
  _collectButton->SetInteractable(false);
  Missions().CompleteCurrentMission(_collectButton->GetObject(), {this, &PetsFTUeMissionCompletedPopup::OnCompleted},
                                    {this, &PetsFTUeMissionCompletedPopup::OnFailed});
}

void PetsFTUeMissionCompletedPopup::OnCompleted(MissionCompletion) {
  _collectAnimator->SetTrigger("Collect");
  After(2, this, [this] { _closeButton->Press(); });
}

void PetsFTUeMissionCompletedPopup::OnFailed() {
  log::Error("PetsFTUeMissionCompletedPopup: Server Response Error Received, Failed To Complete Mission ");
  // Collect may be tried again, and from now on ClosePopup takes the close button, which asks the
  // server for nothing.
  _collectButton->SetInteractable(true);
  _closeButton->GetObject().SetActive(true);
  UIlogic::TellOfRefusal();
}

}  // namespace Vora::Pets
