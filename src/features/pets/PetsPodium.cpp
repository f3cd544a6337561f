/*
 * Shows one of several faces in the lobby, chosen from the service's state: a lock, an egg to
 * hatch, the pet, or none of them while the data is still on its way. Service events and re-logins
 * lead to the checks that choose the face, load the pet and decide between the cookie bubble and
 * the final tutorial. Those two run as routines that wait for the pop-up queue to be idle, and
 * both stop when the podium is disabled. The checks may be called repeatedly, as they start a
 * routine only if it isn't running yet.
 */
#include "features/pets/PetsPodium.h"

#include "core/StartState.h"
#include "engine/content/Describe.h"
#include "features/pets/PetAssets.h"
#include "features/pets/PetsService.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "features/pets/first_time/PetsTutorials.h"
#include "features/pets/main_screen/PetsMainScreen.h"
#include "features/pets/onboarding/OpenPetsOnboardingCommand.h"
#include "kit/DownloadSign.h"
#include "records/BtnActionType.h"
#include "records/ShownScene.h"
#include "services/GameUtils.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsPodium);

namespace {

bool IsQueueIdle() {
  return !PopupManager::AnyPopupsLeft();
}

}  // namespace

// The handler is also called once by hand, since the data may have arrived before the podium began
// to listen.
void PetsPodium::OnStart() {
  Events().PetsDataUpdatedEvent.AddListener({this, &PetsPodium::OnPetsDataUpdatedEventHandler});
  Events().PetsEnergyStateUpdatedEvent.AddListener({this, &PetsPodium::UpdatePetState});
  Events().PetsInitializedEvent.AddListener({this, &PetsPodium::CheckForEggLockedFeatureUI});
  Events().PetsInitializedEvent.AddListener({this, &PetsPodium::CheckForCookieBubbleAndTutorial});
  // The tutorial belongs to the login that has ended, so it goes, and the pet is brought anew.
  StartState::OnUserReLogin.Add(this, &PetsPodium::DestroyTutorialObject);
  StartState::OnUserReLogin.Add(this, &PetsPodium::InitPetObject);
  OnPetsDataUpdatedEventHandler();
}

// What the player has tapped for may have cleared the egg away.
void PetsPodium::OnEnabled() {
  OpenPetsOnboardingCommand::ExecuteIfItsTurn();
  CheckForEggLockedFeatureUI();
  CheckForCookieBubbleAndTutorial();
}

// Both routines stop here, and OnEnabled runs the check that may start them again.
void PetsPodium::OnDisabled() {
  HideCookieBubble();
  _tutorialSequence.Stop();
}

// An evolution is such an update, too.
void PetsPodium::OnPetsDataUpdatedEventHandler() {
  CheckForEggLockedFeatureUI();
  InitPetObject();
}

// The lock is shown only if there is no pet, none is awaited and no egg is ready. For a player
// with the pets unlocked whose answer is still to come, isExpected is true and lock, egg and pet
// all stay hidden.
void PetsPodium::CheckForEggLockedFeatureUI() {
  auto& pet = Service().SelectedPet;
  bool isExpected = Service().IsActive() && !Service().Initialized();  // and its owner would be told of a lock
  bool canHatch = Service().ShouldDoOnboarding();
  _featureLockedUI->SetActive(!pet && !isExpected && !canHatch);
  _eggButton->SetActive(canHatch);
  _petContainer->SetActive(bool(pet));
  if (!pet) HideCookieBubble();
  _petNameText->Set(pet ? pet->petName : "");
  _unlocksAtLevelText->Set(std::to_string(FeatureDesign().UnlocksAtLevel));
}

void PetsPodium::HatchEgg() {
  New<OpenPetsOnboardingCommand>()->AfterTap().Execute();
}

// The pet comes through a callback, so _petObject may still be empty after this returns.
// UpdatePetState checks for that.
void PetsPodium::InitPetObject() {
  BringPet({this, &PetsPodium::CreatePetObject});
}

