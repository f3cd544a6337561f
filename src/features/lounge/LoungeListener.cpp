// What runs, the side button and the collections. The pop-ups are in LoungeListenerPopups.cpp.
#include "features/lounge/LoungeListener.h"

#include "core/ConstPlayerPrefs.h"
#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "core/VoraEventSystem.h"
#include "engine/basics/Words.h"
#include "engine/platform/Preferences.h"
#include "features/infinite/InfiniteChallengesListener.h"
#include "features/lounge/LoungeCommands.h"
#include "features/lounge/LoungeDataManager.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/popups/CollectItemPopup.h"
#include "features/lounge/scene/CollectionRoomsPortal.h"
#include "kit/AskUntilAnswered.h"
#include "network/socketProvidor.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/DesignSections.h"
#include "records/design/ManagerDesignUnity.h"
#include "records/slots/ClientData.h"
#include "services/Pictures.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Neighbours.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(LoungeListener);

namespace {

using objectLogic::ModelCollectionsItem;

// Seven days, or 604,800,000 milliseconds. With that much time or more left, the side button shows
// no countdown.
constexpr std::int64_t CountdownFrom = 7 * 24 * 3600 * 1000;  // milliseconds

bool IsSecondRound(const std::string& modelId) {
  // Looked for anywhere in the id, not just at its end. The id is put in small letters first, so
  // _B counts too.
  return SmallLetters(modelId).find("_b") != std::string::npos;
}

// None, and logged, when the list lacks it.
const ModelCollectionsItem* FindModel(const std::vector<ModelCollectionsItem>& models, const std::string& id) {
  // The result points into the caller's list, so it holds only while that list lives and stays
  // unchanged.
  auto found = std::ranges::find(models, id, &ModelCollectionsItem::modelId);
  if (found != models.end()) return &*found;
  log::Error("{0}: Error Converting '{1}', ex -> {2}", "LoungeListener", "ModelCollectionsItemsData",
             "there is no model " + id);
  return nullptr;
}

SpritePtr SpriteAt(const std::vector<SpritePtr>& sprites, int index) {
  // An index outside the list gives none, which callers treat like a picture that has not come.
  return index >= 0 && index < std::ssize(sprites) ? sprites[index] : nullptr;
}

}  // namespace

// ---- Coming to life

void LoungeListener::OnCreated() {
  VoraMonoton::OnCreated();
  // A second copy must not subscribe, or each event would be handled twice.
  if (!IsTheInstance()) return;
  GetObject().GetOrAdd<LoungeDataManager>();
  LobbyStage::OnCreatedFirstFeatureInGrid.Add(this, &LoungeListener::OnCreatedFirstFeatureInGrid);
  StartState::OnUserLoginComplete.AddSingle({this, &LoungeListener::onUserLoginComplete});
  StartState::OnUserReLogin.Add(this, [] { LoungeDataManager::IsInLounge = false; });
  // Arriving in the lobby clears the flag; other scenes leave it as it was.
  ShownScene::MovedScene.Add(this, [](auto&) { LoungeDataManager::IsInLounge &= !ShownScene::IsLobby(); });
  neighbours::onPopupsCleared.Add(this, &LoungeListener::ClearPopups);
  VoraEventSystem::Instance().AboutToRelogin.AddListener({this, &LoungeListener::TellOfRoomsAfterLogin});
}

// The lobby is built only once, and a later login may bring a new event.
void LoungeListener::onUserLoginComplete() {
  if (IsCollectionModelsActive())
    socketProvidor::socketDelegate(socketDelegateEnum::MODEL_COLLECTIONS_ITEMS) = {
        this, &LoungeListener::OnModelCollectionsItems};
  // Before the lobby is built there is nothing to do here, as OnCreatedFirstFeatureInGrid makes up
  // for it.
  if (_isLobbyBuilt) SetUpLobby();
}

void LoungeListener::OnCreatedFirstFeatureInGrid(const Ref<Object>&) {
  _isLobbyBuilt = true;
  SetUpLobby();
}

// Can run again after each login. It removes the old button, then makes a new one if the present
// event calls for it.
void LoungeListener::SetUpLobby() {
  auto& bar = SideButtonsManager::Instance;
  if (loungeSideButton) bar->RemoveButton(SideButtonType::Lounge);
  // The old timer belonged to the removed button. With its id forgotten, CheckForLoungeTimer makes
  // one for the new button.
  _timerGuid = {};
  if (!isLoungeActive() || GameState::user->isNewUser) return;
  DownloadCompletionCollectionsImgs();
  if (LoungeHelp::Design().shouldShowSideButton && (IsCollectionModelsActive() || IsisInfiChallengesActive())) {
    auto settings = LoungeHelp::Data()->ClientData;
    loungeSideButton = bar->CreateLoungeButton({this, [this](SideButtonBase&) { OpenLounge(); }},
                                               settings ? settings->sideButtonIconURL : "");
    CheckForLoungeTimer();
  }
  // Does not depend on the side button: the rooms are asked for even when the design hides it.
  if (IsCollectionModelsActive()) RequestUpdatedCollectionModelsDataFromServer();
}

