// A pet on the screen: shows its energy as a loop, plays what happens once, and returns to the loop.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Animator.h"
#include "features/pets/PetsUtils.h"
#include "ui/widgets/VoraButton.h"

namespace Vora::Pets {

// The pet's voice: one sound for each animation, one at a time.
class PetSounds : public Component {
 public:
  bool DisableSounds = false;

  void PlayPetSound(const std::string& soundName);
  void StopAllPetSounds();

 private:
  std::vector<SoundControlPtr> _petSoundsControl;
  SoundControlPtr _previousSoundControl;
  BOOST_DESCRIBE_CLASS(PetSounds, (Component), (), (), (_petSoundsControl))
};

class PetLogic : public Designed {
 public:
  // Each is a trigger, a clip and a sound.
  static constexpr const char *WAKE_UP = "WakeUp", *SLEEPY = "Sleepy", *PLAYFUL = "Playful", *ENERGIZED = "Energized",
                              *GIGGLING = "Giggling", *EATING_1 = "Eating_1", *EATING_2 = "Eating_2";

  PetEnergyState CurrentState = PetEnergyState::NONE;
  bool PlayfulOnlyAnimation = false;
  bool IsPlayingAnimation() const { return _isPlayingAnimation; }  // one that ends; changes of state wait for it

  // Both give seconds, and -1 when nothing was played.
  float PlayAnimation(const std::string& name);
  float FeedCookie();
  void DoTickle();
  void SetPetState(PetEnergyState state);
  void PlayCurrentStateAnimation();
  void DisplayPetEnergized() { UpdateEnergyAnimation(PetEnergyState::Energized); }
  float GetAnimationDuration(const std::string& name) const;

  void OverridePetButtonCallback(const Action<>& onTap);
  void DisableSounds();

  // A copy of the template takes the place of what the container held.
  static Ref<PetLogic> Place(const Ref<PetLogic>& original, const Ref<Object>& container, const std::string& suffix);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void UpdateEnergyAnimation(PetEnergyState state);
  void ResetAnimationToCurrentState(float seconds);

  Ref<VoraButton> _mainButton;
  bool _isPlayingAnimation = false, _isPlayedEating1 = false, _isTransitionFromEnergized = false;
  Job animationJob, updateAnimationJob;
  BOOST_DESCRIBE_CLASS(PetLogic, (Designed), (), (), (_mainButton, PlayfulOnlyAnimation))
};

}  // namespace Vora::Pets
