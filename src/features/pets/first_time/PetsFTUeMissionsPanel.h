// The current mission beside a machine: as a side button, and as the panel that this slides in. Both have a TaskRow.
#pragma once

#include <set>

#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "player/buttons/MachinePanel.h"
#include "player/buttons/SideButtonBase.h"

namespace Vora::Pets {

// Holds no mission itself; it draws the one that the service hands over.
class PetsFTUeMissionsSideButton : public SideButtonBase {
 public:
  void OnButtonClickedHandler() override;

 protected:
  void OnStart() override;

 private:
  void Show(const Mission& mission);

  Ref<Text> _timerText;
  BOOST_DESCRIBE_CLASS(PetsFTUeMissionsSideButton, (SideButtonBase), (), (), (_timerText))
};

class PetsFTUeMissionsPanel : public MachinePanel {
 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  // Counted from the Start trigger; the time for the closing animation comes on top.
  static constexpr double TEXT_BUBBLE_DURATION = 15;

  void UpdateMissionUI(const Mission& mission);
  void OfferPrizeAgain();
  void SwitchFace(bool toMission);
  void CheckForBubble();
  Routine SpeakWhenQueueIsIdle(int uniqueId);
  Routine TeachWhenAtRest();
  void ShowBubble(int uniqueId);
  void CheckForGameplayTutorial();

  Ref<Image> _missionRewardImage;
  Ref<Text> _missionRewardText, _timerText, _dynamicTextBubbleText;
  Ref<Animator> _missionAnimatorUI, _dynamicTextBubbleAnimator;

  // Lives only as long as the panel, so a new panel may show the same bubbles again.
  std::set<int> viewedDynamicTextsBubbles;
  // Two handles, because a new mission ends the first wait but not the second.
  Routine _speaking, _teaching;
  // The pending step of the bubble's end: first the End trigger, then the hiding.
  Job _bubbleEnd;
  // Copied onto the main canvas, not below the panel, so OnDestroyed has to remove it.
  Ref<Object> _tutorial;
  BOOST_DESCRIBE_CLASS(PetsFTUeMissionsPanel, (MachinePanel), (), (),
                       (_missionRewardImage, _missionRewardText, _timerText, _dynamicTextBubbleText, _missionAnimatorUI,
                        _dynamicTextBubbleAnimator))
};

}  // namespace Vora::Pets