void LoungeListener::CheckForLoungeTimer() {
  std::int64_t left = MillisecondsUntil(DateOf(loungeEventDuration));
  if (!loungeSideButton || !loungeSideButton->CanSetTimer() || left >= CountdownFrom) return;
  // A running timer just gets the new time. Only when there is none to update does the code go on
  // to make one, so repeated calls don't pile up timers.
  if (TimerUtils::UpdateTimer(_timerGuid, left)) return;
  auto takeButtonAway = [] {  // unless it leads to the infinite challenges, which go on
    if (!InfiniteChallengesListener::IsInfiChallengesActive())
      SideButtonsManager::Instance->RemoveButton(SideButtonType::Lounge);
  };
  _timerGuid = loungeSideButton->SetTimer(
      loungeEventDuration,
      {.onTimerEnd = takeButtonAway, .isEventTimer = true, .includeDays = true, .amountOfTimeParams = 2});
}

// ---- What runs

bool LoungeListener::checkForLoungeAvailability() {
  auto lounge = LoungeHelp::Data();
  if (!lounge || !lounge->available) return false;
  // Stored before the checks below, because CheckForLoungeTimer reads the field and not the
  // login's data.
  loungeEventDuration = lounge->duration;
  // The server's flag alone is not enough: an event whose end has passed counts as unavailable.
  if (MillisecondsUntil(DateOf(loungeEventDuration)) <= 0) return false;
  CheckForLoungeTimer();
  return true;
}

bool LoungeListener::IsCollectionModelsActive() {
  // The order matters: Data() is dereferenced only after isLoungeActive has said yes. Before the
  // listener exists the answer is simply no.
  return Instance && Instance->isLoungeActive() && LoungeHelp::Data()->isCollectionModelsLive;
}

bool LoungeListener::IsisInfiChallengesActive() {
  // Bound to the lounge's event, unlike InfiniteChallengesListener::IsInfiChallengesActive, which
  // may still be true after it.
  return Instance && Instance->isLoungeActive() && LoungeHelp::Data()->isInfiChallenges;
}

std::vector<AssetBundleControllerType> LoungeListener::GetCurrentLoungeTypes() {
  // This package is in the list even when nothing runs, so callers can tell from the size alone: 1
  // means no running feature.
  std::vector types{PackageType::LOUNGE_POPUPS_MANAGER};
  if (IsCollectionModelsActive()) types.push_back(PackageType::LOUNGE_COLLECTION_ROOMS);
  if (InfiniteChallengesListener::IsInfiChallengesActive()) types.push_back(PackageType::INFINITE_CHALLENGES);
  return types;
}

bool LoungeListener::CheckIfDownloadedLoungeBundles() {
  auto types = GetCurrentLoungeTypes();
  return types.size() > 1 && ReferencerProvider::ManagerAssetsBundle()->IsFeatureInStorage(types);
}

// ---- The event and its rounds

void LoungeListener::setCurrentEventName(const std::string& modelId) {
  // An empty id leaves the former event name in place.
  if (modelId.empty()) return log::Error("LoungeListener: Error 'currentModelName' is NULL or EMPTY!");
  // Both rounds share one event name: spring_a and spring_b each give spring. An id without an
  // underscore is kept whole.
  currentEventName = modelId.substr(0, modelId.find('_'));
}

bool LoungeListener::IsLastRoomOfRoundTwoCompleted(const std::vector<ModelCollectionsItem>& models,
                                                   const std::string& modelId) {
  // The id tells the round, while the completion is read from the last collection of the list's
  // first model. Empty lists end the chain before front or back is called.
  return IsSecondRound(modelId) && !models.empty() && !models.front().collections.empty() &&
         models.front().collections.back().isCompleted;
}

bool LoungeListener::IsRoundTwoActiveForInfiniteChallenges() {
  // Read from the stored preferences. AnnounceNews writes the 1 when the first round is finished,
  // and an answer that still belongs to the first round writes 0.
  return Preferences::GetInt(KeyOfEvent(ConstPlayerPrefs::SHOWN_COLLECTIONS_ROUND_TWO_POPUP)) == 1;
}

