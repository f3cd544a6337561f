/*
 * Draws the tile of one machine and leads a tap on it into that machine. BindData fills the tile
 * from a catalogue entry, and UpdateSlotData later refreshes its package, lock, jackpot and slot
 * hunt marker. A tap on a machine whose package is not stored starts the download, which a routine
 * follows on an overlay, and a further tap is needed to enter. With the package in place, GotoGame
 * deals with sales, locks and gallery tiles first, and ChangeScene then passes the id to a
 * listener or switches the scene itself.
 */
#include "slots/tiles/LobbySlotIcon.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Words.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "network/ConnectionWarnings.h"
#include "records/BtnActionType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/ManagerDesignUnity.h"
#include "services/Analytics.h"
#include "services/GameUtils.h"
#include "services/Pictures.h"
#include "shell/packages/CacheManager.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/DownloadObjectManager.h"
#include "shell/scenes/MainCanvas.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/tiles/LobbyJackpotsManager.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "slots/tiles/LobbyStage.h"
#include "slots/tiles/Neighbours.h"
#include "ui/Utils.h"

using objectLogic::ManagerDesignUnity;

REGISTER_COMPONENT(LobbySlotIcon);

namespace {

using Status = ASSET_BUNDLE_DOWNLOAD_STATUS;

constexpr std::array RibbonNames{"NEW", "SPECIAL", "ONFIRE", "FEATURED", "100LINES"};
constexpr size_t ComingSoonRibbon = 5;
constexpr float HintShownY = 401, HintHiddenY = 603;

Ref<CacheManager> Cache() {
  return ReferencerProvider::GetMonoRefByType<CacheManager>(Mono_References::CacheManager);
}

// For a machine that unlocks at level 20, a player at level 12 is locked out unless the unlock's
// guid is among the user's unlocks. While the user or the level is unknown, nothing counts as
// locked.
bool IsLockedForPlayer(const objectLogic::Unlock& unlock) {
  auto& user = GameState::user;
  return user && user->level && user->level->levelNumber < unlock.level &&
         !std::ranges::count(user->unlocks, unlock.guid);
}

// The cache knows a package by this hash, so a new version is fetched anew.
void StampPackage(const objectLogic::Slot& entry) {
  if (!entry.sceneBundle) return;
  auto item = CacheManager::GetSceneBundleByPlatform(entry.sceneBundle);
  // Id 7, name Sun and version 3 give the hash of "7_Sun_3". Without an item for this platform the
  // version counts as 0.
  entry.sceneBundle->slotHash = Hash128::Of(Format("{0}_{1}_{2}", entry.id, entry.name, item ? item->version : 0));
}

bool MayBeOfferedHighRollers() {
  auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->highRollersLoungePopup;
}

}  // namespace

// ---- Life

void LobbySlotIcon::OnStart() {
  maxClickCount = 5;
  currntClickCount = 0;
  if (!MayBeOfferedHighRollers()) return;
  auto design = ManagerDesignUnity::Current().highRollerLoungePopupDesign;
  if (!design) return log::Error("{0} - Could not find \"highRollersLoungePopupDesign\"", ClassName(*this));
  // Starting the count at its limit lets the first suitable tap bring the offer, without taps to
  // wait for.
  maxClickCount = currntClickCount = design->globalMaxClickCounter;
  highRollersPopupSlotIds = design->supportedSlots;
}

// The package may have come or gone while the tile was hidden.
void LobbySlotIcon::OnEnabled() {
  // OnQueue starts the progress routine just on an active tile, so a tile that was hidden takes up
  // the display again here.
  if (IsAssetBundleBeingDownloaded) return OnQueue(true);
  RemoveOverlay();
  // The tile can be enabled before BindData has given it an entry.
  if (slot) CheckPackage();
}

std::string LobbySlotIcon::GetSlotId() const {
  return slot ? slot->id : "";
}

// ---- Its looks

