/*
 * Leads through a room's new items with one button, then queues the room itself and closes. Fill
 * copies the data and shows the first item; each press shows another until none is left, and the
 * next press goes to the room. _currentIndex is the item to come, not the one on screen.
 */
#include "features/lounge/popups/CollectItemPopup.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/rooms/LoungeCollectionRoomPopup.h"
#include "kit/Collect.h"
#include "sound/VoraSoundManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(CollectItemPopup);

std::string CollectItemPopup::GetItemFromText(const std::string& source) {
  static const std::map<std::string, std::string> words{
      {"spin", "Spins"},
      {"message", "Inbox"},
      {"wildChallengesComplete", "Ultimate Challenge Win"},
      {"sale", "Coin Sale Purchase"},
      {"payment", "Coin Purchase"},
      {"tournamentWin", "Tournament Win"},
      {"extraChallengesProgressBar", "Christmas Challenge Milestone"}};
  // A word that is not listed shows as "MISSING" in the line, while "sale" gives "- From Coin Sale
  // Purchase -".
  return words.contains(source) ? words.at(source) : "MISSING";
}

bool CollectItemPopup::Fill(const AnyData& data) {
  auto found = data.As<CollectItemPopupData>();
  if (!found) return false;
  _found = *found;
  if (FromDescriptionText) FromDescriptionText->Set("- From " + GetItemFromText(_found.fromText) + " -");
  ShowNextItem();
  // With two items the index is 1 after Fill; the first press shows the second item and makes it
  // 2, and the second press goes to the room.
  GoToCollectionButton->OnPress.Add(this, [this] { _currentIndex < CountItems() ? ShowNextItem() : GoToRoom(); });
  After(1, this, [this] { PlayEffect(_itemWonSound); });
  return true;
}

bool CollectItemPopup::IsRoundTwo() const {
  return LoungeListener::Instance->IsRoundTwoActiveForItemsCollections();
}

void CollectItemPopup::ShowNextItem() {
  updateMainImage(_currentIndex, _found.collectionRoomIndex);
  updateButtonText(_currentIndex++);
}

void CollectItemPopup::updateMainImage(int index, int room) {
  if (itemSprites.empty()) return log::Error("CollectItemPopup: ItemSprite list is empty!");
  if (index >= CountItems()) return;
  size_t first = LoungeDataManager::Instance->GetStartItemIndex(room);
  // With a room starting at 12, item 3 takes sprite 14, as items count from 1. The remainder
  // brings each index to 0 when there is a single sprite.
  MainImage->SetSprite(itemSprites[(first + _found.unlockedItemsIDs[index] - 1) % itemSprites.size()]);
  Tween::PunchScale(MainImage->GetObject(), {0.15f, 0.15f}, 0.5, 4);
}

void CollectItemPopup::updateButtonText(int index) {
  const char* onwards = LoungeHelp::IsPuzzleMode() ? "To the puzzle!" : "Let's decorate!";
  GoToCollectionButtonText->Set(index < CountItems() - 1 ? "Next" : onwards);
}

void CollectItemPopup::GoToRoom() {
  // Locked first, or a second press during the animation would queue the room twice.
  SetButtonsInteractable({GoToCollectionButton, CloseButton}, false);
  // When all rooms are completed a new round follows, in which this one is empty.
  bool isLastItem = std::ranges::all_of(LoungeDataManager::Instance->GetAllCollectionRoomData(),
                                        &LoungeDataManager::CollectionRoomData::IsCompleted);
  LoungeListener::Instance->AddChildPopup(
      LoungeCollectionRoomPopup::LoungeCollectionRoomData{_found.collectionRoomIndex, _found.unlockedItemsIDs},
      isLastItem);
  // The room is queued before this closing. The base's ClosePopup is named outright, which passes
  // by the override below and its "Depart" outro.
  After(Utils::DoPressAnimation(GoToCollectionButton), this, [this] { LoungeNewsPopup::ClosePopup(); });
}

void CollectItemPopup::ClosePopup() {
  SetButtonsInteractable({GoToCollectionButton, CloseButton}, false);
  DestroyAfterOutro(popupAnimator, "Depart");
}
