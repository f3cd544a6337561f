/*
 * Adds a click sound, a press animation, vibration and a child text in the colour of the state to
 * the plain button. A tap plays the sound, lets the base class do the press and, if the button is
 * still there, goes on with the rest.
 */
#include "ui/widgets/VoraButton.h"

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Device.h"
#include "sound/GameSounds.h"

namespace Scripts::Helper {

REGISTER_COMPONENT(VoraButton);
// The initializer does the work as the program starts; nothing reads the value.
[[maybe_unused]] static const bool isTheGamesButton = Template::UseInstead("Button", "VoraButton");

void VoraButton::OnStart() {
  Button::OnStart();
  // Taken once: if there are no sounds yet at this moment, the button stays silent later too.
  _gameSounds = GameSounds::GeneralSoundsInstance;
  _targetGraphic = Get<Graphic>();
  // State changes before this point found no graphic and left the text alone, so the present state
  // is applied now.
  DoStateTransitionForChildTexts(State());
}

void VoraButton::OnStateChange(ButtonState state) {
  Button::OnStateChange(state);
  if (AddChildText) DoStateTransitionForChildTexts(state);
}

void VoraButton::DoStateTransitionForChildTexts(ButtonState state) {
  if (_targetGraphic && ChildText) ChildText->color = colors.Of(state);
}

void VoraButton::OnTap(const Touch& touch) {
  CheckWhichClickSoundToPlay();  // first, since the press may close the screen
  Button::OnTap(touch);
  // The press may have destroyed the button, and then none of its members may be touched.
  if (!IsAlive()) return;
  TryToPlayPressAnim();
  TryPlayVibration();
  // Set at each tap: with DisableRaycastAfterClick the first tap is also the last that this
  // graphic takes.
  if (auto image = target ? target : Get<Graphic>()) image->takesTouches = !DisableRaycastAfterClick;
}

// ---- Sound

void VoraButton::CheckWhichClickSoundToPlay() {
  if (!GameSounds::GeneralSoundsInstance) return;
  OverrideDefaultSound ? PlayCustomClickSound() : PlayDefaultClickSound();
}

void VoraButton::PlayCustomClickSound() {
  // An override without a clip means silence, not the default sound.
  if (!ClickAudioClip || DisableBtnSound || !_gameSounds) return;
  // Sounds are played by name, so the clip is added under its own name first.
  _gameSounds->AddSound(SOUNDS_NAMES::other, ClickAudioClip->name, ClickAudioClip, false, OverrideSoundVolume);
  PlaySound(ClickAudioClip->name);
}

void VoraButton::PlayDefaultClickSound() {
  if (!OverrideDefaultSound && !DisableBtnSound) PlaySound(DEF_CLICK_SOUND);
}

void VoraButton::PlaySound(const std::string& soundName) {
  if (_gameSounds) _gameSounds->PlaySound(SOUNDS_NAMES::other, soundName);
}

// ---- The rest of what a tap does

void VoraButton::TryToPlayPressAnim() {
  auto animator = BtnAnimator ? BtnAnimator : Get<Animator>();
  // The press may have hidden the button without destroying it; then no animation is triggered.
  if (animator && AddAnimatorToBtn && GetObject().IsActiveInScene()) animator->SetTrigger(PressAnimTrigger);
}

void VoraButton::TryPlayVibration() {
  if (PlayVibrationOnClick) Device::Vibrate();
}

void VoraButton::SetChildTextToTxt(const std::string& text) {
  if (ChildText) ChildText->Set(text);
}

void VoraButton::SetCanvasGroupRayCast(bool takesTouches) {
  if (CanvasGroup) CanvasGroup->takesTouches = takesTouches;
}

void VoraButton::SetOptionableObjActiveState(bool isActive) {
  if (OptionableGameObject) OptionableGameObject->SetActive(isActive);
}

}  // namespace Scripts::Helper
