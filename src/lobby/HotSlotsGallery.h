// The pages of hot machines at the head of the grid. The first page is its template's own.
#pragma once

#include "slots/tiles/LobbySlotIcon.h"
#include "ui/widgets/pages/Slider.h"

class HotSlotsGallery : public Component {
 public:
  void BindData(const std::vector<LobbySlotIcon::Entry>& entries);
  void UpdateSlotData() const;

 protected:
  void OnFrame() override;

 private:
  Ref<Assets::SimpleSlider::Scripts::Slider> slider;
  Ref<Object> Grid;
  Ref<LobbySlotIcon> SlotIconPrefab;
  float filteredSize = 0.9f;
  std::vector<Ref<LobbySlotIcon>> slotsInGallery;

  BOOST_DESCRIBE_CLASS(HotSlotsGallery, (Component), (), (), (slider, Grid, SlotIconPrefab, filteredSize))
};
