/*
 * Runs the lounge's scene from arrival to departure. OnStart asks for the machines and the
 * collection models, while GetReady waits for both, then fills the portal, tiles and footers and
 * lifts the loading screen. If that takes too long or the event is over, GiveUp leads back to the
 * lobby. From then on it opens rooms and information on request, and stops its music while a room
 * is open. All ways out set _isLeaving, which the delayed steps check before they act.
 */
#include "features/lounge/scene/LoungeManager.h"

#include "core/ConstPlayerPrefs.h"
#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "core/socketAPIcommand.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/lounge/LoungeHelp.h"
#include "features/lounge/LoungeListener.h"
#include "features/lounge/rooms/LoungeCollectionRoomPopup.h"
#include "features/lounge/scene/CollectionRoomsPortal.h"
#include "features/lounge/scene/LoungeFooter.h"
#include "features/lounge/scene/LoungeTutorialController.h"
#include "features/lounge/scene/RoomBonusCoinCollector.h"
#include "network/ConnectionWarnings.h"
#include "network/Neighbours.h"
#include "network/socketProvidor.h"
#include "player/balance/header.h"
#include "records/AssetBundleControllerType.h"
#include "screens/TimeIsUp.h"
#include "shell/scenes/VoraSceneManager.h"
#include "shell/startup/GameManager.h"
#include "slots/tiles/LobbySlotIcon.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/PopupManager.h"

REGISTER_COMPONENT(LoungeManager);
REGISTER_COMPONENT(LoungeInformation);

namespace {

constexpr double LongestWait = 12;  // seconds, for the machines and the rooms
constexpr double SecondsToNextTry = 4;

// Adding, asking and removing have to mean the same slot, so the first and the last go through
// here.
socketAPI::SocketDelegate& MachineListSlot() {
  return socketProvidor::socketDelegate(socketDelegateEnum::GET_LOUNGE_LOBBY_DATA);
}

}  // namespace

// ---- Arriving

void LoungeManager::OnStart() {
  LoungeDataManager::IsInLounge = false;  // until one of its machines is chosen
  header::OnClickReturnedToLobbyBtn.Add(this, &LoungeManager::OnClickReturnedToLobbyBtn);
  header::instance->SetReturnToLobby(false);
  if (!LoungeListener::IsCollectionModelsActive()) return GiveUp();

  // Listening starts before the request goes out, so that no answer can slip by.
  MachineListSlot().Add(this, &LoungeManager::OnGetLoungeLobbyData);
  RequestMachines();
  // Asks again after 4 and 8 seconds if nothing has come, and rests once slotsData is set or the
  // scene is being left.
  Every({.every = SecondsToNextTry, .first = SecondsToNextTry}, this, [this] {
    if (!slotsData && !_isLeaving) RequestMachines();  // the answer seems lost
  });
  // Cleared before the request: left over from an earlier visit, it would let GetReady go on with
  // old rooms.
  LoungeListener::Instance->isItemReady = false;
  LoungeListener::Instance->RequestUpdatedCollectionModelsDataFromServer();

  loungeLogoButton->OnPress.Add(this, &LoungeManager::openCurrentCollectionRoom);
  CollectionRoomHeaderButton->OnPress.Add(this, &LoungeManager::openCurrentCollectionRoom);
  informationButton->OnPress.Add(this, &LoungeManager::OpenInformation);
  PlayLoungeBGSound();
  Start(this, GetReady());
  After(LongestWait, this, [this] {
    // parentObj is activated by GetReady once both answers are in, so if it is still inactive now,
    // something is missing.
    if (!parentObj->IsActive()) GiveUp();
  });
}

void LoungeManager::RequestMachines() {
  socketProvidor::emitSocket(socketAPIcommand::GET_LOUNGE_LOBBY_DATA, std::make_shared<objectLogic::EmptyRequest>(),
                             socketDelegateEnum::GET_LOUNGE_LOBBY_DATA);
}

void LoungeManager::OnGetLoungeLobbyData(std::shared_ptr<convertableObjects> answer,
                                         std::shared_ptr<objectLogic::SocketAPIerror>) {
  if (slotsData) return;  // it was asked twice
  auto list = std::dynamic_pointer_cast<objectLogic::LoungeSlotData>(answer);
  // No answer, or one of another kind, leads straight home; an answer without machines goes
  // through GiveUp, which first looks whether the event has ended.
  if (!list) return UnloadAndMoveScene();
  if (list->slots.empty() || !LoungeListener::Instance->checkForLoungeAvailability()) return GiveUp();
  slotsData = list;
}

// Tells two cases apart: an event that is over is announced to the player, while missing data in a
// running event are only logged.
void LoungeManager::GiveUp() {
  if (!LoungeListener::Instance->isLoungeActive()) return EndWithEvent();  // in one of its machines
  if (!_isLeaving) log::Error("LoungeManager: Couldn't get slots data for lounge!");
  UnloadAndMoveScene();
}

