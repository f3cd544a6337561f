/*
 * Runs the lounge's waiting pop-ups as a chain of children. Each turn fetches data from the
 * listener, picks a prefab by the data's type and opens it; the child's destruction calls GoOn,
 * which starts the next turn. Data without a prefab are passed over, and empty data end the chain
 * and destroy this pop-up.
 */
#include "features/lounge/popups/LoungePopupsManager.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/popups/CollectItemPopup.h"
#include "features/lounge/rooms/LoungeCollectionRoomPopup.h"
#include "records/AssetBundleControllerType.h"
#include "records/inbox/Message.h"
#include "records/infinite/InfiniteChallengesRecords.h"
#include "screens/TimeIsUp.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(LoungePopupsManager);

void LoungePopupsManager::initPopup(const AnyData&) {
  PopupData->BundleType = AssetBundleControllerType::LOUNGE_POPUPS_MANAGER;
}

void LoungePopupsManager::ShowChildPopupByCurrentIndex() {
  // A further call while a child is up or its prefab is loading must not fetch the next data; GoOn
  // will do so in its turn.
  if (isShowingChild) return;
  AnyData data = LoungeListener::Instance->GetPopupDataForLoungePopupManager();
  if (!data) return unloadAndDestroy();
  // Set before either branch, since both may reach GoOn at once, which clears it again.
  isShowingChild = true;
  if (data.As<LoungeCollectionRoomPopup::LoungeCollectionRoomData>()) return ShowRooms(data);
  showChildPopup(TemplateFor(data), data);
}

// Completions, items and gifts are matched above the test for an active lounge, so they still show
// after its end. A null result makes showChildPopup move on.
Ref<Object> LoungePopupsManager::TemplateFor(const AnyData& data) const {
  bool isPuzzle = LoungeHelp::IsPuzzleMode();
  if (data.As<LoungeDataManager::CollectionRoomData>())
    return isPuzzle ? puzzleCompletedPopup : collectionCompletedPopup;
  if (data.As<CollectItemPopup::CollectItemPopupData>()) return isPuzzle ? collectPiecePopup : collectItemPopup;
  if (data.As<objectLogic::Message>() || data.As<objectLogic::AvailablePrizesData>()) return collectGiftsPopup;
  if (data.As<objectLogic::AllChallengesCompleted>()) return allChallengesCompletedPopup;
  if (data.As<AllCollectionsCompleted>()) return allCollectionsCompletedPopup;
  if (!LoungeListener::Instance->isLoungeActive()) return nullptr;  // no round begins after the end
  if (data.As<ChallengesSecondRound>()) return challengesSecondRoundPopup;
  return data.As<CollectionsSecondRound>() ? collectionsSecondRoundPopup : nullptr;
}

void LoungePopupsManager::ShowRooms(const AnyData& data) {
  if (!LoungeListener::Instance->isLoungeActive()) {
    UIlogic::TellThatTimeIsUp();
    return GoOn();
  }
  // The callback owns its copy of data and holds wait for as long as it lives itself, not just for
  // this call.
  auto show = [this, data, wait = PlayerWaits()](Ref<Object> prefab) {
    if (!prefab) log::Error("LoungePopupsManager: Failed opening Collections Room popup!");
    showChildPopup(prefab, data);
  };
  LoungeListener::LoadPopupTemplate(AssetBundleControllerType::LOUNGE_COLLECTION_ROOMS, {this, show});
}

// Only the end of this very child leads on, however it ends.
void LoungePopupsManager::showChildPopup(const Ref<Object>& prefab, const AnyData& data) {
  if (!prefab) return GoOn();
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("LOUNGE_POPUPS")
                                   ->WithParent(GetObject())
                                   ->WithPrefab(prefab)
                                   ->WithData(data)
                                   ->WithNotification(PopupShowNotification::All)
                                   ->WithPopupDestroyed({this, &LoungePopupsManager::GoOn}));
}

void LoungePopupsManager::GoOn() {
  // Must come first, or the guard in ShowChildPopupByCurrentIndex would stop the chain.
  isShowingChild = false;
  ShowChildPopupByCurrentIndex();
}

void LoungePopupsManager::unloadAndDestroy() {
  DialogResponse(true);
  DestroyPopup();
}
