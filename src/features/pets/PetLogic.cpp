/*
 * Plays the pet's animations with their sounds and leads it back to the loop of its energy.
 * PlayAnimation is the common way in, and it stops both jobs; a caller that wants a follow-up must
 * therefore schedule it afterwards. One job returns from eating or giggling, the other goes on
 * from the energized burst. While _isPlayingAnimation is set, a new state is stored but not shown.
 */
#include "features/pets/PetLogic.h"

#include "core/log.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Renderer.h"
#include "features/pets/PetsService.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetSounds);
REGISTER_COMPONENT(PetLogic);

namespace {

void StopEffect(const SoundControlPtr& sound) {
  if (sound && sound->audioclip && VoraSoundManager::Instance) VoraSoundManager::Instance->StopEffect(sound);
}

}  // namespace

void PetSounds::PlayPetSound(const std::string& soundName) {
  if (DisableSounds) return;
  if (_petSoundsControl.empty()) return log::Error("PetSounds: Pet's SoundsControl array is empty!");
  // Looks for the name inside the sound's name, in small letters on both sides, so "Eating_1"
  // finds "pet_eating_1_sfx". The first match wins.
  auto found = std::ranges::find_if(_petSoundsControl, [wanted = SmallLetters(soundName)](auto& sound) {
    return sound && SmallLetters(sound->name).find(wanted) != std::string::npos;
  });
  if (found == _petSoundsControl.end())
    return log::Error("PetSounds: Couldn't find SoundControl for soundName = " + soundName + "!");
  (*found)->loop = false;
  // Stops the sound before and remembers the new one in a single step, so two don't overlap.
  StopEffect(std::exchange(_previousSoundControl, *found));
  PlayEffect(*found);
}

void PetSounds::StopAllPetSounds() {
  StopEffect(std::exchange(_previousSoundControl, {}));
}

Ref<PetLogic> PetLogic::Place(const Ref<PetLogic>& original, const Ref<Object>& container, const std::string& suffix) {
  container->DestroyChildren();
  auto pet = Object::Copy(original, container);
  pet->GetObject().name = original->Name() + suffix;
  Renderer::MakeReady(pet->GetObject());  // it would laugh without a face
  return pet;
}

void PetLogic::OnEnabled() {
  // OnDisabled killed the jobs that would have cleared this, and a flag left over would block
  // feeding and tickling.
  _isPlayingAnimation = false;
  if (PlayfulOnlyAnimation)
    PlayAnimation(PLAYFUL);
  else
    PlayCurrentStateAnimation();
}

void PetLogic::OnDisabled() {
  if (auto sounds = Get<PetSounds>()) sounds->StopAllPetSounds();
  animationJob.Kill();
  updateAnimationJob.Kill();
}

float PetLogic::PlayAnimation(const std::string& name) {
  float seconds = GetAnimationDuration(name);
  // The two loops don't count, since nothing would ever end them.
  _isPlayingAnimation = seconds > 0 && name != PLAYFUL && name != SLEEPY;
  if (seconds < 0) return seconds;
  // A return left over from an earlier animation would cut this one short.
  animationJob.Kill();
  updateAnimationJob.Kill();
  auto animator = Get<Animator>();
  // A trigger that was never used up could otherwise fire later.
  animator->ResetAllTriggers();
  animator->SetTrigger(name);
  if (auto sounds = Get<PetSounds>(); sounds && !_isTransitionFromEnergized) sounds->PlayPetSound(name);
  return seconds;
}

float PetLogic::GetAnimationDuration(const std::string& name) const {
  float seconds = Get<Animator>()->ClipLength(name);
  // A missing clip gives -1, so callers see either a positive length or -1.
  return seconds > 0 ? seconds : -1;
}

void PetLogic::SetPetState(PetEnergyState state) {
  // The state is stored even when an animation holds it back.
  if (std::exchange(CurrentState, state) != state && !_isPlayingAnimation) UpdateEnergyAnimation(state);
}

void PetLogic::PlayCurrentStateAnimation() {
  if (Service().SelectedPet) UpdateEnergyAnimation(CurrentState = Service().SelectedPetState());
}

// Energized is a burst, after which the pet plays on without a sound.
void PetLogic::UpdateEnergyAnimation(PetEnergyState state) {
  using enum PetEnergyState;
  if (state == NONE) return;
  float seconds = PlayAnimation(state == Energized ? ENERGIZED : state == Playful ? PLAYFUL : SLEEPY);
  if (state != Energized) return;
  // If the burst couldn't be played, -1 becomes 0 and the loop follows without a wait.
  updateAnimationJob = After(std::max(seconds, 0.0f), this, [this] {
    _isTransitionFromEnergized = true;
    // A pet that is still energized goes to Playful, so the burst doesn't repeat itself.
    UpdateEnergyAnimation(CurrentState == Sleepy ? Sleepy : Playful);
    _isTransitionFromEnergized = false;
  });
}

float PetLogic::FeedCookie() {
  if (_isPlayingAnimation) return -1;
  // The old value chooses and the flag flips: the first cookie plays EATING_2, the second
  // EATING_1, and so on.
  float seconds = PlayAnimation(std::exchange(_isPlayedEating1, !_isPlayedEating1) ? EATING_1 : EATING_2);
  ResetAnimationToCurrentState(seconds);
  return seconds;
}

void PetLogic::DoTickle() {
  if (!_isPlayingAnimation) ResetAnimationToCurrentState(PlayAnimation(GIGGLING));
}

void PetLogic::ResetAnimationToCurrentState(float seconds) {
  if (seconds <= 0) log::Error("PetLogic: Animation duration can't be 0");
  // Has to follow PlayAnimation, which kills this job.
  animationJob = After(std::max(seconds, 0.0f), this, [this] {
    _isPlayingAnimation = false;
    PlayCurrentStateAnimation();
  });
}

void PetLogic::OverridePetButtonCallback(const Action<>& onTap) {
  // Drops what the button did before, so a tap has just the new effect.
  _mainButton->OnPress.RemoveAll();
  _mainButton->OnPress.Add(onTap);
}

void PetLogic::DisableSounds() {
  auto sounds = Get<PetSounds>();
  if (!sounds) return;
  sounds->StopAllPetSounds();
  sounds->DisableSounds = true;
}

}  // namespace Vora::Pets