void LoungeManager::EndWithEvent() {
  bool isCovered = GameManager::Instance->IsAboutToReset();  // it has ended in a long break
  // The message is left out if the player is already on the way out or the game is about to reset.
  if (!_isLeaving && !isCovered) UIlogic::TellThatTimeIsUp();
  UnloadAndMoveScene();
}

// Works in two stages: the first wait is for the data and ends with the scene shown, the second is
// for a quiet moment to start the tutorial.
Routine LoungeManager::GetReady() {
  co_await Until([this] { return slotsData && LoungeListener::Instance->isItemReady; });
  // The player may have gone home during the wait, and the scene must not be built up then.
  if (_isLeaving) co_return;
  SetUpPortal();
  parentObj->SetActive(true);
  // Shows the timer and the bonus from what is already known; the footer calls this again when its
  // own answer arrives.
  OnGetExtraChallengesData();
  SetUpTiles();
  // Empty data make each footer ask for the challenges itself. The wait below depends on that
  // answer, as IsAtRest is false until it has come.
  for (auto& footer : LoungeFooters()) footer->initPopup({});
  LoungeListener::ToggleLoungeLobbyButtons(true);
  header::instance->ChangeLayer("Lounge", 1);
  VoraSceneManager::ToggleLoadingScreenEvent();
  co_await Until([this] {  // a prize may have come first, or news of the challenges
    return PopupManager::CheckForExitingPopupsCount() == 0 &&
           std::ranges::all_of(LoungeFooters(), [](auto& footer) { return footer->IsAtRest(); });
  });
  if (!_isLeaving) CheckForTutorial();
}

void LoungeManager::SetUpPortal() {
  // A failure here costs only the portal; the machines and the footer are still set up.
  try {
    auto& rooms = *LoungeDataManager::Instance;
    collectionRoomsPortal->InitCollectionRoomsPortal(this, rooms.GetAllCollectionRoomData());
    collectionRoomsPortal->SetSpecific(rooms.GetCurrentCollectionIndex());
  } catch (const std::exception& error) {
    log::Error("LoungeManager: Error binding collection room portal! error -> " + ExceptionText(error));
  }
}

void LoungeManager::SetUpTiles() {
  // Tiles and slots are matched by position, so the list must come back in the order of
  // slotsData->slots.
  auto loungeSlotsList =
      LobbyStage::CreateLoungeSlots(slotsData->slots, SlotsContainer, {this, &LoungeManager::OnRequestGoToSlotScene});
  for (size_t i = 0; i < loungeSlotsList.size(); ++i)
    loungeSlotsList[i]->BindData(slotsData->slots[i], {.includeJackpot = true, .includeSlotHunt = true});
}

// Runs the tutorial only while its key is absent from the preferences.
void LoungeManager::CheckForTutorial() {
  if (Preferences::Has(ConstPlayerPrefs::LOUNGE_TUTORIAL)) return;
  Ref<LoungeTutorialController> tutorial = Object::Copy(loungeTutorialController, GetObject());
  // Given before the tutorial is activated, so that it knows its manager from its first step.
  tutorial->SetController(this);
  tutorial->GetObject().SetActive(true);
}

// Runs on arrival and after each answer the footer receives, so it has to bear repetition.
void LoungeManager::OnGetExtraChallengesData() {
  auto lounge = LoungeHelp::Data();
  if (!lounge) return;
  LoungeHelp::ShowAll(RoundTwoObjects, LoungeListener::Instance->IsRoundTwoForExtraChallenges());
  std::int64_t left = MillisecondsUntil(DateOf(lounge->duration));
  // A countdown that already runs just gets the new time; a new one is made only if that fails.
  // With no time left, neither happens.
  if (left > 0 && !TimerUtils::UpdateTimer(_countdown, left))
    _countdown = TimerUtils::SetTimer({.timerName = "Lounge Main timer",
                                       .timerType = TimerUtils::EVENT,
                                       .timeLeftInterval = left,
                                       .text = LoungeTimerText,
                                       .onTimerEnded = {this, &LoungeManager::EndWithEvent},
                                       .includeDays = true,
                                       .amountOfTimeParams = 3});
  // Toggled both ways, so a bonus that has gone since the last answer disappears.
  RoomBonusCoinCollector->ToggleRoomBonus(bool(lounge->roomBonus));
  if (lounge->roomBonus) RoomBonusCoinCollector->SetRoomBonus(*lounge->roomBonus);
}

std::vector<Ref<LoungeFooter>> LoungeManager::LoungeFooters() const {
  return GetObject().GetAllInChildren<LoungeFooter>();
}

Ref<Object> LoungeManager::GetExtraChallengesButton() const {
  auto footers = LoungeFooters();
  // Null if the scene has no footer; callers have to expect that.
  return footers.empty() ? nullptr : footers.front()->GetExtraChallengesButton();
}

// ---- What it opens

