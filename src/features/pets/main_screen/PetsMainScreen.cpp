/*
 * Opens the pets' main screen and runs it: feeding, juice, tickling, the way to the store,
 * evolution and the first lessons. Presses go to the service, whose events come back to redraw the
 * amounts and the pet. Flags guard the waits in between: _isFeeding and _isDrinking hold their
 * button until the answer, _isEvolving bars closing, juice and loading the pet, and _isClosing
 * lets the screen close once. An evolution runs from Evolve through a child popup to
 * OnEvolutionClosed.
 */
#include "features/pets/main_screen/PetsMainScreen.h"

#include "core/ConstPlayerPrefs.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/pets/PetsPodium.h"
#include "features/pets/PetsService.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "features/pets/first_time/PetsTutorials.h"
#include "features/pets/main_screen/PetUIPanel.h"
#include "features/pets/store/OpenPetStoreCommand.h"
#include "kit/DownloadSign.h"
#include "records/AssetBundleControllerType.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupManager.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetsMainScreen);

namespace {

void ShowPodium(bool isShown) {
  if (PetsPodium::Instance) PetsPodium::Instance->GetObject().SetActive(isShown);
}

}  // namespace

void OpenPetsMainScreenCommand::InternalExecute() {
  constexpr const char* Name = "PETS_MAIN_SCREEN";
  // The popup's name is the key, so a second command is dropped while the first still runs.
  if (IsAlreadyExecuting(Name)) return;
  // The callback is copied into the handler, which then does not need this command when the popup
  // closes.
  Open({.package = PackageType::PETS_LOUNGE,
        .templateName = "PetsMainScreen",
        .request = Popup::New()
                       ->WithName(Name)
                       ->WithNotification(PopupShowNotification::All)
                       ->WithBundleType(PackageType::PETS_LOUNGE)
                       ->WithPopupDestroyed([onClosed = _onPopupClosedCallback] { onClosed({}); }),
        .wait = Wait::AfterTap});
}

// ---- Coming and going

void PetsMainScreen::initPopup(const AnyData&) {
  Subscribe();
  After(0.5, this, [this] { _petPlatformAnimator->SetTrigger("In"); });
  BindButtons();
  // Comes before OnDataUpdated, which reads _shouldShowTutorial for the cookie button. So does
  // SetStoreSigns, as CheckJuiceButton asks whether the back-soon sign is active.
  CheckForTutorial();
  SetStoreSigns();
  OnDataUpdated();
  _petDynamicBackgroundImage->SetAlpha(0);
  New<GetAdditionalPetAssetsCommand>()->With({this, &PetsMainScreen::Dress}).Execute();
  ShowPodium(false);
  Get<Animator>()->SetTrigger(START);
  if (!Service().ShouldSavePreviousMaxMins) Evolve();  // the last juice was answered when the screen had gone
}

void PetsMainScreen::Subscribe() {
  Events().PetsDataUpdatedEvent.AddListener({this, &PetsMainScreen::OnDataUpdated});
  Events().PetsEnergyStateUpdatedEvent.AddListener({this, &PetsMainScreen::OnEnergyStateUpdated});
  Events().PetLevelUpEvent.AddListener({this, &PetsMainScreen::OnLevelUp});
  Events().PetsExperienceUpdatedEvent.AddListener({this, &PetsMainScreen::OnExperienceUpdated});
  Events().PetReachedMaxLevelEvent.AddListener(
      {this, [this] { After(2, this, [this] { _petMaxLevelTextExperience->SetActive(true); }); }});
  Events().PetEvolutionEvent.AddListener({this, &PetsMainScreen::Evolve});
}

void PetsMainScreen::BindButtons() {
  _closeButton->OnPress.Add(this, &PetsMainScreen::ClosePopup);
  _informationButton->OnPress.Add(this, &PetsMainScreen::OnInformationClicked);
  _cookieButton->OnPress.Add(this, &PetsMainScreen::OnCookieClicked);
  _juiceButton->OnPress.Add(this, &PetsMainScreen::OnJuiceClicked);
  _cookieSaleButton->OnPress.Add(this, [this] { OpenStore(PetStoreTabType::Cookies); });
  _juiceSaleButton->OnPress.Add(this, [this] { OpenStore(PetStoreTabType::Juice); });
  _cookieButton->SetInteractable(false);
  _juiceButton->SetInteractable(false);
}

void PetsMainScreen::SetStoreSigns() {
  auto& store = FeatureDesign().PetsStoreDesign;
  bool isJuiceAway = !store.EnableJuiceSaleSign && !store.EnableJuiceStore;
  _cookieSpecialSaleSign->SetActive(store.EnableCookieSaleSign);
  _juiceSpecialSaleSign->SetActive(store.EnableJuiceSaleSign);
  _juiceBeBackSoonSign->SetActive(isJuiceAway);
}

void PetsMainScreen::Dress(Ref<AdditionalPetAssets> assets) {
  if (!assets) return;
  _petDynamicPlatformImage->SetSprite(assets->_petPlatformSprite);
  _petDynamicBackgroundImage->SetSprite(assets->_petBackgroundSprite);
  Tween::Fade(Ref<Graphic>(_petDynamicBackgroundImage), 1, 0.5);
  _backgroundMusic->audioclip = assets->_petMainScreenBackgroundMusic;
  PlayMusic(_backgroundMusic, GetObject());
}

