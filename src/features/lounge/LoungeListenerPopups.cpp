// How the lounge's pop-ups are loaded from their packages and queued.
#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "features/lounge/LoungeCommands.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/popups/CollectItemPopup.h"
#include "features/lounge/popups/LoungePopupsManager.h"
#include "features/lounge/rooms/LoungeCollectionRoomPopup.h"
#include "kit/ShowUntilSeen.h"
#include "network/ConnectionWarnings.h"
#include "network/Neighbours.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "records/inbox/Message.h"
#include "screens/ConnectionPopups.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

// ---- What others ask for

bool LoungeListener::OpenLounge() {
  // The packages are asked about before anything opens, so a false answer leaves the screen as it
  // was.
  if (!CheckIfDownloadedLoungeBundles()) return false;
  auto& challenges = InfiniteChallengesListener::Instance;
  if (!InfiniteChallengesListener::IsInfiChallengesActive())
    OpenCollectionsPopup();
  else if (challenges && !PopupManager::IsPopupDisplaying(InfiniteChallengesListener::PopupName))
    challenges->OpenPopupWithUpdatedData();
  // True also where nothing new opened, such as when the challenges' pop-up is already displaying.
  return true;
}

void LoungeListener::OpenCollectionsPopup(Action<> onClosed) {
  // Without rooms the fetch comes first, and its handler calls this method again only once the
  // rooms are known, so an empty answer can't send the two round in a circle.
  if (LoungeDataManager::Instance->GetAllCollectionRoomData().empty()) return FetchRoomsAndOpenThem(onClosed);
  LoungeCollectionRoomPopup::LoungeCollectionRoomData current{LoungeDataManager::Instance->GetCurrentCollectionIndex()};
  loadAndOpenCollections(current, When::AtOnce, onClosed);
}

void LoungeListener::FetchRoomsAndOpenThem(Action<> onClosed) {
  // Made before the request goes out and copied into both handlers, so that each can tell on its
  // arrival whether the player still waits.
  PlayerWaits wait;
  auto open = [=, this](Models models) {
    // The records are handed on even when the wait is over; only the opening depends on it.
    OnGetModelCollectionsItems(models);
    bool areKnown = !LoungeDataManager::Instance->GetAllCollectionRoomData().empty();
    // The close action runs once on either path: it travels on with the pop-up here, or runs below
    // when nothing opens. The refusal is told only to a player who still waits.
    if (areKnown && !wait.IsOver()) return OpenCollectionsPopup(onClosed);
    onClosed();
    if (!wait.IsOver()) UIlogic::TellOfRefusal();
  };
  auto fail = [=, this] {
    OnErrorHandler();
    onClosed();
    if (!wait.IsOver()) UIlogic::TellOfRefusal();
  };
  New<GetModelCollectionsItemsCommand>()->WithResponseHandler({this, open}).WithErrorHandler({this, fail}).Execute();
}

void LoungeListener::loadAndOpenCollections(const AnyData& data, When when, Action<> onClosed) {
  // A fresh wait covers the loading of the template. News passes none and so is shown however late
  // its package comes.
  loadPopupByType(PackageType::LOUNGE_COLLECTION_ROOMS, data, when, onClosed, PlayerWaits());
}

void LoungeListener::ShowRewardPopup(const Shared<objectLogic::AvailablePrizesData>& prize, Action<> onClosed) {
  loadLoungePopups(prize, std::move(onClosed));
}

void LoungeListener::ShowAllChallengesCompletedPopup(const Shared<objectLogic::AllChallengesCompleted>& prizes) {
  // Closing the pop-up is what sends the collecting of the rewards, and loadPopupByType runs that
  // action also where it can't show anything, so the prize doesn't hang on the pop-up.
  loadLoungePopups(prizes, &InfiniteChallengesListener::SendCollectRewardsToServer);
  loadAndOpenChallengesSecondRoundPopup();
}

void LoungeListener::loadLoungePopups(const AnyData& data, Action<> onClosed) {
  // The type held in the data decides the treatment. Rooms, items and messages wait their turn,
  // while challenge prizes open at once and take the close action with them. Data of another type
  // is passed over without a word.
  if (data.As<LoungeDataManager::CollectionRoomData>() || data.As<CollectItemPopup::CollectItemPopupData>() ||
      data.As<objectLogic::Message>())
    loadPopupByType(PackageType::LOUNGE_POPUPS_MANAGER, data, When::InItsTurn);
  else if (data.As<objectLogic::AllChallengesCompleted>() || data.As<objectLogic::AvailablePrizesData>())
    loadPopupByType(PackageType::LOUNGE_POPUPS_MANAGER, data, When::AtOnce, onClosed);
}

