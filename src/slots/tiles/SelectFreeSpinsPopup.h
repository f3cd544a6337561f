// Lets the player choose the machine for free spins. It answers with the machine's id, or with nothing.
#pragma once

#include "slots/tiles/LobbySlotIcon.h"
#include "ui/PopupBase.h"
#include "ui/widgets/pages/Gallery.h"

class SelectFreeSpinsPopup : public PopupBase {
 public:
  static constexpr int MAX_SLOTS_PER_PAGE = 3;

  void initPopup(const AnyData& data) override { loadSlots(); }
  void OnClose() { gameIdSelected(""); }

 protected:
  void OnFrame() override;

 private:
  void loadSlots();
  Ref<Object> AddPage();
  void gameIdSelected(const std::string& gameID);
  void downloadingGame();

  Ref<Gallery> scrollSnapRect;
  Ref<Object> SlotsIconsWrapper;
  Ref<LobbySlotIcon> SlotIconPrefab;
  Ref<Object> CloseBtn;
  std::vector<Ref<Object>> slotsSliders;
  std::vector<Ref<LobbySlotIcon>> allSlotsIcons;
  BOOST_DESCRIBE_CLASS(SelectFreeSpinsPopup, (PopupBase), (OnClose), (),
                       (scrollSnapRect, SlotsIconsWrapper, SlotIconPrefab, CloseBtn))
};
