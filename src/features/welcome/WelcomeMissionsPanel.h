// Beside a machine: the current welcome mission, its reward, and the host with a word for each mission.
#pragma once

#include <set>

#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "features/welcome/WelcomeMissionsManager.h"
#include "player/buttons/MachinePanel.h"

namespace Vora::WelcomeMissons {

// The mission itself is shown by the TaskRow beside it.
class WelcomeMissionsPanel : public MachinePanel {
 protected:
  void OnStart() override;

 private:
  static constexpr const char *SWITCH_UI = "Switch", *START = "Start", *END = "End";
  static constexpr double TEXT_BUBBLE_DURATION = 5;

  void UpdateMissionUI(const Mission& mission);
  Routine SwitchFaces();
  void CheckForBubble(int uniqueId);
  void ShowHeldBubble();
  Routine ShowBubble(std::string text);

  Ref<Image> _avatarImage;
  Ref<Animator> _missionAnimatorUI, _dynamicTextBubbleAnimator;
  Ref<Text> _missionRewardTextAmount, _dynamicTextBubbleText;
  std::set<int> viewedDynamicTextsBubbles;
  std::optional<int> _heldBubble;  // until no pop-up is left
  Routine _faces, _bubble;

  BOOST_DESCRIBE_CLASS(WelcomeMissionsPanel, (MachinePanel), (), (),
                       (_avatarImage, _missionAnimatorUI, _dynamicTextBubbleAnimator, _missionRewardTextAmount,
                        _dynamicTextBubbleText))
};

}  // namespace Vora::WelcomeMissons