void LoungeListener::loadAndOpenAllCollectionsCompletedPopup() {
  loadPopupByType(PackageType::LOUNGE_POPUPS_MANAGER, AllCollectionsCompleted{}, When::InItsTurn);
}

void LoungeListener::loadAndOpenChallengesSecondRoundPopup() {
  auto challenges = InfiniteChallengesListener::Instance->GetUpdatedData();
  if (challenges && challenges->mainBarRound > 0) return;  // the day's second one is full already
  // The key holds the event's name and the value its end, so a returning name is announced anew:
  // with 1000 stored, an event of that name ending at 1000 stays silent, and one ending at 2000 is
  // shown. Nothing is written here; until NoteChallengesSecondRoundSeen runs, the check lets the
  // news through again.
  if (Preferences::GetInt(KeyOfEvent(ConstPlayerPrefs::SHOWN_CHALLENGES_ROUND_TWO_POPUP)) == NumberOfEvent()) return;
  loadPopupByType(PackageType::LOUNGE_POPUPS_MANAGER, ChallengesSecondRound{}, When::InItsTurn);
}

void LoungeListener::NoteChallengesSecondRoundSeen() {
  Preferences::SetInt(KeyOfEvent(ConstPlayerPrefs::SHOWN_CHALLENGES_ROUND_TWO_POPUP), NumberOfEvent());
}

void LoungeListener::loadAndOpenCollectionsSecondRoundPopup() {
  loadPopupByType(PackageType::LOUNGE_POPUPS_MANAGER, CollectionsSecondRound{}, When::InItsTurn);
}

// ---- From the package to the queue

std::string LoungeListener::GetPopupNameByType(PackageType type) {
  // The event's prefix must stay in front of the plain name, because LoadPopupTemplate cuts off
  // exactly that many characters to reach the everyday template.
  if (type == PackageType::LOUNGE_POPUPS_MANAGER) return GetCurrentEventName() + LOUNGE_POPUPS_MANAGER;
  if (type == PackageType::LOUNGE_COLLECTION_ROOMS)
    return GetCurrentEventName() + (LoungeHelp::IsPuzzleMode() ? PUZZLE_COLLECTIONS_POPUP : COLLECTIONS_ROOM_POPUP);
  log::Error("{0}: Popup of type -> '{1}' was not set!", "LoungeListener", NameOf(type));
  return GetCurrentEventName();
}

// An event that brings no template of its own gets the everyday one.
void LoungeListener::LoadPopupTemplate(PackageType type, Action<Ref<Object>> take) {
  // The success and the failure callback are copies of one function, so the taker is shared
  // between them. It is swapped out as it is called, and only the first of the two can reach it.
  auto once = std::make_shared<Action<Ref<Object>>>(std::move(take));
  auto find = [type, once](AssetPackagePtr package) {
    std::string name = GetPopupNameByType(type);
    Ref<Object> found;
    if (package && !HasEverydayLook()) found = package->LoadAssetFromPackage<Object>(name);
    // For an event "winter" the name "winter_LoungePopupsManager" is tried first, then the seven
    // characters of "winter_" are cut off and "LoungePopupsManager" is tried. With an everyday
    // look only the second search happens. Without a package both are skipped and the taker gets
    // none.
    if (package && !found) found = package->LoadAssetFromPackage<Object>(name.substr(GetCurrentEventName().size()));
    std::exchange(*once, {})(found);
  };
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByName(type, find, {}, {}, false,
                                                             [find](const auto&) { find(nullptr); });
}

void LoungeListener::loadPopupByType(PackageType type, const AnyData& data, When when, Action<> onClosed,
                                     const std::optional<PlayerWaits>& wait) {
  bool isNews = type == PackageType::LOUNGE_POPUPS_MANAGER;  // which waits for its package
  // The rooms need their packages here already, while news only needs two current types and lets
  // its package follow. Whoever is turned away still gets the close action, or a caller that waits
  // for it would be stuck.
  if (isNews ? GetCurrentLoungeTypes().size() < 2 : !CheckIfDownloadedLoungeBundles()) return onClosed();
  // Stored before the template is asked for, so news keeps the order of its requests whatever
  // order the templates arrive in. The manager draws it from there through
  // GetPopupDataForLoungePopupManager.
  if (isNews && !JoinWaitingFind(data)) childPopupsData.push_back(data);
  auto open = [=, this, name = GetPopupNameByType(type)](Ref<Object> prefab) {
    // Three cases follow. Without a wait a found template opens at any time; with a running wait
    // it opens too; with one that is over it is dropped and only the close action runs. A lost
    // connection is told only to someone still waiting, though the log gets each failure.
    bool isWaitedFor = wait && !wait->IsOver();
    if (!prefab) {
      log::Error("LoungeListener: Failed finding bundle lounge - " + name);
      if (isWaitedFor) http::TellOfLostConnection();
    }
    if (!prefab || (wait && !isWaitedFor)) return onClosed();
    // Noted before the pop-up opens, so that its answer finds the name to strike off.
    popupsQueue.push_back(name);
    openPopup(type, prefab, when, data, {this, [=, this](bool answer) {
                                           onPopupClosed(answer, name);
                                           onClosed();
                                         }});
  };
  LoadPopupTemplate(type, {this, open});
}