void LobbySlotIcon::BindData(const Entry& entry, Parts parts) {
  slot = entry;
  // Has to be known before ShowRibbon and the jackpot below, which both depend on it.
  _isGallery = parts.isGallery;
  GetObject().name = slot->id;
  machineName->Set(slot->name);
  StampPackage(*slot);
  FetchIcon();
  // FetchIcon destroys the tile when no picture is found, and the rest must not touch it then.
  if (!IsAlive()) return;
  ShowRibbon();
  SlotButton->SetInteractable(!slot->isSoon);
  CheckLock(*slot);
  // Kept in a field because UpdateSlotData shows the jackpot again without being given the parts.
  _hasJackpot = parts.includeJackpot && !_isGallery;
  ShowJackpot(*slot);
  if (parts.includeSlotHunt) CheckSlotHunt(*slot);
}

void LobbySlotIcon::UpdateSlotData(const Entry& entry) {
  StampPackage(*entry);
  // During a download the old package stays, since FollowDownload asks for progress by its hash.
  // The other changes are read from the new entry, while the tile keeps its old one.
  if (entry->sceneBundle && !IsAssetBundleBeingDownloaded) slot->sceneBundle = entry->sceneBundle;  // of a new version
  CheckLock(*entry);
  ShowJackpot(*entry);
  CheckSlotHunt(*entry);
}

// Until the server's picture comes, and when it does not, the game's own one serves.
void LobbySlotIcon::FetchIcon() {
  auto showOwn = [this] { ShowIcon(LobbySlotIcons::GetSlotIconSprite("icon_" + slot->id)); };
  if (slot->image.empty()) return showOwn();
  if (auto own = Resources::Find<Sprite>(LobbySlotIcons::ICONS_PATH + ("icon_" + slot->id))) ShowIcon(own);
  Utils::DownloadImageFromUrl(slot->image, {this, [this, showOwn](const TexturePtr&, const SpritePtr& picture) {
                                              picture ? ShowIcon(picture) : showOwn();
                                            }});
}

void LobbySlotIcon::ShowIcon(const SpritePtr& picture) {
  // Without a picture the tile removes itself, so a caller that goes on must check IsAlive.
  if (!picture) return GetObject().Destroy();
  gameImg = picture;
  iconImg->SetSprite(picture);
}

void LobbySlotIcon::ShowRibbon() {
  // Gallery tiles carry no ribbon except the one for machines that are coming soon.
  if (!Badge || (!slot->isSoon && (slot->ribbon.empty() || _isGallery))) return;
  // The names stand in the order of the sprites, so FEATURED takes the sprite at index 3.
  for (size_t i = 0; i < RibbonNames.size(); ++i)
    if (IsSameWord(slot->ribbon, RibbonNames[i])) Badge->SetSprite(Ribbons.at(i));
  // Comes after the search so that it replaces a named ribbon.
  if (slot->isSoon) Badge->SetSprite(Ribbons.at(ComingSoonRibbon));
  Badge->SetNativeSize();
  // A ribbonY of 0 leaves the badge at its present height.
  if (slot->ribbonY != 0 && !slot->isSoon) Badge->GetPlace().SetLocalY(slot->ribbonY);
  Badge->GetObject().SetActive(true);
}

// What it holds depends on the player's level.
void LobbySlotIcon::ShowJackpot(const objectLogic::Slot& entry) {
  // The old banner goes first, so an update replaces it and an entry that has lost its jackpot
  // ends up with none.
  if (_jackpot) _jackpot->GetObject().Destroy();
  auto jackpots = _hasJackpot && LobbyStage::Instance ? LobbyStage::Instance->GetLobbyJackpotsManager() : nullptr;
  if (jackpots) _jackpot = jackpots->SetJackpotBanner(entry, *this);
}

void LobbySlotIcon::CheckLock(const objectLogic::Slot& entry) {
  if (slot->isSoon) return;
  isLocked = entry.unlock && IsLockedForPlayer(*entry.unlock);
  Lock->GetObject().SetActive(isLocked);
  // CheckPackage passes over locked tiles, so the overlay is handled on both ways: an unlocked
  // tile may get one, a locked one loses it.
  if (!isLocked) return CheckPackage();
  RemoveOverlay();
  lockLevel->Set(Format("LEVEL {0}", entry.unlock->level));
  LockedLevel->Set(Format("UNLOCK AT\nLEVEL {0}", entry.unlock->level));
}

