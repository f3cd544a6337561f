// A collection in the main screen's row: its logo, how far it is, what it pays, and what is new in it.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "records/albums/AlbumRecords.h"

class StampsCollectionButton : public Designed {
 public:
  using Collection = Shared<objectLogic::StampsCollectionBase>;

  // Virtual, so a derived button can draw more. The collection can't be a const record: the index
  // is written into it.
  virtual void SetButton(int collectionIndex, const Collection& collection, Action<> onClick,
                         const SpritePtr& completedSprite);

 private:
  void SetCurrentCollectedStamps(const objectLogic::StampsCollectionBase& collection);
  void SetPrize(const objectLogic::StampsCollectionBase& collection);
  void SetNotifications(const objectLogic::StampsCollectionBase& collection);

  // Named like its type, so the type needs engine:: in front to stay distinct from the field.
  Ref<engine::Button> Button;
  Ref<Image> CollectionImage, StampsProgressionImage;
  Ref<Text> StampsProgressionText;
  // prize may be unset; SetPrize then returns before it touches prizeIsPaid or prizeText.
  Ref<Object> NotificationNewStamp, NotificationDuplicateStamp, prize, prizeIsPaid;
  Ref<Text> prizeText;

  // Names here must match the fields above, so change both together.
  BOOST_DESCRIBE_CLASS(StampsCollectionButton, (Designed), (), (),
                       (Button, CollectionImage, StampsProgressionImage, StampsProgressionText, NotificationNewStamp,
                        NotificationDuplicateStamp, prize, prizeIsPaid, prizeText))
};
