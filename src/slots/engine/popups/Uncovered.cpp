/*
 * Builds a wait that lasts while PlayerWaits has anything or a pop-up's PopupData names a type
 * other than Slots.
 */
#include "slots/engine/popups/Uncovered.h"

#include "kit/PlayerWaits.h"
#include "ui/PopupBase.h"

Until Uncovered() {
  return Until([] {
    return !PlayerWaits::DoesAny() &&
           std::ranges::none_of(World::FindAll<PopupBase>(), [](const Ref<PopupBase>& popup) {
             return popup->PopupData && popup->PopupData->PopupManagerType != PopupManagerType::Slots;
           });
  });
}
