/*
 * Keeps the pet's room in step with the pets service. Data and energy events, as well as enabling
 * the room, lead to OnDataUpdated, which loads the pet if needed and redraws state, text, treat
 * count and energy bar. Clicks go the other way: on the pet to the main screen, on the cookie
 * button to the service or the store. A juice on its way borrows the cookie button for a short
 * time.
 */
#include "features/pets/machine/PetsRoomController.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/pets/PetAssets.h"
#include "features/pets/PetsService.h"
#include "features/pets/main_screen/PetsMainScreen.h"
#include "features/pets/store/OpenPetStoreCommand.h"
#include "kit/DownloadSign.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "sound/VoraSoundManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsRoomController);

void PetsRoomController::OnCreated() {
  EmptyEnergyBar(_petEnergyBarImage);
  _cookieButton->OnPress.Add(this, &PetsRoomController::OnCookieClicked);
  Events().PetsEnergyStateUpdatedEvent.AddListener({this, &PetsRoomController::OnDataUpdated});
  Events().PetsDataUpdatedEvent.AddListener({this, &PetsRoomController::OnDataUpdated});
  Events().PetEvolutionEvent.AddListener({this, &PetsRoomController::LoadPet});
  Events().PerkTimeEndedEvent.AddListener({this, &PetsRoomController::ThinkOfCookies});
  Events().TrickTimeEndedEvent.AddListener({this, &PetsRoomController::ThinkOfCookies});
}

void PetsRoomController::OnStart() {
  Every({.every = 5}, this, [this] { PetsRoomAnimator->SetTrigger("Spin"); });
  Every({.every = 1}, this, [this] { MoveEnergyBar(_petEnergyBarImage); });
}

void PetsRoomController::OnDataUpdated() {
  // Events also arrive while the room is turned away. They are dropped, and OnEnabled calls this
  // again to catch up.
  if (!GetObject().IsActiveInScene() || !Service().IsActive() || !Service().SelectedPet) return;
  if (!_petObject) LoadPet();
  OnEnergyStateUpdated();
  ShowTreats();
  MoveEnergyBar(_petEnergyBarImage);
}

void PetsRoomController::OnEnergyStateUpdated() {
  using enum PetEnergyState;
  auto state = Service().SelectedPetState();
  // The pet may still be loading; the text below is set regardless.
  if (_petObject && _petObject->IsActiveAndEnabled()) _petObject->SetPetState(state);
  auto& says = FeatureDesign().PetSlotsRoomTexts;
  _petText->Set(state == Energized ? says.EnergizedText : state == Playful ? says.PlayfulText : says.SleepyText);
}

void PetsRoomController::LoadPet() {
  // Runs once the pet's original has been brought, so _petObject can stay empty for a while after
  // LoadPet returns.
  auto place = [this](Ref<PetLogic> original) {
    _petObject = PetLogic::Place(original, _petContainer, "_GAMEPLAY");
    _petObject->OverridePetButtonCallback({this, &PetsRoomController::OnPetClicked});
  };
  BringPet({this, place});
}

void PetsRoomController::SetPetEnergized() {
  if (_petObject) _petObject->DisplayPetEnergized();
}

void PetsRoomController::TogglePetObject(bool isShown) {
  if (!_petObject) return log::Error("PetsRoomController: Trying to toggle PetObject but it's NULL!");
  _petContainer->SetActive(isShown);  // so that a pet that evolves meanwhile waits, too
}

void PetsRoomController::ThinkOfCookies() {
  if (!IsActiveAndEnabled()) return;
  _cookieThinkingBubbleAnimator->GetObject().SetActive(true);
  _cookieThinkingBubbleAnimator->SetTrigger("Start");
}

void PetsRoomController::ToggleCookieButtonAnimator(bool showCookie) {
  PlayEffect(_incomingPrizeSound);
  // A cookie needs only the sound, as the button already shows cookies. In a room that is not yet
  // active, the juice face waits 0.3 seconds.
  if (!showCookie) After(IsActiveAndEnabled() ? 0 : 0.3, this, {this, &PetsRoomController::ShowJuiceFace});
}

void PetsRoomController::ShowJuiceFace() {
  // Clears a "Cookie" trigger that is still waiting, which could otherwise turn the face back at
  // once.
  _toggleCookieButtonAnimator->ResetAllTriggers();
  _toggleCookieButtonAnimator->SetTrigger("Juice");
  // A second juice starts the two seconds anew: with juices at 0 and 1.5, the cookie returns at
  // 3.5 and not at 2.
  _toggleCookieButtonAnimatorJob.Kill();
  _toggleCookieButtonAnimatorJob = After(2, this, [this] {
    _toggleCookieButtonAnimator->SetTrigger("Cookie");
    _showsJuice = false;
    ShowTreats();
  });
  _showsJuice = true;
  ShowTreats();
}

void PetsRoomController::ShowTreats() {
  ShowAmount(*this, _cookieButton, _showsJuice ? Service().Juice : Service().Cookies);
}

void PetsRoomController::OnPetClicked() {
  // The sign stays on the pet object, so later clicks find the same one.
  auto sign = _petObject->Get<DownloadSign>();
  if (!sign)
    sign = DownloadSign::On(_petObject->GetObject(),
                            GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_PETS_LOUNGE), 2);
  // Until the packages are stored, a click goes no further than this.
  if (!sign->IsStoredElseFetch()) return;
  New<OpenPetsMainScreenCommand>()
      ->WithOnOpened({this, [this] { TogglePetObject(false); }})
      .WithPopupClosedCallback({this, [this](const AnyData&) { TogglePetObject(true); }})
      .Execute();
}

void PetsRoomController::OnCookieClicked() {
  if (Service().Cookies < 1) return New<OpenPetStoreCommand>()->With(PetStoreTabType::Cookies).Execute();
  // Locked until the service answers, so that quick clicks do not send several requests for one
  // cookie.
  _cookieButton->SetInteractable(false);
  // Given to the service on its own as well as through show, so the button can also open again
  // when show is not called.
  Action<> free(this, [this] { _cookieButton->SetInteractable(true); });
  Action<bool> show(this, [this, free](bool hasEaten) {
    free();
    if (!hasEaten) return void(Tween::PunchScale(_petText->GetObject(), {0.3f, 0.3f}, 0.5));  // "I'm full"
    // The answer comes later, and the pet may not be placed yet.
    if (_petObject) _petObject->FeedCookie();
    _cookieParticleSystem->SetActive(true);
    After(1, this, [this] { _cookieParticleSystem->SetActive(false); });
  });
  Service().UseCookie(show, free);
}

}  // namespace Vora::Pets
