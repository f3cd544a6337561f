// The pet's place in the lobby: a locked egg at first, then one to hatch, and then the pet itself, which asks for
// cookies when it is sleepy.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"
#include "features/pets/PetLogic.h"

namespace Vora::Pets {

class PetsPodium : public VoraMonoton<PetsPodium> {
 protected:
  void OnStart() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  static constexpr int COOKIE_BUBBLE_TIMEOUT_SECONDS = 60;

  void OnPetsDataUpdatedEventHandler();
  void CheckForEggLockedFeatureUI();
  void HatchEgg();
  void InitPetObject();
  void CreatePetObject(Ref<PetLogic> original);
  void OpenPetMainScreen();
  void UpdatePetState();

  void CheckForCookieBubbleAndTutorial();
  void HideCookieBubble();
  Routine AskForCookies();
  Routine ShowFinalTutorial();
  void OnGameplayTutorialLoaded(Ref<Object> original);
  void DestroyTutorialObject();

  Ref<Object> _petContainer, _featureLockedUI, _eggButton;
  Ref<Animator> _cookieBubbleAnimator;
  Ref<Text> _petNameText, _unlocksAtLevelText;

  Ref<PetLogic> _petObject;
  Ref<Object> _loadedTutorialObject;
  Routine _bubbleSequence, _tutorialSequence;
  BOOST_DESCRIBE_CLASS(PetsPodium, (Component), (), (),
                       (_petContainer, _featureLockedUI, _eggButton, _cookieBubbleAnimator, _petNameText,
                        _unlocksAtLevelText, HatchEgg))
};

}  // namespace Vora::Pets