// Nobody leaves just before the pet takes its next form.
void PetsMainScreen::ClosePopup() {
  // _isEvolving is tested first, so a refused close does not set _isClosing, which would block the
  // later ones.
  if (_isEvolving || std::exchange(_isClosing, true)) return;
  Get<Animator>()->SetTrigger(END);
  After(0.5, this, [this] { DestroyPopup(); });
}

void PetsMainScreen::OnRemoved() {
  ShowPodium(true);
  // A new pet's missions don't wait for its lesson: it may have run out, or been shown to another player here.
  if (_isNewPet && !Missions().AreAskedFor()) Missions().Initialize(false);
}

// ---- What happens to the pet

void PetsMainScreen::OnDataUpdated() {
  if (!Service().SelectedPet) return;
  // Loads on the first data, and again after an evolution has emptied the container. During one it
  // would bring a pet back behind the popup.
  if (!_petObject && !_isEvolving) LoadPet();
  OnEnergyStateUpdated();
  ShowAmount(*this, _juiceButton, Service().Juice);
  ShowAmount(*this, _cookieButton, Service().Cookies);
  _cookieButton->SetInteractable(!_shouldShowTutorial && !_isFeeding);
  CheckJuiceButton();
}

void PetsMainScreen::OnEnergyStateUpdated() {
  if (_petObject) _petObject->SetPetState(Service().SelectedPetState());
}

void PetsMainScreen::LoadPet() {
  auto place = [this](Ref<PetLogic> original) {
    _petObject = PetLogic::Place(original, _petContainer, "_POPUP");
    _petObject->OverridePetButtonCallback({this, &PetsMainScreen::Tickle});
  };
  BringPet({this, place});
}

// A juice before the evolution has been shown would change the numbers that it tells of.
void PetsMainScreen::CheckJuiceButton() {
  auto& pet = Service().SelectedPet;
  // With no juice left the button still works if the store sells it, since a press then opens the
  // store.
  bool isToBeHad = Service().Juice > 0 || FeatureDesign().PetsStoreDesign.EnableJuiceStore;
  _juiceButton->SetInteractable(pet && !pet->isMaxLevel && isToBeHad && !_isDrinking && !_isEvolving);
  _juiceSaleButton->SetInteractable(!_juiceBeBackSoonSign->IsActive() && Service().IsJuiceOfUse());
}

void PetsMainScreen::OnLevelUp() {
  _petLevelUpTextExperience->SetActive(false);
  _petLevelUpTextExperience->SetActive(true);
  PlayEffect(_levelUpSound);
}

void PetsMainScreen::OnExperienceUpdated() {
  for (auto& source : {_experienceEffectPodiumBack, _experienceEffectPodiumFront}) {
    // Copies let the effects of quick gains overlap; each is destroyed after three seconds, and
    // the sources stay for the next.
    auto effect = Object::Copy(source, source->Parent());
    effect->SetActive(true);
    After(3, effect, [effect] { effect->Destroy(); });
  }
}

void PetsMainScreen::Evolve() {
  // Set at once, not after the delay, or the player could close the screen or use a juice within
  // those 2.5 seconds.
  _isEvolving = true;
  _closeButton->SetInteractable(false);
  After(2.5, this, {this, &PetsMainScreen::ShowEvolution});
}

void PetsMainScreen::ShowEvolution() {
  // The close may have begun before Evolve was called. The evolution is then not marked as shown,
  // so initPopup can catch up on it next time.
  if (_isClosing) return;
  _petContainer->DestroyChildren();
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("PETS_EVOLUTION_POPUP")
                                   ->WithPrefab(_PetEvolutionPopupPREFAB)
                                   ->WithData(Service().SelectedPet)
                                   ->WithPopupDestroyed({this, &PetsMainScreen::OnEvolutionClosed}));
}

void PetsMainScreen::OnEvolutionClosed() {
  // Lowered before OnDataUpdated, which would otherwise neither load the new form nor free the
  // juice button.
  _isEvolving = false;
  _closeButton->SetInteractable(true);
  // Marks the evolution as shown; while this is false, initPopup starts one when the screen opens.
  Service().ShouldSavePreviousMaxMins = true;
  OnDataUpdated();
  _petPostEvolutionTutorialScreenObject->SetActive(true);
}

// ---- Buttons

void PetsMainScreen::OnCookieClicked() {
  if (Service().Cookies < 1) return OpenStore(PetStoreTabType::Cookies);
  // Data may be updated before the answer is handled; the flag keeps OnDataUpdated from turning
  // the button on.
  _isFeeding = true;
  _cookieButton->SetInteractable(false);
  auto show = [this](bool hasEaten) {
    FreeCookieButton();
    if (!hasEaten) return GetInChildren<PetUIPanel>()->PointAtEnergy();
    // The result is taken as the length of the feeding, and the lesson's next step waits that
    // long. Without a pet on the screen, or with a negative result, the wait is 0.
    float seconds = _petObject ? _petObject->FeedCookie() : 0;
    if (_petsTutorial) _petsTutorial->DoDelayedNextTutorialStep(std::max(seconds, 0.0f));
    PlayEffect(_updatedEnergyProgressBar);
  };
  Service().UseCookie({this, show}, {this, &PetsMainScreen::FreeCookieButton});
}

