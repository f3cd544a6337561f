// Joins the pets to the game.
#include "features/pets/PetsService.h"
#include "features/pets/first_time/PetsFTUeService.h"
#include "features/pets/machine/IncomingTreats.h"
#include "features/pets/machine/PetsRoomSwitch.h"
#include "features/pets/main_screen/PetsMainScreen.h"
#include "features/pets/onboarding/OpenPetsOnboardingCommand.h"
#include "features/pets/store/OpenPetStoreCommand.h"
#include "kit/BringTemplate.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/BtnActionType.h"
#include "records/prizes/AvailablePrizes.h"
#include "selling/sales/ServerPopups.h"
#include "services/GameUtils.h"
#include "shell/devtools/Neighbours.h"
#include "slots/engine/Neighbours.h"
#include "slots/engine/SlotEvents.h"

namespace {

using namespace Vora::Pets;

// A plain function, so that its address can serve as the side button's onClick below.
void OpenMainScreen() {
  New<OpenPetsMainScreenCommand>()->Execute();
}

// Won in a spin, it flies first.
template <class Flight>
void SetTreatPrize(AvailablePrizes type, objectLogic::Stock treat,
                   std::optional<int> objectLogic::MessagePrize::*total) {
  // A message without this treat's total is left alone. The others end in TakeCount with the new
  // balance and the amount won, an unnamed amount counting as 0. So a message with cookies 12 and
  // no amountOfItems passes a total of 12 and an amount of 0.
  PrizeMessageService::SetPrize(type, [=](const PrizeMessage& message, auto&) {
    auto count = (*message).*total;
    if (!count) return;
    // Captures by value, because a flight may call it after the message handler has returned.
    auto store = [=] { Service().TakeCount({treat, *count, message->amountOfItems.value_or(0)}, *message); };
    if (message->couponSource != PrizeMessageService::PET_SPIN) return store();
    New<Flight>()->With(store).Execute();
  });
}

// The button and the panel share one loader, which differs only by the name it is handed. The
// panel asks Missions at the time of the question, so nothing about the missions is fixed here.
void PlugMissions() {
  auto load = [](auto& name, auto onLoaded) {
    BringTemplateFromPackage(AssetBundleControllerType::PETS_FTUE, name, onLoaded);
  };
  SideButtonsManager::SetButton(SideButtonType::PetsFTUeMissions, {.LoadPrefab = load});
  SideButtonsManager::SetPanel(MachinePanelType::PetsFTUeMissions,
                               {.isWanted = [] { return Missions().ArePetsFTUeMissionsActive(); }, .LoadPrefab = load});
  neighbours::shouldAskServerForBigWin.Plug([] { return Missions().ShouldAskServerForBigWin(); });
}

}  // namespace

// Fills the hooks that other parts of the game call later. The lambdas make their commands when
// called, so no pet command runs at this point.
void PlugPets() {
  ServerPopups::SetLobbyStep(LobbyStep::Pets, [] { New<InitializePetsCommand>()->Execute(); });
  GameUtils::SetAction(BtnActionType::OPEN_PETS_LOUNGE, [](auto*) {
    New<OpenPetsMainScreenCommand>()->With(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT).Execute();
  });
  GameUtils::SetAction(BtnActionType::OPEN_PETS_STORE, [](auto*) { New<OpenPetStoreCommand>()->Execute(); });
  SideButtonsManager::SetButton(SideButtonType::Pets, {.prefabPath = "Pets/SideButton", .onClick = &OpenMainScreen});
  SetTreatPrize<HandleIncomingCookieCommand>(AvailablePrizes::COOKIE, objectLogic::Stock::Cookies,
                                             &objectLogic::MessagePrize::cookies);
  SetTreatPrize<HandleIncomingJuiceCommand>(AvailablePrizes::JUICE, objectLogic::Stock::Juice,
                                            &objectLogic::MessagePrize::juice);
  // The room switch hangs on two events, since a machine may start before the pets' data has come
  // or after it. Either one gives it the chance to be added.
  SlotEvents::OnInitializing.Add(&PetsRoomSwitch::AddToMachine);
  Events().PetsDataUpdatedEvent.AddListener(&PetsRoomSwitch::AddToMachine);
  neighbours::openPetsVideo.Plug([] { New<OpenPetsVideoCommand>()->Execute(); });
  neighbours::openPetsOnboarding.Plug([] { New<OpenPetsOnboardingCommand>()->Execute(); });
  PlugMissions();
}
