/*
 * Proposes a default name, keeps the last usable one the player enters, and on acceptance sends it
 * with the pet's id. The answer updates the service, then all pets are fetched, and the main
 * screen opens if the player's wait has not run out.
 */
#include "features/pets/onboarding/PetNamePopup.h"

#include "core/NumberText.h"
#include "engine/content/Describe.h"
#include "features/pets/PetsHttpCommands.h"
#include "features/pets/PetsService.h"
#include "features/pets/main_screen/PetsMainScreen.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PlayerWaits.h"

namespace Vora::Pets {

REGISTER_COMPONENT(PetNamePopup);

namespace {

void ShowPets(const PlayerWaits& wait) {
  auto show = [wait](std::shared_ptr<AllPetsResponse> answer) {
    // The data is taken in even when the wait is over; only the screen is dropped.
    Service().UpdateData(*answer);
    if (!wait.IsOver()) New<OpenPetsMainScreenCommand>()->With(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT).Execute();
  };
  AskUntilAnswered([show](Action<> onFailed) {
    New<HttpGetAllPetsCommand>()->WithResponseHandler(show).WithErrorHandler(onFailed).Execute();
  });
}

}  // namespace

void PetNamePopup::initPopup(const AnyData& data) {
  _petData = data.As<UserPetData>();
  if (!_petData) return DestroyPopup();
  if (auto* design = FeatureDesign().Find(_petData->petId)) _selectedName = design->DefaultPetName;
  _inputField->Propose(_selectedName);
  _inputField->OnTouched.Add(this, &PetNamePopup::OnNameClicked);
  _inputField->OnEndEdit.Add(this, &PetNamePopup::OnNameSelected);
  Get<Animator>()->SetTrigger(START);
  _handJob = After(2, this, [this] { _hand->SetActive(true); });
  _nest->Show(_petData->petId);
}

void PetNamePopup::OnNameClicked() {
  _handJob.Kill();
  _hand->SetActive(false);
}

void PetNamePopup::OnNameSelected(const std::string& name) {
  // A blank entry puts the last good name back into the field and leaves the choice unchanged.
  if (Utils::TrimSpaces(name).empty()) return _inputField->Propose(_selectedName);
  _selectedName = name;
}

void PetNamePopup::OnPressedAccept() {
  // The first press wins; a second would send another choice and start the outro again.
  if (std::exchange(_isAccepted, true)) return;
  LeaveBelowNext("Popup_FromTop_Outro");
  SelectPetRequest choice;
  choice.petId = _petData->petId;
  choice.petName = _selectedName;
  // The wait starts with the press and is handed on, so it spans both requests.
  auto take = [wait = PlayerWaits()](std::shared_ptr<SelectPetResponse> answer) {
    Service().UpdateData(*answer);
    ShowPets(wait);
  };
  AskUntilAnswered([choice, take](Action<> onFailed) {
    New<HttpSelectPetCommand>()->WithRequest(choice).WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

}  // namespace Vora::Pets
