// In the lounge's scene: a button for each collection room, to flick through.
#pragma once

#include "engine/content/Designed.h"
#include "engine/text/Text.h"
#include "features/lounge/LoungeDataManager.h"
#include "ui/widgets/pages/HorizontalScrollSnap.h"
#include "ui/widgets/pages/Slider.h"

class LoungeManager;

// One button of the portal. BindData must come before a press can do anything; UpdateData alone
// only refreshes the look.
class CollectionRoomPortalItem : public Designed {
 public:
  using Room = LoungeDataManager::CollectionRoomData;

  void BindData(const Ref<LoungeManager>& manager, const Room& room, const std::shared_ptr<Material>& lockedLook);
  void UpdateData(const Room& room, const std::shared_ptr<Material>& lockedLook);
  // A locked room stays closed whatever state is asked for, so callers can switch all buttons on
  // without checking the locks.
  void ToggleButton(bool state) { button->SetInteractable(state && !_isLocked); }

 private:
  Ref<Button> button;
  Ref<Text> txt;
  Ref<Object> completedObj, lockedObj;
  int roomIndex = 0;
  // Written by UpdateData before it calls ToggleButton.
  bool _isLocked = false;
  BOOST_DESCRIBE_CLASS(CollectionRoomPortalItem, (Designed), (), (), (button, txt, completedObj, lockedObj))
};

class CollectionRoomsPortal : public Designed {
 public:
  // Takes effect once; calls after a successful binding are ignored.
  void InitCollectionRoomsPortal(const Ref<LoungeManager>& manager, const LoungeDataManager::Rooms& rooms);
  // Needs the binding first: a room that has no bound button is logged and skipped.
  void UpdateCollectionRoomsPortal(const LoungeDataManager::Rooms& rooms);
  void SetSpecific(int room) { collectionsSlider->SetSpsefhic(room); }  // to open with
  void TogglePortalButtons(bool state);

 private:
  std::shared_ptr<Material> blackWhiteMat;
  // The buttons as designed, where the position is the room's number. Those left over are
  // destroyed at binding.
  std::vector<Ref<CollectionRoomPortalItem>> CollectionRoomPortalItemArray;
  Ref<Assets::SimpleSlider::Scripts::Slider> sliderParent;
  Ref<HorizontalScrollSnap> collectionsSlider;
  // Looked up by RoomIndex, so its order has to match the numbering of the rooms.
  std::vector<Ref<CollectionRoomPortalItem>> slidesList;  // those that are bound
  bool isInit = false;
  BOOST_DESCRIBE_CLASS(CollectionRoomsPortal, (Designed), (), (),
                       (blackWhiteMat, CollectionRoomPortalItemArray, sliderParent, collectionsSlider))
};
