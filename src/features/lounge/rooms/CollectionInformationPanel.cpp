/*
 * Writes one room's record into the panel's images and texts, then applies the second round's look
 * if that round is active. The room's index picks both the record and the pictures.
 */
#include "features/lounge/rooms/CollectionInformationPanel.h"

#include "engine/content/Describe.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"

REGISTER_COMPONENT(CollectionInformationPanel);

namespace {

// Locked goes before completed, so the prize is seen only for an open, unfinished room.
std::string PrizeText(const LoungeDataManager::CollectionRoomData& room) {
  if (room.IsLocked) return "Unlock to reveal";
  return room.IsCompleted ? "COMPLETED" : ToText(room.TotalWinPrize, "N0");
}

}  // namespace

void CollectionInformationPanel::UpdatePanelUI(int index) {
  auto& rooms = LoungeDataManager::Instance->GetAllCollectionRoomData();
  // A caller with more panels than rooms passes such an index; the panel then stays as it is.
  if (index < 0 || index >= std::ssize(rooms)) return;
  auto& room = rooms[index];
  if (CollectionImage) CollectionImage->SetSprite(LoungeListener::Instance->GetCollectionRoomSprite(index));
  if (CollectionLogo) CollectionLogo->SetSprite(LoungeListener::Instance->GetCollectionRoomLogo(index));
  // Indexes count from 0: index 2 of 8 rooms reads 3/8.
  if (LevelText) LevelText->Set(Format("<color=#FFF600>{0}<color=#ffffff>/{1}", index + 1, rooms.size()));
  if (ItemsText) ItemsText->Set(Format("{0}/{1}", room.CurrentItems, room.TotalItems));
  if (CompletionPrize) CompletionPrize->Set(PrizeText(room));
  LoungeHelp::ShowAll({InProgressContainer}, !room.IsCompleted);
  LoungeHelp::ShowAll({CompletedContainer}, room.IsCompleted);
  CheckForSecondRound();
}

void CollectionInformationPanel::CheckForSecondRound() {
  auto childImage = Get<Image>();
  // Checked before anything changes, so the first titles are not hidden without a new background.
  if (!LoungeListener::Instance->IsRoundTwoActiveForItemsCollections() || !secondRoundSprite || !childImage) return;
  LoungeHelp::ShowAll(firstRoundTitles, false);
  LoungeHelp::ShowAll({secondRoundObj}, true);
  if (ItemsText) ItemsText->color = Color{1, 1, 1, 1};
  childImage->SetSprite(secondRoundSprite);
}
