/*
 * Runs the egg scene: a tap goes from the egg view to the pop-up, which hides the hand and plays a
 * sound, and the opened egg tells the pop-up to reveal the accept button. Taps count only after
 * the intro animation has raised its event. The nests around the egg fill themselves from their
 * own kind. Accepting raises PetHatchedEvent, and the pop-up then leaves slowly enough for the
 * next screen to cover it.
 */
#include "features/pets/onboarding/PetHatchPopup.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "records/AssetBundleControllerType.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "sound/VoraSoundManager.h"
#include "ui/widgets/effects/AnimationEventCapture.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetHandView);
REGISTER_COMPONENT(PetEggHatchView);
REGISTER_COMPONENT(PetNest);
REGISTER_COMPONENT(PetOnboardingPopup);
REGISTER_COMPONENT(PetHatchPopup);

void PetHandView::SetActive(bool isShown) {
  // A hide may still be pending from the last call; left alive, it would switch off a hand that
  // has just been shown again.
  _hiding.Kill();
  if (isShown)
    GetObject().SetActive(true);
  else
    _hiding = After(0.25, this, [this] { GetObject().SetActive(false); });
  Get<Animator>()->SetTrigger(isShown ? "Start" : "End");
}

// ---- The egg

void PetEggHatchView::OnStart() {
  _animator->SetTrigger(RESET_TRIGGER);
  // Counts from the start of the component, not from the first tap, so the egg opens even if
  // nobody touches it.
  _timeoutJob = After(_eggFinalHatchTimeout, this, {this, &PetEggHatchView::Open});
}

// A tap that comes too early for the next crack still shakes the egg and reaches the pop-up; it
// just does not advance the hatching.
void PetEggHatchView::EggClickPressed() {
  if (_opened || !_started) return;
  if (std::exchange(_expectingCrack, false))
    Crack();
  else if (_expectingOpen)
    Open();
  _animator->SetTrigger(SHAKE_TRIGGER);
  GetInParents<PetHatchPopup>()->EggClickPressed();
}

// With the default times, taps at 0, 0.5, 1 and 1.5 seconds make the four cracks, and a fifth from
// 2 seconds on opens the egg. A player who taps once and waits 3 seconds opens it with the next
// tap.
void PetEggHatchView::Crack() {
  _animator->SetTrigger(CRACK_TRIGGER);
  _animator->SetInt("Cracks", ++_cracks);
  After(_eggCrackInterval, this, [this] { (_cracks < CRACKS ? _expectingCrack : _expectingOpen) = true; });
  if (_cracks > 1) return;
  // Setting _cracks to the full count also steers an interval that is still running: after a crack
  // at 2.8 seconds, its callback at 3.3 finds 4 and expects the opening, not another crack.
  After(_eggHatchTimeout, this, [this] {
    _expectingCrack = false;
    _expectingOpen = true;
    _cracks = CRACKS;
  });
}

void PetEggHatchView::Open() {
  _opened = true;
  // An egg opened by a tap must not be opened again by the timeout.
  _timeoutJob.Kill();
  _animator->SetTrigger(OPEN_TRIGGER);
  GetInParents<PetHatchPopup>()->EggOpenedTriggered();
}

// ---- A place

void PetNest::Show(const std::string& kind) {
  auto place = [this](Ref<PetLogic> original) {
    if (!original) return;
    auto pet = PetLogic::Place(original, _petContainer, "_NEST");
    pet->DisableSounds();
    pet->PlayfulOnlyAnimation = true;
    pet->PlayAnimation(PetLogic::PLAYFUL);
  };
  // The pet and its pictures are asked for separately and may arrive in either order; the two
  // handlers touch different members.
  New<GetPetObjectCommand>()->With(kind, 1).With({this, place}).Execute();
  New<GetAdditionalPetAssetsCommand>()->WithPet(kind).With({this, &PetNest::Dress}).Execute();
}

void PetNest::Dress(Ref<AdditionalPetAssets> assets) {
  if (!assets) return;
  // A nest lacking one of these pictures has an empty Ref, which is skipped.
  auto show = [](const Ref<Image>& image, const SpritePtr& picture) {
    if (image) image->SetSprite(picture);
  };
  show(_petPlatformImage, assets->_petPlatformSprite);
  show(_petRibbonImage, assets->_petRibbonSprite);
  show(_petNeonImage, assets->_petNeonSprite);
  show(_petScreenImage, assets->_petBackgroundSprite);
  show(_petEggWholeImage, assets->_petEggWholeSprite);
  show(_petEggFrontImage, assets->_petEggFrontSprite);
  show(_petEggBackImage, assets->_petEggBackSprite);
  show(_petEggsShardsImage, assets->_petEggShardsSprite);
  if (_petDarknessImage) _petDarknessImage->color = assets->_darknessColor;
}

// ---- The pop-up

void PetOnboardingPopup::LeaveBelowNext(const std::string& outroClip) {
  // The end of the clip only marks the pop-up as destroyed; the real removal follows 3 seconds
  // later.
  DestroyAfterOutro(Get<Animator>(), outroClip, {this, [this] {
                                                   MarkAsDestroyed();
                                                   After(3, this, {this, &PopupBase::DestroyPopup});
                                                 }});
}

void PetHatchPopup::initPopup(const AnyData&) {
  PlayMusic(_emptyMusicSound, GetObject());
  // Set before the trigger, so that the event of the intro finds its listener.
  Get<AnimationEventCapture>()->SetEventCallback(SHOWN_EVENT, {this, &PetHatchPopup::AfterEggShown});
  Get<Animator>()->SetTrigger(START);
  for (auto& nest : GetObject().GetAllInChildren<PetNest>(true)) nest->Show(nest->Kind());
}

void PetHatchPopup::AfterEggShown() {
  _hand->SetActive(true);
  _egg->StartHatching();
}

void PetHatchPopup::EggClickPressed() {
  _hand->SetActive(false);
  if (!_eggHatchSounds.empty()) PlayEffect(Random::Pick(_eggHatchSounds));
}

void PetHatchPopup::EggOpenedTriggered() {
  _hand->SetActive(false);
  PlayEffect(_eggRevealedSound);
  After(3, this, [this] {
    _acceptButton->GetObject().SetActive(true);
    Get<Animator>()->SetTrigger(REVEALED_TRIGGER);
  });
}

void PetHatchPopup::PressedAccept() {
  _acceptButton->SetInteractable(false);
  // Raised before leaving, so the next screen is already requested when the outro starts.
  Events().PetHatchedEvent.Invoke();
  LeaveBelowNext("DragonHetchesPopup_Outro");
}

void PetHatchPopup::OnRemoved() {
  if (!ReferencerProvider::Instance) return;
  // Just two of the packages fetched for the onboarding are given back; DRAGON and PETS_LOUNGE are
  // not unloaded here.
  for (auto package : {PackageType::PANDA, PackageType::FOX})
    ReferencerProvider::ManagerAssetsBundle()->UnloadBundle(package);
}

}  // namespace Vora::Pets