// The pet is made unseen, so that it is silent from its first moment.
void PetsPodium::CreatePetObject(Ref<PetLogic> original) {
  _petContainer->SetActive(false);
  _petObject = PetLogic::Place(original, _petContainer, "_LOBBY");
  _petObject->OverridePetButtonCallback({this, &PetsPodium::OpenPetMainScreen});
  _petObject->DisableSounds();
  _petContainer->SetActive(true);
  // OpenPetMainScreen looks for this sign on the pet object, so it has to be put there before the
  // pet can be tapped.
  DownloadSign::On(_petObject->GetObject(), GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_PETS_LOUNGE),
                   1.5f);
  CheckForCookieBubbleAndTutorial();
}

// A tap opens the screen only if the sign reports the content as stored.
void PetsPodium::OpenPetMainScreen() {
  if (_petObject->Get<DownloadSign>()->IsStoredElseFetch()) New<OpenPetsMainScreenCommand>()->Execute();
}

void PetsPodium::UpdatePetState() {
  // The energy may change before the pet has been made or while it is hidden.
  if (!_petObject || !_petObject->IsActiveAndEnabled()) return;
  _petObject->SetPetState(Service().SelectedPetState());
  CheckForCookieBubbleAndTutorial();
}

// The tutorial goes before the bubble: while it is due, the bubble is hidden even for a sleepy
// pet. Without a visible podium, initialized data and a selected pet nothing is started.
void PetsPodium::CheckForCookieBubbleAndTutorial() {
  if (!GetObject().IsActiveInScene() || !Service().Initialized() || !Service().SelectedPet) return;
  bool isTutorialDue = Missions().ShouldShowFinalFTUeTutorialEvent();
  // This check is reached from several events, so a tutorial already waiting or already made must
  // not be started twice.
  if (isTutorialDue && !_tutorialSequence.IsRunning() && !_loadedTutorialObject)
    _tutorialSequence = Start(this, ShowFinalTutorial());
  if (isTutorialDue || Service().SelectedPetState() != PetEnergyState::Sleepy) return HideCookieBubble();
  // A running loop is left as it is, otherwise each call would start its 60 seconds again.
  if (!_bubbleSequence.IsRunning()) _bubbleSequence = Start(this, AskForCookies());
}

// Stops the loop before hiding the bubble, or the loop would show it again.
void PetsPodium::HideCookieBubble() {
  _bubbleSequence.Stop();
  if (_cookieBubbleAnimator) _cookieBubbleAnimator->GetObject().SetActive(false);
}

// Has no end of its own and runs until HideCookieBubble stops it. After 60 seconds the bubble
// goes, and it comes back as soon as no pop-up is left.
Routine PetsPodium::AskForCookies() {
  while (true) {
    co_await Until(IsQueueIdle);
    _cookieBubbleAnimator->GetObject().SetActive(true);
    _cookieBubbleAnimator->SetTrigger("Start");
    co_await Seconds(COOKIE_BUBBLE_TIMEOUT_SECONDS);
    _cookieBubbleAnimator->GetObject().SetActive(false);
  }
}

Routine PetsPodium::ShowFinalTutorial() {
  co_await Seconds(2);
  co_await Until([] { return IsQueueIdle() && neighbours::isGameAtRest(); });
  // The load may finish after the player has left, and stopping the routine doesn't call it back.
  // The visit taken here lets a late answer be dropped.
  Missions().LoadFinalFTUeTutorialEvent({this, [this, here = Visit()](Ref<Object> original) {
                                           if (!here.IsOver()) OnGameplayTutorialLoaded(original);
                                         }});
}

void PetsPodium::OnGameplayTutorialLoaded(Ref<Object> original) {
  if (_loadedTutorialObject || !GetObject().IsActiveInScene()) return;
  _loadedTutorialObject = Object::Copy(original, PopupManager::GetCanvas(PopupType::MainCanvas));
  // The server hears of the tutorial when its session ends, not when it appears.
  _loadedTutorialObject->Get<PetsFTUeGameplayTutorial>()->SetSessionEndedCallback(
      [] { Missions().UpdateSeenFinalEventOnServer(); });
}

void PetsPodium::DestroyTutorialObject() {
  if (_loadedTutorialObject) _loadedTutorialObject->Destroy();
}

}  // namespace Vora::Pets
