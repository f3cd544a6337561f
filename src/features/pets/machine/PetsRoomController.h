// The pet beside a machine: its energy, what it says, and a button that feeds it.
#pragma once

#include "features/pets/PetLogic.h"

namespace Vora::Pets {

// Holds no counts or energy of its own but reads them from the service at each redraw, so updates
// missed while inactive cost nothing.
class PetsRoomController : public Designed {
 public:
  Ref<Object> GetIncomingPrizesTarget() const { return _incomingPrizeTarget; }
  void ToggleCookieButtonAnimator(bool showCookie);  // a treat is on its way
  void StartActivationExperience() { _activationAnimator->SetTrigger("Start"); }
  void SetPetEnergized();
  void TogglePetObject(bool isShown);

 protected:
  void OnCreated() override;
  void OnStart() override;
  void OnEnabled() override { OnDataUpdated(); }

 private:
  void OnDataUpdated();
  void OnEnergyStateUpdated();
  void LoadPet();
  void ThinkOfCookies();
  void ShowJuiceFace();
  void ShowTreats();
  void OnPetClicked();
  void OnCookieClicked();

  // Shows the number of cookies, or of juices while _showsJuice is set; a press feeds a cookie in
  // both cases.
  Ref<VoraButton> _cookieButton;
  Ref<Object> _cookieParticleSystem, _incomingPrizeTarget, _petContainer;
  Ref<Animator> PetsRoomAnimator, _toggleCookieButtonAnimator, _activationAnimator, _cookieThinkingBubbleAnimator;
  Ref<Text> _petText;
  Ref<Image> _petEnergyBarImage;
  SoundControlPtr _incomingPrizeSound;

  // Empty until LoadPet has placed the pet, so whatever can run earlier has to test it.
  Ref<PetLogic> _petObject;
  // Set for the two seconds of the juice face, and read by ShowTreats to choose the count.
  bool _showsJuice = false;
  // Kept so that a new juice can cancel the pending return to the cookie.
  Job _toggleCookieButtonAnimatorJob;
  BOOST_DESCRIBE_CLASS(PetsRoomController, (Designed), (), (),
                       (_cookieButton, _cookieParticleSystem, _incomingPrizeTarget, _petContainer, PetsRoomAnimator,
                        _toggleCookieButtonAnimator, _activationAnimator, _cookieThinkingBubbleAnimator, _petText,
                        _petEnergyBarImage, _incomingPrizeSound))
};

}  // namespace Vora::Pets
