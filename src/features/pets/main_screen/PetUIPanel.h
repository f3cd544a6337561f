// The pet's name and energy, and what its trick and its perk are worth.
#pragma once

#include "core/Names.h"
#include "engine/basics/Guid.h"
#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"

namespace Vora::Pets {

// Panel that draws the selected pet and keeps no copy of its data. Apart from PointAtEnergy it is
// driven by the service's events, its timer and animation events, with the listeners set up in
// OnStart. OnDataUpdated calls the three methods declared after it, and ShowEnergy also runs by
// itself on the timer's ticks. SetTrickTexts and SetPerkTexts stand apart, as they follow the
// animation.
class PetUIPanel : public Designed {
 public:
  void PointAtEnergy();  // a full pet leaves its cookie

 protected:
  void OnStart() override;

 private:
  // These must match the trigger names in the animators: the first goes to the text animator, the
  // other two to the perk widget's.
  static constexpr const char *LevelUpTrigger = "LevelUp", *MoreInfoPerkWidgetStartTrigger = "Start",
                              *MoreInfoPerkWidgetEndTrigger = "End";

  void OnDataUpdated();
  void ShowEnergy();
  void ShowCountdown();
  void Highlight();
  void SetTrickTexts();
  void SetPerkTexts();
  void OnPerkUpdated();
  void TogglePerkMoreInfoWidget();

  Ref<Animator> _petTextAnimator, _moreInfoPerkWidgetAnimator;
  Ref<Text> _petNameText, _juiceHeadText, _petEnergyText, _petStateTimerHeadline, _petEnergyTimerText;
  Ref<Text> _petTrickHeadlineText, _petTrickDescriptionText, _petTrickNextLevelText;
  Ref<Text> _petPerkHeadlineText, _petPerkDescriptionText, _petPerkNextLevelText;
  Ref<Text> _moreInfoPetPerkDescriptionText, _moreInfoPetPerkNextLevelText, _moreInfoBestStampText,
      _moreInfoNextBestStampText;
  Ref<Object> _petTrickActiveParticles, _petPerkActiveParticles, _petEnergyBarBoltsEffect;
  Ref<FadeGroup> _petTrickInfoCanvasGroup, _petPerkInfoCanvasGroup;
  Ref<Image> _petEnergyBarImage;

  // The running countdown; ShowCountdown empties it before it sets another.
  Guid _timerGuid;
  // Changed by TogglePerkMoreInfoWidget alone. It starts closed, so the first toggle sends
  // "Start".
  bool _isPerkMoreInfoWidgetOpen = false;
  BOOST_DESCRIBE_CLASS(PetUIPanel, (Designed), (), (),
                       (_petTextAnimator, _moreInfoPerkWidgetAnimator, _petNameText, _juiceHeadText, _petEnergyText,
                        _petStateTimerHeadline, _petEnergyTimerText, _petTrickHeadlineText, _petTrickDescriptionText,
                        _petTrickNextLevelText, _petPerkHeadlineText, _petPerkDescriptionText, _petPerkNextLevelText,
                        _moreInfoPetPerkDescriptionText, _moreInfoPetPerkNextLevelText, _moreInfoBestStampText,
                        _moreInfoNextBestStampText, _petTrickActiveParticles, _petPerkActiveParticles,
                        _petEnergyBarBoltsEffect, _petTrickInfoCanvasGroup, _petPerkInfoCanvasGroup, _petEnergyBarImage,
                        TogglePerkMoreInfoWidget))
};

}  // namespace Vora::Pets
