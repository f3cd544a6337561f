// Answers what the rooms below ask about the open machine.
#include "core/StartState.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/StayPressed.h"
#include "network/Neighbours.h"
#include "network/SocketAnswers.h"
#include "player/adverts/AdsManager.h"
#include "player/balance/Neighbours.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/slots/Neighbours.h"
#include "records/slots/SpinRecords.h"
#include "screens/Neighbours.h"
#include "shell/packages/CacheManager.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotPendingPopups.h"
#include "slots/engine/SlotReel.h"
#include "slots/engine/SpinHold.h"
#include "ui/AutoSpin.h"
#include "ui/Neighbours.h"

void PlugSlots() {
  neighbours::isAutoSpinning.Plug([] { return Slot::instance && Slot::instance->SpinMode == SlotSpinMode::autoSpin; });
  // In the lobby, what has waited comes once the curtain is open. In a machine, free spins go on by then. Nothing comes
  // behind an advert, nor once the picture is held for the curtain, or its machine is being fetched.
  auto isOnTheWay = [] {
    if (AdsManager::Instance().IsShowing() || Renderer::IsHeld()) return true;
    auto machines = ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
    if (machines && machines->IsAwaited()) return true;
    auto& scenes = VoraSceneManager::Instance;
    if (!ShownScene::IsLobby()) return scenes && scenes->IsLoadingScreenActive();
    return !GameState::finishedVisualLoading || (scenes && scenes->IsLoadingScreenSeen());
  };
  neighbours::isOnTheWay.Plug(isOnTheWay);
  neighbours::isGameAtRest.Plug(
      [=] { return !isOnTheWay() && (Slot::instance ? Slot::instance->IsAtRest() : !ShownScene::IsSlot()); });
  neighbours::isSpinOn.Plug([=] { return isOnTheWay() || !SlotPendingPopups::Instance().IsSpinShown(); });
  // A feature that the answer brings may change the state before they have landed.
  neighbours::areReelsTurning.Plug([] {
    auto& machine = Slot::instance;
    return machine &&
           (machine->GetSlotState() == SlotState::spinning || machine->GetSlotState() == SlotState::snapping ||
            std::ranges::any_of(machine->reels, [](auto& each) { return each.second && !each.second->stopped; }));
  });
  Slot::OnSpinBegin.Add([](auto&) {
    if (Slot::instance->mode == SlotMode::none) CountSpinSincePage();
  });
  Slot::OnSlotStateChangeTo.Add([](SlotState) {
    if (!neighbours::areReelsTurning()) socketAPI::TellHeldNews();  // the spin has failed
  });
  Slot::OnDestroySlot.Add(&socketAPI::TellHeldNews);
  Slot::OnChangedBet.Add(&EndHeldTouches);  // of SPIN and MAX BET: they came down on another bet
  neighbours::isBonusOn.Plug(
      [] { return Slot::instance && (Slot::instance->mode != SlotMode::none || AreSpinsHeld()); });
  neighbours::symbolsMask.Plug([] { return Slot::instance ? Slot::instance->SymbolsMask : nullptr; });
  neighbours::reelWindow.Plug([]() -> std::optional<neighbours::ReelWindow> {
    if (!Slot::instance) return {};
    auto [top, bottom] = Slot::instance->GetGameMaskValues();
    return neighbours::ReelWindow{top, bottom};
  });
  neighbours::roomOfRunningMachine.Plug([] { return Slot::instance ? Slot::instance->CheckSlotsFeatureKey() : ""; });
  neighbours::spinOutcome.Plug([] { return Slot::instance ? Slot::instance->SpinResponse : nullptr; });
  neighbours::isMachineBusy.Plug([] { return Slot::instance && !Slot::instance->IsAtRest(); });
  neighbours::refreshGameplayPanels.Plug([] {
    if (Slot::instance) Slot::instance->EndTutorial();
  });
  Slot::OnSpinInsufficentCredits.Add([] { header::OnOutOfCoins(); });
  // Left over when the program was ended in a machine, or when the machine never came.
  auto forgetRoom = [] {
    if (!ShownScene::IsSlot()) Preferences::Delete(Slot::HIGH_ROLLER_OVERRIDE_KEY);
  };
  StartState::OnUserLoginComplete.AddListener(forgetRoom);
  ShownScene::MovedScene.Add([forgetRoom](auto&) { forgetRoom(); });
}