void LobbySlotIcon::ShowLockHint() {
  // The background stays active for as long as the hint is up, so further taps do not start it
  // again.
  if (!LockedBgImage || LockedBgImage->GetObject().IsActive()) return;
  LockedBgImage->SetSprite(gameImg);
  LockedBgImage->color = Color::Clear();
  LockedBgImage->GetObject().SetActive(true);
  Tween::Fade(LockedBgImage, 0.75, 0.2);
  Tween::Fade(LockedLevel, 1, 0.2);
  Tween::MoveLocalY(LockedLevel->GetObject(), HintShownY, 0.3);
  // After two seconds the hint fades and slides back. Switching the background off at the end of
  // the slide is what lets a later tap show it again.
  After(2, this, [this] {
    Tween::Fade(LockedBgImage, 0, 0.2);
    Tween::Fade(LockedLevel, 0, 0.2);
    Tween::MoveLocalY(LockedLevel->GetObject(), HintHiddenY, 0.2).OnDone({this, [this] {
                                                                            LockedBgImage->GetObject().SetActive(false);
                                                                          }});
  });
}

void LobbySlotIcon::CheckSlotHunt(const objectLogic::Slot& entry) {
  // Clearing before the check removes the marker of a machine that has left the hunt.
  if (slotHuntIndicatorPlaceholder) slotHuntIndicatorPlaceholder->DestroyChildren();
  if (!entry.isSlotInSlotsHunt) return;
  neighbours::loadSlotHuntIndicator(
      {this, [this](Ref<Object> marker) {
         if (!slotHuntIndicatorPlaceholder)
           return log::Error("LobbySlotIcon: Missing place holder for SlotHuntIndicator!");
         // Two loads may have been under way at once, so the place is cleared again to hold a
         // single marker.
         slotHuntIndicatorPlaceholder->DestroyChildren();
         Object::Copy(marker, slotHuntIndicatorPlaceholder);
         ReferencerProvider::ManagerAssetsBundle()->OnUnloadingBundle.AddOnly(this, &LobbySlotIcon::OnUnloadingBundle);
       }});
}

void LobbySlotIcon::OnUnloadingBundle(const std::string& package) {
  if (package == "SLOT_HUNT") slotHuntIndicatorPlaceholder->DestroyChildren();
}

// ---- The machine's package

bool LobbySlotIcon::IsAssetBundle() const {
  return slot && slot->sceneBundle;
}

void LobbySlotIcon::CheckPackage() {
  // An inactive tile is left alone here because OnEnabled checks again when it is shown.
  if (!IsAssetBundle() || isLocked || slot->isSoon || !GetObject().IsActiveInScene()) return;
  auto status = Cache()->IsScenesOnCache(slot->sceneBundle);
  if (status == Status::COMPLETE) return;
  ShowOverlay();
  // A download that is already pending or running is joined, so that this tile shows its progress
  // too.
  if (status == Status::PENDING || status == Status::DOWNLOADING) DownloadGame(false);
}

void LobbySlotIcon::ShowOverlay() {
  // An overlay that has reached its end is not used again; a new download gets a fresh one.
  if (_downloadObject && _downloadObject->GetCurrentState() == DownloadObjectManager::State::Completed) RemoveOverlay();
  if (!_downloadObject) _downloadObject = LobbyStage::GetDownloadObject(GetObject());
  if (_downloadObject) _downloadObject->SetSlotAssetBundle(slot->sceneBundle);
  // Moved behind its siblings in order, the button is drawn after the overlay and is not covered
  // by it.
  SlotButton->GetObject().MoveLast();
}

void LobbySlotIcon::RemoveOverlay() {
  if (_downloadObject) _downloadObject->GetObject().Destroy();
}

// The other tiles of the same machine, which have to show the same download.
std::vector<Ref<LobbySlotIcon>> LobbySlotIcon::Twins() const {
  auto tiles = World::FindAll<LobbySlotIcon>();
  std::erase_if(tiles, [this](auto& tile) { return tile.Get() == this || tile->GetSlotId() != slot->id; });
  return tiles;
}

