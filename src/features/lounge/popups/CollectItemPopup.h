// Shows the new items of a room one by one, and leads to that room.
#pragma once

#include "engine/text/Text.h"
#include "features/lounge/popups/LoungeNewsPopup.h"
#include "sound/SoundControl.h"

class CollectItemPopup : public LoungeNewsPopup {
 public:
  struct CollectItemPopupData {
    int collectionRoomIndex = 0;
    std::string fromText;               // the server's word for where they came from
    std::vector<int> unlockedItemsIDs;  // counted from 1 within the room
  };

  static std::string GetItemFromText(const std::string& source);
  void ClosePopup() override;

 private:
  bool Fill(const AnyData& data) override;
  std::string FailureText() const override { return "CollectItemPopup: Error Converting CollectableItem[], ex -> "; }
  bool IsRoundTwo() const override;
  void ShowNextItem();
  void updateMainImage(int index, int room);
  void updateButtonText(int index);
  void GoToRoom();
  int CountItems() const { return static_cast<int>(_found.unlockedItemsIDs.size()); }

  Ref<Image> MainImage;
  std::vector<SpritePtr> itemSprites;  // of all rooms, in their order; one may do for all
  Ref<Text> FromDescriptionText, GoToCollectionButtonText;
  Ref<Button> GoToCollectionButton;
  SoundClipPtr _itemWonSound;
  CollectItemPopupData _found;
  int _currentIndex = 0;
  BOOST_DESCRIBE_CLASS(CollectItemPopup, (LoungeNewsPopup), (), (),
                       (MainImage, itemSprites, FromDescriptionText, GoToCollectionButtonText, GoToCollectionButton,
                        _itemWonSound))
};