void LoungeManager::openCurrentCollectionRoom() {
  openCollectionRoom(LoungeDataManager::Instance->GetCurrentCollectionIndex());
}

void LoungeManager::openCollectionRoom(int room) {
  // Portal buttons call this only after their press animation, so two taps can both get here. The
  // logo's button serves as the sign that the first one did.
  if (_isLeaving || !loungeLogoButton->IsInteractable()) return;  // another tap came before this one had opened it
  ToggleCollectionsButtons(false);
  // Switches the buttons back on after two seconds, whether or not the room has opened by then.
  After(2, this, [this] { ToggleCollectionsButtons(true); });
  // The wait begins with the tap and is checked when the prefab has loaded; if it is over by then,
  // nothing opens and the music plays on.
  auto show = [this, room, wait = PlayerWaits()](Ref<Object> prefab) {
    if (wait.IsOver()) return;
    if (!prefab) {
      log::Error("LoungeManager: Failed opening Collections Room popup!");
      return http::TellOfLostConnection();
    }
    // Stopped only when the room is sure to be shown. PlayLoungeBGSound starts it again when the
    // pop-up is destroyed.
    StopLoungeBGSound();
    PopupManager::showChildPopup(Popup::New()
                                     ->WithName("LOUNGE_EXTRACHALLENGES")
                                     ->WithParent(GetObject())
                                     ->WithPrefab(prefab)
                                     ->WithData(LoungeCollectionRoomPopup::LoungeCollectionRoomData{room})
                                     ->WithNotification(PopupShowNotification::All)
                                     ->WithPopupDestroyed({this, &LoungeManager::PlayLoungeBGSound}));
  };
  LoungeListener::LoadPopupTemplate(AssetBundleControllerType::LOUNGE_COLLECTION_ROOMS, {this, show});
}

void LoungeManager::ToggleCollectionsButtons(bool state) {
  // Locked rooms stay closed even when state is true, since each button checks its own lock.
  collectionRoomsPortal->TogglePortalButtons(state);
  loungeLogoButton->SetInteractable(state);
  CollectionRoomHeaderButton->SetInteractable(state);
}

void LoungeManager::OpenInformation() {
  PopupManager::OpenPopup(Popup::New()
                              ->WithName("LOUNGE_POPUPS")
                              ->WithParent(neighbours::mainCanvas())
                              ->WithPrefab(informationPrefab)
                              ->WithNotification(PopupShowNotification::All));
}

// Pages of information that close by the button or by themselves when the event ends.
void LoungeInformation::initPopup(const AnyData&) {
  CloseButton->OnPress.Add(this, &LoungeInformation::CloseAndUnload);
  Slider->InitSlider(Pages);
  LoungeHelp::OnEventEnd(this, {this, &LoungeInformation::CloseAndUnload});
  animator->SetTrigger(START);
}

// ---- Leaving

void LoungeManager::OnRequestGoToSlotScene(LobbySlotIcon& tile, const std::string& id) {
  if (_isLeaving) return;
  // Comes first, so that a second tap on a tile finds _isLeaving set. The change of scene is left
  // to the tile here.
  UnloadAndDestroy();
  tile.MoveToSlotScene(id, false);
  LoungeDataManager::IsInLounge = true;
}

void LoungeManager::OnClickReturnedToLobbyBtn(bool reload) {
  // Only a return without reload is handled as a departure from here.
  if (!reload) UnloadAndMoveScene();
}

void LoungeManager::UnloadAndMoveScene() {
  // Several causes can meet, such as the timer and a tap on the way home; the first one switches
  // the scene and the others end here.
  if (_isLeaving) return;
  LoungeDataManager::IsInLounge = false;
  VoraSceneManager::SwitchScene(MainScene::lobby);
  UnloadAndDestroy();
}

// The footer goes with the scene, once that is covered.
void LoungeManager::UnloadAndDestroy() {
  // From here on no machines are requested, no rooms are opened and the music does not start
  // again.
  _isLeaving = true;
  StopLoungeBGSound();
}

// However the scene goes, the top bar gets its own way home back.
void LoungeManager::OnDisabled() {
  // Both delegates live outside this scene and would otherwise still hold handlers of a manager
  // that is gone.
  MachineListSlot().RemoveAllOf(this);
  header::OnClickReturnedToLobbyBtn.RemoveAllOf(this);
  // Undoes what OnStart did to the top bar, unless the bar has gone or the game is shutting down.
  if (header::instance && World::IsRunning()) header::instance->SetReturnToLobby(true);
}

void LoungeManager::PlayLoungeBGSound() {
  // A room's pop-up calls this when it is destroyed, which can happen while the scene is being
  // left; the check keeps it quiet then.
  if (!_isLeaving) LoungeHelp::PlayMusic(loungeBgMusic, GetObject(), 0.6f);
}

void LoungeManager::StopLoungeBGSound() {
  LoungeHelp::StopMusic(loungeBgMusic);
}