void LobbySlotIcon::DownloadFromTap() {
  if (downloadingGameAction.HasListeners()) {
    downloadingGameAction();
    neighbours::sendOutsideEvent({"SLOT_DOWNLOAD_STARTED"});
  }
  DownloadGame(false);
  // This tile alone asks for the package; the twins just follow the progress.
  for (auto& twin : Twins()) twin->OnQueue(true);
}

// With isCached the stored package is loaded and the scene entered afterwards. Without it the
// package is merely fetched, and the tile stays in the lobby. A machine without a package goes
// straight to its scene.
void LobbySlotIcon::DownloadGame(bool isCached) {
  if (!slot) return;
  if (!IsAssetBundle()) return ChangeScene();
  if (isCached) return Cache()->DownloadSlotBundle(slot->sceneBundle, {this, &LobbySlotIcon::ChangeScene});
  Cache()->PreloadSlotBundle(slot->sceneBundle, {this, &LobbySlotIcon::OnQueue},
                             {this, &LobbySlotIcon::OnDownloadError});
}

void LobbySlotIcon::OnQueue(bool isUnderWay) {
  if (!isUnderWay || !IsAssetBundle()) return;
  try {
    // Set on a hidden tile as well, which is how OnEnabled knows that there is progress to follow.
    IsAssetBundleBeingDownloaded = true;
    // OnQueue can come several times for one download, and two routines must not drive the same
    // bar.
    downloadCoroutine.Stop();
    if (GetObject().IsActiveInScene()) downloadCoroutine = Start(this, FollowDownload());
  } catch (const std::exception& error) {
    log::Error("{0}: Error trying to download slot -> {1} error message: {2}", ClassName(*this), slot->name,
               ExceptionText(error));
  }
}

Routine LobbySlotIcon::FollowDownload() {
  for (;; co_await NextFrame()) {
    bool isThere = Cache()->IsScenesOnCache(slot->sceneBundle) == Status::COMPLETE;
    // The bar is held at 0.99 until the cache reports the package as complete, so a progress of 1
    // alone does not fill it.
    float progress = isThere ? 1 : std::min(Cache()->GetDownloadProgress(slot->sceneBundle->slotHash), 0.99f);
    if (_downloadObject) _downloadObject->UpdateDownloadedProgressBar(progress);
    // A negative progress also ends the routine, so the tile does not wait for a download that
    // gives none.
    if (isThere || progress < 0) break;
  }
  IsAssetBundleBeingDownloaded = false;
}

// Who has left the lobby meanwhile finds the tile as it was.
void LobbySlotIcon::OnDownloadError() {
  log::Error("LobbySlotIcon: Error downloading slot " + slot->id + "! Retry downloading it.");
  if (GetObject().IsActiveInScene()) http::TellOfLostConnection();
  try {
    auto tiles = Twins();
    // The failure concerns the twins too, as they were following the same download.
    tiles.push_back(this);
    for (auto& tile : tiles) {
      tile->downloadCoroutine.Stop();
      tile->IsAssetBundleBeingDownloaded = false;
      // Removing and showing the overlay again puts the bar back to its beginning.
      tile->RemoveOverlay();
      tile->ShowOverlay();
    }
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, error, Format("{0} - Exception while creating download object", ClassName(*this)));
  }
}

// ---- The way into the machine

void LobbySlotIcon::ClickOnGame() {
  if (slot && !slot->isSoon && IsStoredElseFetch()) GotoGame();
}

bool LobbySlotIcon::IsStored() const {
  return !IsAssetBundle() || Cache()->IsScenesOnCache(slot->sceneBundle) == Status::COMPLETE;
}

bool LobbySlotIcon::IsStoredElseFetch() {
  if (IsStored()) return true;
  // A tap during a running download does nothing. Otherwise a locked tile explains itself, and an
  // open one starts the fetch.
  bool isUnderWay = Cache()->IsScenesOnCache(slot->sceneBundle) == Status::DOWNLOADING;
  if (!isUnderWay) isLocked ? ShowLockHint() : DownloadFromTap();
  return false;
}

