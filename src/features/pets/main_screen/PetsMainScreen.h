// Where the player looks after the pet: feeds it, gives it juice, tickles it, and sees it grow.
#pragma once

#include "engine/drawing/Particles.h"
#include "features/pets/PetAssets.h"
#include "kit/OpenPopupCommand.h"
#include "ui/PopupBase.h"

namespace Vora::Pets {

// A name is enough here because the screen holds just a Ref to this type; code that reaches into
// the tutorial needs its full definition.
class PetsTutorial;

// The command hands its own type to the base template, so the setters return this type and calls
// can be chained, as the naming pop-up does with With(ADD_AND_SHOW_NEXT).Execute().
class OpenPetsMainScreenCommand : public OpenPopupCommand<OpenPetsMainScreenCommand> {
 public:
  OpenPetsMainScreenCommand& With(SHOW_POPUP_STATE state) { return WithShowPopupState(state); }
  // Just keeps the action in the command; nothing is called at this point, so set it before
  // Execute().
  OpenPetsMainScreenCommand& WithPopupClosedCallback(Action<const AnyData&> onClosed) {
    return Set(_onPopupClosedCallback, onClosed);
  }

 private:
  void InternalExecute() override;

  Action<const AnyData&> _onPopupClosedCallback;
};

class PetsMainScreen : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;
  // Named in the description below, unlike the other click handlers, so code that walks the
  // description can find it by name.
  void OnFreeCookiesButtonClicked();

 protected:
  void OnRemoved() override;

 private:
  void Subscribe();
  void BindButtons();
  void SetStoreSigns();
  void Dress(Ref<AdditionalPetAssets> assets);

  void OnDataUpdated();
  void OnEnergyStateUpdated();
  void LoadPet();
  void CheckJuiceButton();
  void OnLevelUp();
  void OnExperienceUpdated();
  void Evolve();
  void ShowEvolution();
  void OnEvolutionClosed();

  void OnCookieClicked();
  void OnJuiceClicked();
  void OnInformationClicked();
  void Tickle();
  void OpenStore(PetStoreTabType tab);

  void CheckForTutorial();
  void StartTutorial(Ref<Object> original);
  void FreeCookieButton();

  Ref<Object> _PetEvolutionPopupPREFAB;
  Ref<VoraButton> _closeButton, _informationButton, _juiceButton, _cookieButton, _cookieSaleButton, _juiceSaleButton,
      _selectPetButton;
  Ref<Particles> _gigglingParticle;
  Ref<Object> _petContainer;
  Ref<Animator> _petPlatformAnimator;
  Ref<Image> _petDynamicPlatformImage, _petDynamicBackgroundImage;
  Ref<Object> _petLevelUpTextExperience, _petMaxLevelTextExperience;
  Ref<Object> _experienceEffectPodiumBack, _experienceEffectPodiumFront;  // copied for each juice
  Ref<Object> _cookieSpecialSaleSign, _juiceSpecialSaleSign, _juiceBeBackSoonSign;
  Ref<Object> _petPostEvolutionTutorialScreenObject;
  SoundControlPtr _consumeJuiceSound, _updatedExperienceProgressBar, _updatedEnergyProgressBar, _levelUpSound,
      _backgroundMusic;

  Ref<PetsTutorial> _petsTutorial;
  Ref<PetLogic> _petObject;
  bool _shouldShowTutorial = false;  // and it is still on its way
  // These start false with a new screen and are left out of the description below, because they
  // are run-time state and not part of the design.
  bool _isNewPet = false, _isFeeding = false, _isDrinking = false, _isEvolving = false, _isClosing = false;
  // Boost.Describe takes members by name: renaming or removing a listed one means changing this
  // list too, or the build fails. _petsTutorial, _petObject and the flags are absent, so code that
  // walks the description does not see them.
  BOOST_DESCRIBE_CLASS(PetsMainScreen, (PopupBase), (), (),
                       (_PetEvolutionPopupPREFAB, _closeButton, _informationButton, _juiceButton, _cookieButton,
                        _cookieSaleButton, _juiceSaleButton, _selectPetButton, _gigglingParticle, _petContainer,
                        _petPlatformAnimator, _petDynamicPlatformImage, _petDynamicBackgroundImage,
                        _petLevelUpTextExperience, _petMaxLevelTextExperience, _experienceEffectPodiumBack,
                        _experienceEffectPodiumFront, _cookieSpecialSaleSign, _juiceSpecialSaleSign,
                        _juiceBeBackSoonSign, _petPostEvolutionTutorialScreenObject, _consumeJuiceSound,
                        _updatedExperienceProgressBar, _updatedEnergyProgressBar, _levelUpSound, _backgroundMusic,
                        OnFreeCookiesButtonClicked))
};

}  // namespace Vora::Pets
