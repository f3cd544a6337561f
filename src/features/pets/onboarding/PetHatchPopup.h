// The egg that the player taps open, between the pets that are still to come.
#pragma once

#include "features/pets/PetAssets.h"
#include "ui/PopupBase.h"

namespace Vora::Pets {

class PetHatchPopup;

// The hand that points at what is to be tapped.
class PetHandView : public Component {
 public:
  void SetActive(bool isShown);

 private:
  Job _hiding;
  BOOST_DESCRIBE_CLASS(PetHandView, (Component), (), (), ())
};

class PetEggHatchView : public Component {
 public:
  void StartHatching() { _started = true; }
  void EggClickPressed();

 protected:
  void OnStart() override;

 private:
  static constexpr const char *SHAKE_TRIGGER = "Shake", *CRACK_TRIGGER = "Crack", *OPEN_TRIGGER = "Open",
                              *RESET_TRIGGER = "Reset";
  static constexpr int CRACKS = 4;

  void Crack();
  void Open();

  Ref<Animator> _animator;
  float _eggFinalHatchTimeout = 15;  // then it opens by itself
  float _eggHatchTimeout = 3;        // after the first crack: then the next tap opens it
  float _eggCrackInterval = 0.5f;

  int _cracks = 0;
  bool _started = false, _expectingCrack = true, _expectingOpen = false, _opened = false;
  Job _timeoutJob;
  BOOST_DESCRIBE_CLASS(PetEggHatchView, (Component), (), (),
                       (_animator, _eggFinalHatchTimeout, _eggHatchTimeout, _eggCrackInterval, EggClickPressed))
};

// One pet on its platform, in the colours of its kind. A template has those of the pictures that it wants.
class PetNest : public Designed {
 public:
  void Show(const std::string& kind);
  const std::string& Kind() const { return _kind; }

 private:
  void Dress(Ref<AdditionalPetAssets> assets);

  std::string _kind;
  Ref<Object> _petContainer;
  Ref<Image> _petPlatformImage, _petRibbonImage, _petNeonImage, _petDarknessImage, _petScreenImage;
  Ref<Image> _petEggWholeImage, _petEggFrontImage, _petEggBackImage, _petEggsShardsImage;
  BOOST_DESCRIBE_CLASS(PetNest, (Designed), (), (),
                       (_kind, _petContainer, _petPlatformImage, _petRibbonImage, _petNeonImage, _petDarknessImage,
                        _petScreenImage, _petEggWholeImage, _petEggFrontImage, _petEggBackImage, _petEggsShardsImage))
};

// Such a screen makes room in the queue, and stays below the next screen until that has come up: the lobby never shows
// between.
class PetOnboardingPopup : public PopupBase {
 protected:
  void LeaveBelowNext(const std::string& outroClip);
  BOOST_DESCRIBE_CLASS(PetOnboardingPopup, (PopupBase), (), (), ())
};

class PetHatchPopup : public PetOnboardingPopup {
 public:
  void initPopup(const AnyData& data) override;
  void EggClickPressed();
  void EggOpenedTriggered();

 protected:
  void OnRemoved() override;

 private:
  static constexpr const char *REVEALED_TRIGGER = "Revealed", *SHOWN_EVENT = "Shown";

  void AfterEggShown();
  void PressedAccept();

  Ref<PetHandView> _hand;
  Ref<PetEggHatchView> _egg;
  Ref<Button> _acceptButton;
  std::vector<SoundControlPtr> _eggHatchSounds;
  SoundControlPtr _eggRevealedSound, _emptyMusicSound;
  BOOST_DESCRIBE_CLASS(PetHatchPopup, (PetOnboardingPopup), (), (),
                       (_hand, _egg, _acceptButton, _eggHatchSounds, _eggRevealedSound, _emptyMusicSound,
                        PressedAccept))
};

}  // namespace Vora::Pets
