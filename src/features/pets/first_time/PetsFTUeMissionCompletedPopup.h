// Lets the player collect a finished mission, which is its data.
#pragma once

#include "engine/motion/Animator.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "kit/OpenPopupCommand.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"
#include "ui/widgets/VoraButton.h"

namespace Vora::Pets {

// Carries one mission to its pop-up. The setters return the command itself, so that a caller can
// chain them before Execute().
class OpenMissionCompletedPopupCommand : public OpenPopupCommand<OpenMissionCompletedPopupCommand> {
 public:
  using Self = OpenMissionCompletedPopupCommand;
  // The service counts, removes and abandons the queued pop-up by this same name.
  static constexpr const char* PopupName = "PETS_FTUE_MISSION_COMPLETED_POPUP";
  explicit OpenMissionCompletedPopupCommand(Mission mission) : _completedTaskData(std::move(mission)) {}
  Self& SetPopupOpenState(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  // Decides only between Wait::Shown and Wait::Unseen in InternalExecute.
  Self& WithShowLoadingScreen(bool isShown) { return Set(_showLoadingScreen, isShown); }

 private:
  void InternalExecute() override;
  void OnFailed() override;

  Mission _completedTaskData;
  bool _showLoadingScreen = false;
};

class PetsFTUeMissionCompletedPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;  // it pays

 private:
  // Pays out a completion that is still untold, with no object for the coins to fly from. After a
  // collection nothing is left, and the call does nothing.
  void OnRemoved() override { Missions().PayUntold({}); }
  void OnCollect();
  void OnCompleted(MissionCompletion);
  void OnFailed();

  Ref<Animator> _collectAnimator;
  Ref<Image> _missionIcon, _missionRewardImage;
  Ref<Text> _missionText, _missionRewardText;
  Ref<VoraButton> _collectButton, _closeButton;  // the second shows after a failure
  SoundControlPtr _missionCompletedSoundControl;
  // A field missing from this list stays unknown to code that walks the described members.
  BOOST_DESCRIBE_CLASS(PetsFTUeMissionCompletedPopup, (PopupBase), (), (),
                       (_collectAnimator, _missionIcon, _missionRewardImage, _missionText, _missionRewardText,
                        _collectButton, _closeButton, _missionCompletedSoundControl))
};

// Shared with the missions panel, which shows the same icon and reward.
SpritePtr IconOf(const PetsFTUeMissionTask& mission);
void ShowReward(const PetsFTUeMissionTask& mission, const Ref<Image>& picture, const Ref<Text>& amount);

}  // namespace Vora::Pets
