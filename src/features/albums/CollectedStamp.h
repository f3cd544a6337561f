// A stamp as it looks anywhere: frame, picture, stars and name.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "records/albums/AlbumRecords.h"

using StampPtr = Shared<objectLogic::Stamp>;

class CollectedStamp : public Designed {
 public:
  void InitCollectedStamp(const objectLogic::Stamp& stamp);

 private:
  static Color GetStampColor(const objectLogic::Stamp& stamp);
  void SetCollectToDiamond();

  std::vector<Ref<Object>> _starsObjects;
  Ref<Text> _stampText;
  Ref<Image> _textBackground, _stampImage, _frameImage;
  SpritePtr _diamondSprite, _regularSprite;

  BOOST_DESCRIBE_CLASS(CollectedStamp, (Designed), (), (),
                       (_starsObjects, _stampText, _textBackground, _stampImage, _frameImage, _diamondSprite,
                        _regularSprite))
};

// A stamp outside the album, with a badge that says whether it is new or how many more there are.
class CollectedStampParent : public Designed {
 public:
  void SetStamp(const objectLogic::Stamp& stamp);

 private:
  void UpdateNotifications(const objectLogic::Stamp& stamp);

  Ref<Object> _notificationDuplicate, _notificationNew;
  Ref<CollectedStamp> _collectedStamp;

  BOOST_DESCRIBE_CLASS(CollectedStampParent, (Designed), (), (),
                       (_notificationDuplicate, _notificationNew, _collectedStamp))
};
