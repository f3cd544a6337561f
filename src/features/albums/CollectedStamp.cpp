/*
 * Fills a stamp's widget from its record: frame, name, tinted name plate, picture and stars.
 * CollectedStampParent passes the record to the CollectedStamp it holds and then sets its own
 * badges from the same record.
 */
#include "features/albums/CollectedStamp.h"

#include "core/log.h"
#include "engine/basics/Color.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampCollectionService.h"
#include "player/prizes/StampRules.h"

REGISTER_COMPONENT(CollectedStamp);
REGISTER_COMPONENT(CollectedStampParent);

void CollectedStamp::InitCollectedStamp(const objectLogic::Stamp& stamp) {
  _frameImage->SetSprite(_regularSprite);
  // Comes after the regular frame, which it replaces for a Diamond stamp.
  if (StampRules::GetStampRarityType(stamp.stampType) == StampType::Diamond) SetCollectToDiamond();
  _stampText->Set(stamp.name);
  _textBackground->color = GetStampColor(stamp);
  _stampImage->SetSprite(StampCollectionService::Instance().IconOf(stamp.fileName));
  AlbumHelp::ShowFirst(_starsObjects, StampRules::GetStarsCount(stamp.stampType));
}

void CollectedStamp::SetCollectToDiamond() {
  _frameImage->SetSprite(_diamondSprite);
  _textBackground->SetSprite(nullptr);
  _textBackground->plain = true;
  _textBackground->GetPlace().SetLocalPosition({0, -99.4f});
  _textBackground->GetPlace().SetSize({186, 27});
}

Color CollectedStamp::GetStampColor(const objectLogic::Stamp& stamp) {
  // A color that can't be read is logged and gives way to a default Color, so the picture and
  // stars are still filled in.
  if (auto color = ParseColor(stamp.reColorHex)) return *color;
  log::Error(stamp.reColorHex.empty() ? "CollectedStamp - The hex value of the stamp color return null from the server"
                                      : "CollectedStamp - Can't parse the hex value " + stamp.reColorHex + " to color");
  return {};
}

void CollectedStampParent::SetStamp(const objectLogic::Stamp& stamp) {
  _collectedStamp->InitCollectedStamp(stamp);
  UpdateNotifications(stamp);
}

void CollectedStampParent::UpdateNotifications(const objectLogic::Stamp& stamp) {
  _notificationNew->SetActive(stamp.isNew);
  // With 2 duplicates the badge is asked to show "2"; with 0 it is asked to stay hidden.
  AlbumHelp::ShowBadge(_notificationDuplicate, stamp.Duplicates() > 0, ToText(stamp.Duplicates()));
}