void LoungeListener::setRoundTwoForExtraChallenges(const objectLogic::ExtraChallengesData& data) {
  // Missing challenges count as no second round.
  isRoundTwoActiveInExtraChallenges = data.ExtraChallenges && data.ExtraChallenges->repetitions;
}

void LoungeListener::ResetPrefs() {
  for (auto* key :
       {ConstPlayerPrefs::SHOWN_CHALLENGES_ROUND_TWO_POPUP, ConstPlayerPrefs::SHOWN_COLLECTIONS_ROUND_TWO_POPUP,
        ConstPlayerPrefs::FINISHED_DOWNLOADING_ALL_LOUNGE_ASSETBUNDLES})
    Preferences::Delete(KeyOfEvent(key));
}

// ---- The collections

void LoungeListener::RequestUpdatedCollectionModelsDataFromServer() {
  // A failure first settles isItemReady and then reports to AskUntilAnswered through onFailed,
  // which has to be called for it to learn that this attempt failed.
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      auto fail = [this, onFailed] {
                        OnErrorHandler();
                        onFailed();
                      };
                      New<GetModelCollectionsItemsCommand>()
                          ->WithResponseHandler({this, &LoungeListener::OnGetModelCollectionsItems})
                          .WithErrorHandler({this, fail})
                          .Execute();
                    }});
}

// What is known goes on counting.
void LoungeListener::OnErrorHandler() {
  // After a failure the items stay ready if rooms are known from an earlier answer. With no rooms
  // at all they are not ready.
  isItemReady = !LoungeDataManager::Instance->GetAllCollectionRoomData().empty();
}

void LoungeListener::OnGetModelCollectionsItems(Models models) {
  // Answers and pushes pass through the same _latest. One that it does not take is dropped before
  // it can change names or rooms.
  if (!_latest.Take(*models)) return OnErrorHandler();
  OnModelCollectionsClientData(models);
  // The assignment comes first and its result is passed on, so the model name and the event name
  // come from the same id.
  setCurrentEventName(currentModelName = models->defaultModelId);
  FeatureIsDone = IsLastRoomOfRoundTwoCompleted(models->modelCollectionsItems, currentModelName);
  if (currentModelName.empty()) return;
  setRoundTwoForItemsCollections(IsSecondRound(currentModelName));
  if (!isRoundTwoActiveItemsCollections)
    Preferences::SetInt(KeyOfEvent(ConstPlayerPrefs::SHOWN_COLLECTIONS_ROUND_TWO_POPUP), 0);
  auto* model = FindModel(models->modelCollectionsItems, currentModelName);
  if (!model) return;
  LoungeDataManager::Instance->UpdateCollections(model->collections);
  // Set only once the rooms are filled. The early returns above leave the flag as it was.
  isItemReady = true;
}

// The server's push, as opposed to the answer to a request. It reads its models from
// ModelCollectionsItemsClientData, and besides updating the rooms it announces what is new in
// them.
void LoungeListener::OnModelCollectionsItems(std::shared_ptr<convertableObjects> push,
                                             std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) {
    log::Error("{0}: {1}", "LoungeListener", error->ToString());
    return OnErrorHandler();
  }
  auto models = std::dynamic_pointer_cast<objectLogic::ModelCollectionsItemsData>(push);
  // A message of another type becomes null in the cast and is dropped without a log line.
  if (!models || !_latest.Take(*models)) return;
  OnModelCollectionsClientData(models);
  setCurrentEventName(currentModelName = models->defaultModelId);
  if (models->ModelCollectionsItemsClientData.empty()) return;
  auto* model = FindModel(models->ModelCollectionsItemsClientData, currentModelName);
  if (!model) return;

  // Has to come before the loop, since AnnounceNews reads the completed room back from the data
  // manager.
  LoungeDataManager::Instance->UpdateCollections(model->collections);
  // The portal is redrawn only if one is there at the moment.
  if (auto portal = World::FindFirst<CollectionRoomsPortal>())
    portal->UpdateCollectionRoomsPortal(LoungeDataManager::Instance->GetAllCollectionRoomData());
  for (int room = 0; auto& collection : model->collections) {
    // With the packages stored, pop-ups tell the news. Without them no pop-up can be shown, so the
    // prize of a completed current room is paid here directly.
    if (CheckIfDownloadedLoungeBundles())
      AnnounceNews(collection, room++, &collection == &model->collections.back(), *models);
    else if (collection.IsCurrent && collection.isCompleted)
      LoungeHelp::PayCoins(collection.totalWin, nullptr, models->answerOrder);
  }
}

