// The game's button: the engine's, with the sound, the press animation and the vibration that every tap has.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

class GameSounds;
namespace engine {
class SoundClip;
}

namespace Scripts::Helper {

// Templates get it wherever they say <button>. It answers every tap that reaches it, also while it is switched off:
// then nothing is pressed, but it sounds and moves.
class VoraButton : public Button {
 public:
  static constexpr const char* DEF_CLICK_SOUND = "press";

  std::shared_ptr<SoundClip> ClickAudioClip;  // heard with OverrideDefaultSound
  Ref<Animator> BtnAnimator;                  // none: the button's own
  bool DisableRaycastAfterClick = false;      // takes one tap, until its owner lets it take touches again
  bool DisableBtnSound = false;
  bool OverrideDefaultSound = false;
  bool PlayVibrationOnClick = false;
  bool AddAnimatorToBtn = false;  // the animator gets the press trigger
  bool AddChildText = false;      // the text follows the button's state
  float OverrideSoundVolume = 0.3f;
  std::string PressAnimTrigger = "Press";
  Ref<Text> ChildText;
  Ref<FadeGroup> CanvasGroup;
  Ref<Object> OptionableGameObject;

  void SetChildTextToTxt(const std::string& text);
  void SetCanvasGroupRayCast(bool takesTouches);
  void SetOptionableObjActiveState(bool isActive);

  void CheckWhichClickSoundToPlay();
  void PlayCustomClickSound();
  void PlayDefaultClickSound();
  void PlaySound(const std::string& soundName);
  void TryToPlayPressAnim();
  void TryPlayVibration();
  void DoStateTransitionForChildTexts(ButtonState state);

  void OnTap(const Touch& touch) override;

 protected:
  void OnStart() override;
  void OnStateChange(ButtonState state) override;

 private:
  Ref<GameSounds> _gameSounds;  // as it was when the button started
  Ref<Graphic> _targetGraphic;
  BOOST_DESCRIBE_CLASS(VoraButton, (Button),
                       (ClickAudioClip, BtnAnimator, DisableRaycastAfterClick, DisableBtnSound, OverrideDefaultSound,
                        PlayVibrationOnClick, AddAnimatorToBtn, AddChildText, OverrideSoundVolume, PressAnimTrigger,
                        ChildText, CanvasGroup, OptionableGameObject),
                       (), ())
};

}  // namespace Scripts::Helper

using Scripts::Helper::VoraButton;