void LobbySlotIcon::OpenGameFromQuest() {
  // The flag skips the high rollers offer. It stays set until MoveToSlotScene uses it up.
  _openFromQuest = true;
  ClickOnGame();
}

void LobbySlotIcon::GotoGame() {
  // Entering the machine that is already shown would be pointless, unless a listener is waiting
  // for a choice.
  if (ShownScene::currentSceneName == "slotGame_" + slot->id && !selectedGameAction.HasListeners()) return;
  if (auto sale = slot->saleObj; sale && sale->isSale) {
    if (sale->type == objectLogic::SlotIconSaleActionType::OPEN_SALE)
      GameUtils::OpenGameActionByType(BtnActionType::OPEN_SALE);
    if (sale->type == objectLogic::SlotIconSaleActionType::OPEN_STORE)
      GameUtils::OpenGameActionByType(BtnActionType::OPEN_STORE);
    // A tile on sale opens the sale or the store and does not enter the machine.
    return;
  }
  // Reached by locked machines whose package is stored, since IsStoredElseFetch lets those
  // through.
  if (isLocked) return ShowLockHint();
  // A gallery tile hands the tap over to the tile of the same id in the lobby.
  if (_isGallery) return LobbySlotIcons::Instance->GoToSlotIconOnLobbyByIdAndClick(slot->id);
  DownloadGame(true);
}

void LobbySlotIcon::ChangeScene() {
  try {
    // A listener for the choice comes before one for the change of scene, and the tile switches by
    // itself if neither is there.
    if (selectedGameAction.HasListeners()) {
      GameState::RecentSlotSceneID = slot->id;
      selectedGameAction(slot->id);
    } else if (OnRequestGoToSlotScene.HasListeners()) {
      OnRequestGoToSlotScene(*this, slot->id);
    } else {
      MoveToSlotScene(slot->id, true);
    }
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Error, error, Format("Could not load slots {0}", slot->id));
    // Takes the loading screen away so that a failed change does not leave the player behind it.
    if (MainCanvas::instance) MainCanvas::instance->ShowHideLoadingScreen(false);
  }
}

void LobbySlotIcon::MoveToSlotScene(const std::string& id, bool checksHighRollers) {
  // The order matters: the quest flag is cleared on each call, and OffersHighRollers comes last
  // because it counts the tap.
  if (std::exchange(_openFromQuest, false) || !checksHighRollers || !OffersHighRollers(id)) EnterMachine(id);
}

void LobbySlotIcon::EnterMachine(const std::string& id) {
  Utils::PlaySound("bling", "Sounds/bling");
  VoraSceneManager::SwitchScene(MainScene::Slot, id);
  auto& user = GameState::user;
  // A player at level 1 who has not finished the bubbles tutorial is shown the lobby tutorial.
  if (user && user->level && user->level->levelNumber == 1 && user->bubblesTutorialCompleted.empty())
    MainCanvas::instance->ShowTutorialLobby(true);
}

bool LobbySlotIcon::OffersHighRollers(const std::string& id) {
  // Taps on machines outside the list are not counted.
  if (!std::ranges::count(highRollersPopupSlotIds, id) || !neighbours::openHighRollersPopup.IsPlugged()) return false;
  auto club = GameState::user->club;
  bool isRich = club && club->clubEnum() >= Vora::Clubs::ClubType::BILLIONAIRE;
  bool isOnTheWay = VoraSceneManager::Instance->IsLoadingScreenActive();  // from another tile, just tapped
  // With a limit of 5, an offer sets the count to 0, the next five taps enter the machine and
  // raise it to 5, and the sixth brings the offer again if the other conditions hold.
  if (!MayBeOfferedHighRollers() || !isRich || isOnTheWay || currntClickCount < maxClickCount) {
    ++currntClickCount;
    return false;
  }
  currntClickCount = 0;
  neighbours::openHighRollersPopup(iconImg->sprite, [id] { EnterMachine(id); });  // a team's tile has gone by then
  // Entering is now left to the pop-up's callback, so the caller does nothing more.
  return true;
}