// The request names its package, or that would be unloaded while it waits.
void LoungeListener::openPopup(PackageType type, const Ref<Object>& prefab, When when, const AnyData& data,
                               Action<bool> onAnswer) {
  // This name is shared: RoomPrize counts open pop-ups by it, and TellOfRoomsAfterLogin looks for
  // unseen ones under it. Change it in all of these places together.
  auto request = Popup::New()
                     ->WithName("LOUNGE")
                     ->WithParent(neighbours::mainCanvas())
                     ->WithPrefab(prefab)
                     ->WithBundleType(type)
                     ->WithData(data)
                     ->WithNotification(PopupShowNotification::All)
                     ->WithDialogResponse(std::move(onAnswer));
  when == When::AtOnce ? PopupManager::OpenPopup(request) : PopupManager::AddAndShowPopup(request);
}

// With the last of them their packages go.
void LoungeListener::onPopupClosed(bool answer, const std::string& name) {
  if (!answer) return;
  // One name may stand here several times, and one answer strikes off just one of them. With the
  // manager's name twice, the first closing leaves the other, and the packages stay.
  if (auto found = std::ranges::find(popupsQueue, name); found != popupsQueue.end()) popupsQueue.erase(found);
  if (!popupsQueue.empty()) return;
  auto& packages = ReferencerProvider::ManagerAssetsBundle();
  // The main package also serves its scene and stays while that is loaded. The manager's package
  // stays while news still waits for it.
  if (!packages->IsSceneLoaded(PackageType::LOUNGE_MAIN)) packages->UnloadBundle(PackageType::LOUNGE_MAIN);
  packages->UnloadBundle(PackageType::LOUNGE_COLLECTION_ROOMS);
  if (!IsChildPopupsToShow()) packages->UnloadBundle(PackageType::LOUNGE_POPUPS_MANAGER);
}

// ---- What waits for the pop-ups manager

// What is found in one room meanwhile is shown together, or the room would open anew for each item.
bool LoungeListener::JoinWaitingFind(const AnyData& data) {
  auto found = data.As<CollectItemPopup::CollectItemPopupData>();
  for (const AnyData& each : childPopupsData) {
    auto waiting = each.As<CollectItemPopup::CollectItemPopupData>();
    // Room and source must both match, since the pop-up shows one source line for all its items.
    // Items 1 and 3 of room 2 from "spin" take in a new item 4 from "spin" and become 1, 3, 4; the
    // same item from "sale" gets an entry of its own. Data that is no find joins nothing.
    if (!found || !waiting || waiting->collectionRoomIndex != found->collectionRoomIndex ||
        waiting->fromText != found->fromText)
      continue;
    std::ranges::copy(found->unlockedItemsIDs, std::back_inserter(waiting->unlockedItemsIDs));
    return true;
  }
  return false;
}

AnyData LoungeListener::GetPopupDataForLoungePopupManager() {
  // Empty data tells the caller that nothing is left.
  if (childPopupsData.empty()) return {};
  AnyData first = childPopupsData.front();
  childPopupsData.pop_front();
  return first;
}

void LoungeListener::AddChildPopup(AnyData data, bool addNext) {
  // This only stores the data and requests no pop-up, unlike loadPopupByType.
  childPopupsData.insert(addNext ? childPopupsData.begin() : childPopupsData.end(), std::move(data));
}

// A long break may come before the player has read of a room's prize, or that the rooms begin anew.
void LoungeListener::TellOfRoomsAfterLogin() {
  // A copy, which the callback below keeps, so the news outlasts a clearing of the waiting list
  // before it runs.
  auto untold = childPopupsData;
  std::erase_if(untold, [](const AnyData& each) {
    return !each.As<LoungeDataManager::CollectionRoomData>() && !each.As<CollectionsSecondRound>();
  });
  if (untold.empty() || UnseenPopups::Contain("LOUNGE")) return;
  ShowAfterLogin("LOUNGE", {this, [=, this] {
                              for (auto& news : untold)
                                loadPopupByType(PackageType::LOUNGE_POPUPS_MANAGER, news, When::InItsTurn);
                            }});
}

// What makes way for something that was tapped comes after it.
void LoungeListener::ClearPopups() {
  // A cleared pop-up may still answer later; onPopupClosed allows for a name it no longer finds.
  popupsQueue.clear();
  if (!IsMakingWay()) childPopupsData.clear();
}
