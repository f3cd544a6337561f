/*
 * Fills the slider with a scaled tile for each entry and keeps the tiles, to refresh them and to
 * see whether one is being fetched. Without entries the object destroys itself.
 */
#include "lobby/HotSlotsGallery.h"

#include "engine/content/Describe.h"
#include "slots/tiles/LobbySlotIcons.h"

REGISTER_COMPONENT(HotSlotsGallery);

void HotSlotsGallery::BindData(const std::vector<LobbySlotIcon::Entry>& entries) {
  if (entries.empty()) return GetObject().Destroy();
  for (auto& entry : entries) {
    auto tile = Object::Copy(SlotIconPrefab, Grid);
    tile->GetPlace().SetLocalScale(filteredSize);
    tile->BindData(entry, {.isGallery = true, .includeJackpot = true, .includeSlotHunt = true});
    // A tile that is gone after binding is left out, and so doesn't count as a page below.
    if (tile) slotsInGallery.push_back(tile);
  }
  // One more for the template's own first page: 5 tiles give 6.
  slider->staticInit = static_cast<int>(slotsInGallery.size()) + 1;
}

void HotSlotsGallery::UpdateSlotData() const {
  LobbySlotIcons::Refresh(slotsInGallery);
}

// While a machine is being fetched, and until the player can tap it again, it stays in sight.
void HotSlotsGallery::OnFrame() {
  auto isFetched = [](auto& tile) { return tile && tile->IsBeingFetched(); };
  if (std::ranges::any_of(slotsInGallery, isFetched))
    slider->GetInChildren<Assets::SimpleSlider::Scripts::SliderAutoSlidePerTimeExtention>()->Rest();
}
