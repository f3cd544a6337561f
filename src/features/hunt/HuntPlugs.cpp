/*
 * Connects the hunt service to the lobby's catalogue event and to two hooks of the machines' code,
 * which thereby need no knowledge of the service.
 */
#include "features/hunt/SlotHuntService.h"
#include "slots/engine/Neighbours.h"
#include "slots/tiles/LobbyStage.h"
#include "slots/tiles/Neighbours.h"

void PlugHunt() {
  auto* hunt = &SlotHuntService::Instance();
  LobbyStage::OnCatalogueArrived.AddOnly(hunt, &SlotHuntService::SetSlotHuntSlotsForService);
  neighbours::offerSymbolToSlotHunt.Plug(
      std::bind_front(&SlotHuntService::CreateSlotHuntItemCollectibleOnTargetSymbol, hunt));
  neighbours::loadSlotHuntIndicator.Plug([hunt](Action<Ref<Object>> onLoaded) {
    // With no hunt on, onLoaded is not called.
    if (hunt->IsAvailable()) hunt->LoadSlotHuntBundle(SlotHuntService::INDICATOR, onLoaded);
  });
}
