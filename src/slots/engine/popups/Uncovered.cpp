#include "slots/engine/popups/Uncovered.h"

#include "ui/PopupBase.h"

Until Uncovered() {
  return Until([] {
    return std::ranges::none_of(World::FindAll<PopupBase>(), [](const Ref<PopupBase>& popup) {
      return popup->PopupData && popup->PopupData->PopupManagerType != PopupManagerType::Slots;
    });
  });
}
