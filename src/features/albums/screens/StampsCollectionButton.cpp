/*
 * Fills one button of the row from its collection. SetButton stores the index, picks the icon and
 * has three helpers draw the progress, the prize and the badges from the same record. Each call
 * replaces the press handler, so just the last one given runs.
 */
#include "features/albums/screens/StampsCollectionButton.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "features/albums/AlbumHelp.h"
#include "features/albums/StampCollectionService.h"

REGISTER_COMPONENT(StampsCollectionButton);

void StampsCollectionButton::SetButton(int collectionIndex, const Collection& collection, Action<> onClick,
                                       const SpritePtr& completedSprite) {
  // Written into the shared record, so its other holders see the index too.
  collection->collectionIndex = collectionIndex;
  CollectionImage->SetSprite(StampCollectionService::Instance().IconOf(collection->logoFileName));
  if (collection->completed) StampsProgressionImage->SetSprite(completedSprite);
  SetCurrentCollectedStamps(*collection);
  SetPrize(*collection);
  SetNotifications(*collection);
  Button->OnPress.RemoveAll();
  Button->OnPress.Add(std::move(onClick));
}

void StampsCollectionButton::SetCurrentCollectedStamps(const objectLogic::StampsCollectionBase& collection) {
  int owned = collection.CountOwned();
  StampsProgressionText->Set(Format("{0} / {1}", owned, collection.stamps.size()));
  // Testing owned first avoids 0 / 0 for a collection without stamps. With 3 of 12 the text is 3 /
  // 12 and the fill 0.25.
  StampsProgressionImage->SetFill(
      owned == 0 ? 0 : static_cast<float>(owned) / static_cast<float>(collection.stamps.size()));
}

void StampsCollectionButton::SetPrize(const objectLogic::StampsCollectionBase& collection) {
  if (!prize) return;  // the glossy ones have several
  // The number goes before the ready-made text, which serves when totalWin is 0 or less; if that
  // text is empty, the prize is hidden.
  std::string sum = collection.totalWin > 0 ? Utils::ToNumberFormatted(collection.totalWin, 2) : collection.totalWinStr;
  prizeText->Set(sum);
  prize->SetActive(!sum.empty());
  prizeIsPaid->SetActive(collection.collected);
}

void StampsCollectionButton::SetNotifications(const objectLogic::StampsCollectionBase& collection) {
  int duplicates = collection.CountDuplicates();
  AlbumHelp::ShowBadge(NotificationNewStamp, collection.CountUnseen() > 0, "NEW");
  AlbumHelp::ShowBadge(NotificationDuplicateStamp, duplicates > 0, Format("+{0:N0}", duplicates));
}