// Also ends the tutorial's hold on the button, so that later data does not switch it off again.
void PetsMainScreen::FreeCookieButton() {
  _isFeeding = _shouldShowTutorial = false;
  _cookieButton->SetInteractable(true);
}

void PetsMainScreen::OnFreeCookiesButtonClicked() {
  // Only shows the feeding: no cookie is taken from the stock here.
  if (_petObject) _petObject->FeedCookie();
  PlayEffect(_updatedEnergyProgressBar);
}

void PetsMainScreen::OnJuiceClicked() {
  if (Service().Juice < 1) return OpenStore(PetStoreTabType::Juice);
  _isDrinking = true;
  CheckJuiceButton();
  PlayEffect(_consumeJuiceSound);
  // Serves answer and error alike, so the button's hold ends either way; an error counts as not
  // drunk.
  Action<bool> end(this, [this](bool hasDrunk) {
    _isDrinking = false;
    CheckJuiceButton();
    if (!hasDrunk) return;
    if (_petsTutorial) _petsTutorial->DoDelayedNextTutorialStep(2);
    PlayEffect(_updatedExperienceProgressBar);
  });
  Service().UseJuice(end, [end] { end(false); });
}

void PetsMainScreen::OnInformationClicked() {
  constexpr auto Information = PackageType::PETS_MAIN_SCREEN_INFORMATION;
  // The pages may arrive when the screen is gone or the wait is over, and are then not shown.
  auto open = [self = Ref<PetsMainScreen>(this), wait = PlayerWaits()](Ref<Object> pages) {
    if (self && !wait.IsOver()) Object::Copy(pages, self->GetObject());
  };
  LoadTemplateFromPackage(Information, "PetsInfoPopup", open);
}

void PetsMainScreen::Tickle() {
  if (!_petObject || _petObject->IsPlayingAnimation()) return;
  _petObject->DoTickle();
  _gigglingParticle->Play();
}

void PetsMainScreen::OpenStore(PetStoreTabType tab) {
  // Until the package is stored, a press opens nothing: both sale buttons get a download sign and
  // the fetch is asked for, so a later press can open the store.
  if (IsStored(PackageType::PETS_STORE)) return New<OpenPetStoreCommand>()->With(tab).Execute();
  for (auto& button : {_cookieSaleButton, _juiceSaleButton}) {
    auto sign = button->Get<DownloadSign>();
    (sign ? sign : DownloadSign::On(button->GetObject(), {PackageType::PETS_STORE}, 0.75f))->IsStoredElseFetch();
  }
}

// ---- The tutorial

void PetsMainScreen::CheckForTutorial() {
  auto& pet = Service().SelectedPet;
  // By the second lesson, that of the juice, the first one's cookies may be eaten.
  bool isLessonsTurn = Service().Cookies > 0 || Preferences::Has(ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_FIRST_PART);
  // No pet yet counts as new. At level 1 with 0 experience and 3 cookies the pet is new; with no
  // cookies, only if the first part is already stored.
  _isNewPet = !pet || (pet->level <= 1 && pet->experience <= 0 && isLessonsTurn);
  _shouldShowTutorial = _isNewPet && !Preferences::Has(ConstPlayerPrefs::PETS_MAIN_POPUP_TUTORIAL_SECOND_PART);
  // The cookie button stays off while the prefab loads; its arrival and its failure both lead to
  // FreeCookieButton.
  if (_shouldShowTutorial)
    PetsFTUeService::LoadPrefab("Pets_MainScreenTutorial", {this, &PetsMainScreen::StartTutorial},
                                {this, &PetsMainScreen::FreeCookieButton});
}

void PetsMainScreen::StartTutorial(Ref<Object> original) {
  FreeCookieButton();
  Prefetch(PackageType::PETS_STORE);
  auto tutorial = Object::Copy(original, GetObject())->Get<PetsTutorial>();
  // The first lesson is given the cookie button; the second the juice button, if the missions ask
  // for it and have time left. If neither fits, the copy is destroyed and _petsTutorial stays
  // empty, so the buttons work without lessons.
  if (!tutorial->HasSeenFirstPart)
    tutorial->AddTutorialGameObject(1, _cookieButton->GetObject());
  else if (Missions().ShouldDisplayMainScreenSecondPartTutorial && Missions().GetFeatureTimeLeft() >= 1)
    tutorial->AddTutorialGameObject(0, _juiceButton->GetObject());
  else
    return tutorial->GetObject().Destroy();
  _petsTutorial = tutorial;
  // Goes through ClosePopup, so the end of a lesson cannot close the screen during an evolution.
  tutorial->SetSessionEndedCallback({this, &PetsMainScreen::ClosePopup});
  tutorial->DoNextTutorialStep();
}

}  // namespace Vora::Pets