// Loads the pop-ups of one room in a fixed order: new items, the completed room, then, after the
// last room, the end of all collections and the second round.
void LoungeListener::AnnounceNews(const objectLogic::Collection& collection, int room, bool isLast,
                                  const objectLogic::ModelCollectionsItemsData& news) {
  CollectItemPopup::CollectItemPopupData found{.collectionRoomIndex = room, .fromText = news.collectionModelWinType};
  for (auto& item : collection.Items)
    if (item.IsNew) found.unlockedItemsIDs.push_back(item.ItemId);
  if (!found.unlockedItemsIDs.empty()) loadLoungePopups(found);

  if (!collection.IsCurrent || !collection.isCompleted) return;
  // Dereferenced unchecked because UpdateCollections has just made one record for each collection.
  // It is a copy, so PaidBy reaches the pop-up but not the kept rooms.
  auto completed = *LoungeDataManager::Instance->GetCollectionRoomData(room);
  completed.PaidBy = news.answerOrder;
  loadLoungePopups(completed);
  // Only the last room, and only with isCompletedNow set, goes on to the closing pop-ups.
  if (!collection.isCompletedNow || !isLast) return;
  loadAndOpenAllCollectionsCompletedPopup();
  // No further round follows the second, so nothing more is announced.
  if (isRoundTwoActiveItemsCollections) return;
  Preferences::SetInt(KeyOfEvent(ConstPlayerPrefs::SHOWN_COLLECTIONS_ROUND_TWO_POPUP), 1);
  loadAndOpenCollectionsSecondRoundPopup();
}

// ---- Pictures of the rooms

// One at a time, so that they keep the order of the rooms.
void LoungeListener::DownloadCompletionCollectionsImgs() {
  auto& pictures = ManagerDesignUnity::Current().puzzleCompletionCollections;
  size_t next = collectionDownloadIndex;
  if (next >= pictures.size()) return;
  auto take = [this, next](const TexturePtr&, const SpritePtr& picture) {
    // Each download remembers its index. If two calls both ask for picture 2, the first to arrive
    // moves the index to 3 and the other finds that 2 no longer matches. A missing picture ends
    // the chain, and the next call goes on from the same index.
    if (!picture || next != collectionDownloadIndex) return;
    // Only ever grows: the list may already be longer because TakeRoomSpritesFromPackage has
    // filled later rooms.
    collectionRoomsSprites->resize(std::max(collectionRoomsSprites->size(), next + 1));
    (*collectionRoomsSprites)[next] = picture;
    // Moved on before the next call, which reads it to choose the next picture.
    collectionDownloadIndex = next + 1;
    DownloadCompletionCollectionsImgs();
  };
  Utils::DownloadImageFromUrl(pictures[next], {this, take});
}

// For the rooms whose own picture has not come. A room's prize may be told after the event.
void LoungeListener::TakeRoomSpritesFromPackage() {
  auto& packages = ReferencerProvider::ManagerAssetsBundle();
  // When the infinite challenges run, their package is used even if the collections run as well.
  auto type = InfiniteChallengesListener::IsInfiChallengesActive() ? PackageType::INFINITE_CHALLENGES
                                                                   : PackageType::LOUNGE_COLLECTION_ROOMS;
  // Only a stored package is used, so asking for a picture starts no download.
  if (!packages->IsBundleInStorage(type)) return;
  auto take = [this](AssetPackagePtr package) {
    size_t rooms = LoungeDataManager::Instance->GetAllCollectionRoomData().size();
    collectionRoomsSprites->resize(std::max(collectionRoomsSprites->size(), rooms));
    for (size_t room = 0; room < rooms; ++room) {
      auto& picture = (*collectionRoomsSprites)[room];
      // Rooms count from 0 and the package's pictures from 1, so room 0 takes Collection1_Image. A
      // picture that is already there is kept.
      if (!picture) picture = package->LoadAssetFromPackage<Sprite>(Format("Collection{0}_Image", room + 1));
      if (!picture) log::Error("LoungeListener: Failed getting Collections Sprites!");
    }
  };
  packages->GetBundleByType(type, {this, take});
}

SpritePtr LoungeListener::GetCollectionRoomSprite(int room) {
  if (!SpriteAt(collectionRoomsSprites, room)) TakeRoomSpritesFromPackage();
  // Read again in case the package has been handed over at once. If it comes later, this call
  // gives none and a later one finds the picture.
  return SpriteAt(collectionRoomsSprites, room);
}

SpritePtr LoungeListener::GetCollectionRoomLogo(int room) const {
  // Unlike the room pictures, logos have no fallback: a room without one gives none.
  return SpriteAt(collectionRoomsLogoSprites, room);
}
