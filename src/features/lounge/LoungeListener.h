// The lounge's resident service: knows whether the lounge is open and what runs in it, keeps its side button, follows
// the collections, and brings up the lounge's pop-ups.
#pragma once

#include <deque>

#include "core/OfLogin.h"
#include "core/VoraMonoton.h"
#include "engine/drawing/Sprite.h"
#include "kit/Latest.h"
#include "kit/PlayerWaits.h"
#include "records/lounge/LoungeRecords.h"
#include "ui/AnyData.h"

enum class AssetBundleControllerType : int;

class SideButtonBase;
namespace objectLogic {
struct AllChallengesCompleted;
struct AvailablePrizesData;
struct ExtraChallengesData;
struct SocketAPIerror;
}  // namespace objectLogic

class LoungeListener : public VoraMonoton<LoungeListener> {
 public:
  using Models = std::shared_ptr<objectLogic::ModelCollectionsItemsData>;
  using PackageType = AssetBundleControllerType;

  static inline Event<bool> ToggleLoungeLobbyButtons;
  static inline Event<const Models&> OnModelCollectionsClientData;  // every record, before it is applied

  bool isItemReady = false;     // the rooms have been fetched
  OfLogin<bool> FeatureIsDone;  // the last room of the second round is completed

  // ---- What runs
  bool isLoungeActive() { return checkForLoungeAvailability(); }
  bool checkForLoungeAvailability();
  static bool IsCollectionModelsActive();
  static bool IsisInfiChallengesActive();  // and the lounge is open
  static std::vector<PackageType> GetCurrentLoungeTypes();
  static bool CheckIfDownloadedLoungeBundles();

  // ---- The event and its rounds
  const std::string& GetCurrentModelName() const { return currentModelName; }
  static std::string GetCurrentEventName() { return *currentEventName + "_"; }
  static bool HasEverydayLook() { return currentEventName->empty() || *currentEventName == "default"; }
  static void setCurrentEventName(const std::string& modelId);
  static bool IsLastRoomOfRoundTwoCompleted(const std::vector<objectLogic::ModelCollectionsItem>& models,
                                            const std::string& modelId);
  bool IsRoundTwoActiveForItemsCollections() const { return isRoundTwoActiveItemsCollections; }
  bool IsRoundTwoForExtraChallenges() const { return isRoundTwoActiveInExtraChallenges; }
  static bool IsRoundTwoActiveForInfiniteChallenges();
  void setRoundTwoForItemsCollections(bool state) { isRoundTwoActiveItemsCollections = state; }
  void setRoundTwoForExtraChallenges(const objectLogic::ExtraChallengesData& data);
  static void ResetPrefs();

  // ---- The rooms
  void RequestUpdatedCollectionModelsDataFromServer();
  SpritePtr GetCollectionRoomSprite(int room);
  SpritePtr GetCollectionRoomLogo(int room) const;

  // ---- Pop-ups. A close action runs also where nothing can be shown.
  bool OpenLounge();  // false: its packages are missing
  void OpenCollectionsPopup(Action<> onClosed = {});
  void ShowRewardPopup(const Shared<objectLogic::AvailablePrizesData>& prize, Action<> onClosed);
  void ShowAllChallengesCompletedPopup(const Shared<objectLogic::AllChallengesCompleted>& prizes);
  void loadLoungePopups(const AnyData& data, Action<> onClosed = {});
  void loadAndOpenCollectionsSecondRoundPopup();
  void NoteChallengesSecondRoundSeen();  // which is announced once in an event
  static std::string GetPopupNameByType(PackageType type);
  static void LoadPopupTemplate(PackageType type, Action<Ref<Object>> take);  // none when it can't be had

  // ---- What waits for the pop-ups manager
  AnyData GetPopupDataForLoungePopupManager();
  void AddChildPopup(AnyData data, bool addNext);
  bool IsChildPopupsToShow() const { return !childPopupsData.empty(); }
  void ClearPopups();

 private:
  static constexpr const char *COLLECTIONS_ROOM_POPUP = "LoungeCollectionsRoomsPopup",
                              *PUZZLE_COLLECTIONS_POPUP = "PuzzleCollectionsPopup",
                              *LOUNGE_POPUPS_MANAGER = "LoungePopupsManager";
  enum class When { InItsTurn, AtOnce };

  void OnCreated() override;
  void onUserLoginComplete();
  void OnCreatedFirstFeatureInGrid(const Ref<Object>& grid);
  void SetUpLobby();
  void CheckForLoungeTimer();
  static std::string KeyOfEvent(const char* preference) { return preference + *currentEventName; }
  int NumberOfEvent() const { return static_cast<int>(loungeEventDuration); }  // many have the same name, none its end

  void OnGetModelCollectionsItems(Models models);
  void OnModelCollectionsItems(std::shared_ptr<convertableObjects> push,
                               std::shared_ptr<objectLogic::SocketAPIerror> error);
  void AnnounceNews(const objectLogic::Collection& collection, int room, bool isLast,
                    const objectLogic::ModelCollectionsItemsData& news);
  void OnErrorHandler();
  void DownloadCompletionCollectionsImgs();
  void TakeRoomSpritesFromPackage();

  void FetchRoomsAndOpenThem(Action<> onClosed);
  void loadAndOpenCollections(const AnyData& data, When when, Action<> onClosed);
  void loadAndOpenAllCollectionsCompletedPopup();
  void TellOfRoomsAfterLogin();
  void loadAndOpenChallengesSecondRoundPopup();
  void loadPopupByType(PackageType type, const AnyData& data, When when, Action<> onClosed = {},
                       const std::optional<PlayerWaits>& wait = {});
  bool JoinWaitingFind(const AnyData& data);
  void openPopup(PackageType type, const Ref<Object>& prefab, When when, const AnyData& data, Action<bool> onAnswer);
  void onPopupClosed(bool answer, const std::string& name);

  static inline OfLogin<std::string> currentEventName;
  std::string currentModelName;
  bool isRoundTwoActiveInExtraChallenges = false, isRoundTwoActiveItemsCollections = false;
  std::int64_t loungeEventDuration = 0;  // its end, in seconds since 1970
  bool _isLobbyBuilt = false;
  Latest _latest;
  Ref<SideButtonBase> loungeSideButton;
  Guid _timerGuid;

  std::vector<SpritePtr> collectionRoomsLogoSprites;
  OfLogin<std::vector<SpritePtr>> collectionRoomsSprites;  // a later login may bring another event
  OfLogin<size_t> collectionDownloadIndex;

  std::deque<AnyData> childPopupsData;
  std::vector<std::string> popupsQueue;  // the templates of those that were handed over, and have not answered

  BOOST_DESCRIBE_CLASS(LoungeListener, (Component), (loadAndOpenCollectionsSecondRoundPopup), (),
                       (collectionRoomsLogoSprites))
};
