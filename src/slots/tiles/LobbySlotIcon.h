// One machine's tile: its picture, ribbon, lock and jackpot. A tap fetches the machine's package, and the next opens
// it.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/records/Shared.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

class DownloadObjectManager;
class LobbyJackpotObject;
namespace objectLogic {
struct Slot;
}

class LobbySlotIcon : public Component {
 public:
  using Entry = Shared<objectLogic::Slot>;
  struct Parts {
    bool isGallery = false, includeJackpot = false, includeSlotHunt = false;
  };

  // While somebody listens to one of these two, the tile leaves the way into the machine to them.
  Event<const std::string&> selectedGameAction;
  Event<LobbySlotIcon&, const std::string&> OnRequestGoToSlotScene;
  Event<> downloadingGameAction;  // a tap has started the download

  void BindData(const Entry& entry, Parts parts);
  void UpdateSlotData(const Entry& entry);  // its lock, its jackpot and its marker

  void ClickOnGame();
  bool IsStored() const;     // the machine's package
  bool IsStoredElseFetch();  // with its progress on the tile
  void OpenGameFromQuest();
  void GotoGame();
  void DownloadGame(bool isCached);
  void MoveToSlotScene(const std::string& id, bool checksHighRollers);

  std::string GetSlotId() const;
  bool IsLocked() const { return isLocked; }
  bool IsBeingFetched() const { return IsAssetBundleBeingDownloaded; }
  Ref<Object> GetLobbySlotIconTransform() const { return iconImg->GetObject(); }
  Ref<Image> GetLobbySlotIconImage() const { return iconImg; }
  Ref<Button> GetLobbySlotButton() const { return SlotButton; }

 protected:
  void OnStart() override;
  void OnEnabled() override;

 private:
  void FetchIcon();
  void ShowIcon(const SpritePtr& picture);
  void ShowRibbon();
  void ShowJackpot(const objectLogic::Slot& entry);
  void CheckLock(const objectLogic::Slot& entry);
  void ShowLockHint();
  void CheckSlotHunt(const objectLogic::Slot& entry);
  void OnUnloadingBundle(const std::string& package);
  static void EnterMachine(const std::string& id);

  bool IsAssetBundle() const;
  void CheckPackage();
  void ShowOverlay();
  void RemoveOverlay();
  void DownloadFromTap();
  void OnQueue(bool isUnderWay);
  Routine FollowDownload();
  void OnDownloadError();
  std::vector<Ref<LobbySlotIcon>> Twins() const;  // the other tiles of this machine that are shown

  void ChangeScene();
  bool OffersHighRollers(const std::string& id);

  static inline int maxClickCount = 5, currntClickCount = 0;  // machines opened between two offers of the lounge

  Ref<Button> SlotButton;
  Ref<Image> iconImg, Lock, Badge, LockedBgImage;
  Ref<Text> LockedLevel, lockLevel, machineName;
  std::vector<SpritePtr> Ribbons;
  Ref<Object> slotHuntIndicatorPlaceholder;

  Entry slot;
  SpritePtr gameImg;
  bool _isGallery = false, _hasJackpot = false;
  Ref<LobbyJackpotObject> _jackpot;
  bool isLocked = false;
  bool _openFromQuest = false;
  std::vector<std::string> highRollersPopupSlotIds;
  bool IsAssetBundleBeingDownloaded = false;
  Routine downloadCoroutine;
  Ref<DownloadObjectManager> _downloadObject;

  BOOST_DESCRIBE_CLASS(LobbySlotIcon, (Component), (ClickOnGame), (),
                       (SlotButton, iconImg, Lock, Badge, LockedBgImage, LockedLevel, lockLevel, machineName, Ribbons,
                        slotHuntIndicatorPlaceholder))
};
