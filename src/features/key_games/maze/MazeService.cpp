/*
 * Keeps the maze's state between the server and the screen. Each login, or the unlocking of the
 * first-time feature, chooses an event, registers listeners and asks for the state, which then
 * brings the side button. Answers pass through StoreState or UpdateKeys, where the key count is
 * settled by the stock ledger before others read it. Unlocking and advancing send commands and
 * call the screen back, and an unlock that fails is followed by a fresh look at the state, because
 * the door may have opened all the same.
 */
#include "features/key_games/maze/MazeService.h"

#include "core/ConstPlayerPrefs.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/key_games/KeySale.h"
#include "features/key_games/maze/MazeCommands.h"
#include "features/key_games/maze/MazeMainScreenViewController.h"
#include "features/key_games/maze/MazeSideButtonViewController.h"
#include "kit/AskUntilAnswered.h"
#include "network/socketProvidor.h"
#include "player/balance/StockLedger.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "slots/engine/Slot.h"
#include "ui/PopupManager.h"
#include "ui/UIRestrictionsEvents.h"

namespace Features::Maze {

using namespace MiniGame::Data;

namespace {

constexpr const char* FirstTimeRestriction = "ftueMiniGames";
constexpr auto Package = AssetBundleControllerType::MAZE;
constexpr MiniGame::KeySeller Seller{.location = MiniGame::GetPopupKeyRequest::VoraMaze,
                                     .name = "MazeService",
                                     .failed = "{0}: Maze Sale Popup Error - {1}",
                                     .foundNone = "MazeService - The response list of popups is empty or null"};

void HandleResponseError() {
  log::Error("MazeService: Response Error Received From Server In MazeService");
}

// Who has left the maze has gone on.
void TellOfRefusal() {
  if (PopupManager::IsPopupDisplaying(OpenMazeCommand::PopupName)) UIlogic::TellOfRefusal();
}

Shared<MazeClientData> CreateMazeClientDataFromMG(const MgClientData& from) {
  auto data = Shared<MazeClientData>::New();
  data->bossFightIndex = from.bossFightIndex;
  data->buyKeysPopupId_Mobile = from.buyKeysPopupId_Mobile;
  data->lobbyWidgetIcon = from.lobbyWidgetIcon;
  data->slotWidgetIcon = from.slotWidgetIcon;
  return data;
}

// Null for missing data or another kind of game; MazeLoginData then stays empty and IsActive is
// false.
Shared<MazeLoginData> CreateMazeLoginDataFromMG(const Shared<MgLoginData>& from) {
  if (!from || !from->clientData) return {};
  auto type = from->clientData->GameType;
  if (type != MgClientData::Type::Maze && type != MgClientData::Type::MiniGameFTUE) return {};
  auto data = Shared<MazeLoginData>::New();
  data->available = from->available;
  data->endTime = from->endTime;
  data->clientData = CreateMazeClientDataFromMG(*from->clientData);
  return data;
}

// Turns an event that is not available into null, so the choice between events needs only null
// checks.
Shared<MgLoginData> IfAvailable(const Shared<MgLoginData>& event) {
  return event && event->available ? event : nullptr;
}

}  // namespace

// ---- With each login

void MazeService::Initialize() {
  GameState::OnReceivedManagers.AddOnly(this, &MazeService::InitializeMaze);
  UIRestrictionsEvents::OnFeaturesReached.AddOnly(this, &MazeService::CheckForMiniGamesFTUE);
}

void MazeService::InitializeMaze() {
  InitializeMazeService(false);
  InitializeChallenges();
}

void MazeService::CheckForMiniGamesFTUE(const std::vector<std::string>& unlocked) {
  // With true the user's restriction list is not consulted, as the news of the unlocking is
  // enough.
  if (std::ranges::count(unlocked, FirstTimeRestriction)) InitializeMazeService(true);
}

// The first-time maze goes before the regular event.
void MazeService::InitializeMazeService(bool isReceivedMiniGamesFTUE) {
  try {
    // This runs again at later logins and unlocks, so the button of the former event goes before a
    // new one is chosen.
    RemoveMazeSideButton();
    auto& user = *GameState::user;
    // The first-time event is allowed by the call itself or when the user's restrictions no longer
    // name it.
    bool allowsFirstTime = isReceivedMiniGamesFTUE || !std::ranges::count(user.uiRestrictions, FirstTimeRestriction);
    auto regular = IfAvailable(user.miniGamesData);
    auto firstTime = allowsFirstTime ? IfAvailable(user.miniGamesFTUEData) : nullptr;
    // With neither event available the flag keeps its last value.
    if (regular || firstTime) IsSpecialMiniGamesFTUE = bool(firstTime);
    MazeLoginData = CreateMazeLoginDataFromMG(firstTime ? firstTime : regular);
    // Also reached when the event is marked available but its time has run out; listeners from an
    // earlier start are then taken off.
    if (!IsActive()) return RemoveEvents();

    RegisterEvents();
    InitMazeState();
    // Only the first-time maze queues its own opening, and not once the tutorial has been
    // recorded.
    if (firstTime && !Preferences::Has(ConstPlayerPrefs::MAZE_STAGE_TUTORIAL))
      New<OpenMazeCommand>()->SetPopupOpenState(SHOW_POPUP_STATE::ADD_POPUP).Execute();
  } catch (const std::exception& error) {
    log::Error("MazeService: Error initializing maze service " + ExceptionText(error));
  }
}

void MazeService::RegisterEvents() {
  // Clears the earlier registration, so starting again does not make each listener run twice.
  RemoveEvents();
  socketProvidor::socketDelegate(socketDelegateEnum::MAZE_WIN_KEYS) = {this,
                                                                       &MazeService::OnMazeSpinResponseSocketReceived};
  ShownScene::MovedScene.Add(this, &MazeService::OnMovedScene);
  PrizeMessageService::Instance().SubscribeForMessages(this);
}

void MazeService::RemoveEvents() {
  // This empties the whole delegate, while the next line removes just this object's listener.
  socketProvidor::socketDelegate(socketDelegateEnum::MAZE_WIN_KEYS).RemoveAll();
  ShownScene::MovedScene.RemoveAllOf(this);
  PrizeMessageService::Instance().Unsubscribe(this);
}

void MazeService::InitMazeState() {
  // A failed request is reported through onFailed, which leaves asking again to AskUntilAnswered.
  AskUntilAnswered([this](Action<> onFailed) {
    New<GetMazeStateDataCommand>()
        ->WithResponseHandler([this](MazeCommand::Answer state) { HandleMazeStateDataResponseOnLogin(state); })
        .WithErrorHandler([onFailed] {
          HandleResponseError();
          onFailed();
        })
        .Execute();
  });
}

void MazeService::HandleMazeStateDataResponseOnLogin(const State& state) {
  UpdateStateData(state);
  if (MiniGame::HasUsedKey(Position())) Preferences::SetInt(ConstPlayerPrefs::MAZE_STAGE_TUTORIAL, 1);  // elsewhere
  // A finished maze gets no button, and without one CreateIncomingKeyExperience has nowhere to
  // send a key.
  if (HasUserFinishedMazeFeature() || !SideButtonsManager::Instance) return;
  auto button = SideButtonsManager::Instance->CreateMazeSideButton();
  _mazeSideButton = button ? button->Get<MazeSideButtonViewController>() : nullptr;
}

void MazeService::RemoveMazeSideButton() {
  if (SideButtonsManager::Instance) SideButtonsManager::Instance->RemoveSideButton(SideButtonType::Maze);
}

void MazeService::OnMovedScene(const std::string&) {
  auto& events = VoraEventSystem::Instance();
  (Slot::instance ? events.MazeSlotWidgetEvent : events.MazeLobbyWidgetEvent).Invoke();
}

// ---- Where things stand

// A key may be won while the answer is on its way.
bool MazeService::StoreState(const State& state) {
  // An answer that is not taken as the latest is dropped whole, and the stored state stays as it
  // was.
  if (!_latestState.Take(*state)) return false;
  // A reference, so the settled count is written into the state itself and later readers of the
  // position find it there.
  auto& keys = state->usersStageData->amountOfKeysAvailable;
  keys = StockLedger::Now({StockLedger::Stock::MazeKeys, keys}, *state);
  MazeStateData = state;
  return true;
}

void MazeService::UpdateStateData(const State& state) {
  // The state already stored skips the storing and just refreshes the fields below, which
  // BeginNextRound relies on. Another one must be accepted by StoreState first.
  if (state != MazeStateData && !StoreState(state)) return;
  GrandPrize = state->grandPrize;
  GrandAvailablePrizesOnComplete = state->grandAvailablePrizesOnComplete;
  AvailableKeys = state->usersStageData->amountOfKeysAvailable;
}

// The time is checked on each call, so the maze stops being active when it runs out, without a new
// login.
bool MazeService::IsActive() const {
  return MazeLoginData && MazeLoginData->available && GetMazeTimeLeft() > 0;
}

bool MazeService::ShouldShowMazeStageTutorial() const {
  return IsActive() && IsFirstTimeUserState() && !Preferences::Has(ConstPlayerPrefs::MAZE_STAGE_TUTORIAL);
}

// Returns -1 while there is no position, as rounds count from 0.
int MazeService::GetCurrentRound() const {
  return Position() ? Position()->round : -1;
}

int MazeService::GetTotalStagesCount() const {
  if (!MazeStateData || !MazeStateData->roundData) return -1;
  // Only stages of type "encounter" count: a round of four with one of another type gives 3. The
  // -1 above means unknown, and callers have to allow for it.
  return static_cast<int>(std::ranges::count(MazeStateData->roundData->stages, "encounter", &StageData::type));
}

std::optional<int> MazeService::GetEventCounterGetEventCounter() {
  auto at = Instance().Position();
  return at ? std::optional(at->eventCounter) : std::nullopt;
}

// ---- Keys

void MazeService::UpdateKeys(int keyAmount, const convertableObjects& answer) {
  // The count in the answer goes through the ledger together with the answer it came with, as in
  // StoreState.
  AvailableKeys = StockLedger::Now({StockLedger::Stock::MazeKeys, keyAmount}, answer);
  if (auto at = Position()) at->amountOfKeysAvailable = AvailableKeys;  // a new round reads them from there again
  // Raised after any change of keys, also when a door has used one, so the screen's count follows
  // both ways.
  VoraEventSystem::Instance().MazeKeyReceived.Invoke();
}

void MazeService::OnMazeSpinResponseSocketReceived(Push data, PushError error) {
  auto fail = [](const std::string& why) {
    log::Error("{0}: Error in '{1}', ex -> {2}", "MazeService", "OnMazeSpinResponseSocketReceived", why);
  };
  if (error) return fail(error->ToString());
  auto won = std::dynamic_pointer_cast<MazeSpinResponse>(data);
  // Another type of message is passed over without a log entry.
  if (!won) return;
  // An error text that is present but empty counts as success.
  if (won->error && !won->error->empty()) return fail(*won->error);
  if (HasUserFinishedMazeFeature()) return;  // they are the map's
  UpdateKeys(won->currentAmountOfKeys, *won);
  CreateIncomingKeyExperience();
}

void MazeService::CreateIncomingKeyExperience() {
  if (!_mazeSideButton)
    return log::Error("MazeService: Can't init 'IncomingKeyExperience' since transform target is null!");
  // The template is loaded for the first key and kept; later keys are copied from it at once.
  if (_incomingKeyObject) return FlyKey();
  LoadTemplateFromPackage(Package, "MazeKey_IncomingExperience", [this](Ref<Object> loaded) {
    _incomingKeyObject = loaded;
    // Checked again because the side button may have been removed while the template was loading.
    if (_mazeSideButton) FlyKey();
  });
}

void MazeService::FlyKey() {
  // The flight is only decoration: the keys are already counted, so a failure here is logged and
  // goes no further.
  try {
    auto key = Object::Copy(_incomingKeyObject, PopupManager::GetCanvas(PopupType::MainCanvas));
    if (auto flight = key->Get<MazeKeyIncomingExperience>())
      flight->PlayAnimation(_mazeSideButton->GetIncomingKeyParent(),
                            {_mazeSideButton.Get(), &MazeSideButtonViewController::OnKeyReceived});
  } catch (const std::exception& error) {
    log::Error("{0}: Exception Is Thrown In '{1}', ex -> {2}", "MazeService", "CreateIncomingKeyExperience",
               ExceptionText(error));
  }
}

// ---- Playing

void MazeService::OpenFromButton() {
  if (!IsPlayable()) return;
  New<OpenMazeCommand>()->WithShowLoadingScreen(true).SetPopupOpenState(SHOW_POPUP_STATE::ADD_AND_SHOW_NEXT).Execute();
}

void MazeService::UnlockItem(int doorIndex, Action<int, State> callback) {
  // A door is in this set from a failed request until LookAgain has its answer, and presses on it
  // are ignored meanwhile.
  if (_doubtfulDoors.contains(doorIndex)) return;  // it would open, and pay, twice
  // Shared by the ordinary answer and by LookAgain, so a door found open afterwards is treated
  // just like one that opened normally.
  auto open = [=, this, change = _change](State data) {
    if (!_latestDoor.Take(*data)) return;  // the same door, tapped again
    UnlockItemData = data;
    UpdateKeys(data->usersStageData->amountOfKeysAvailable, *data);
    // Comes before the callback, since the door later claims the rewards by this index, once its
    // animation is over.
    HoldDoorPrize(*data, doorIndex);
    callback ? callback(data->itemIndex, UnlockItemData) : ClaimAnyRemainingRewards();  // its screen has gone
  };
  New<UnlockItemDataCommand>(doorIndex)
      ->WithResponseHandler([open](MazeCommand::Answer data) { open(data); })
      .WithErrorHandler([=, this] {
        HandleResponseError();
        // A failed request does not prove that the door stayed shut, so the state is asked for
        // before the player is told anything.
        LookAgain(doorIndex, open);
      })
      .Execute();
}

// The key may have been used already, and the door be open: then only its answer was lost.
void MazeService::LookAgain(int doorIndex, Action<State> open) {
  _doubtfulDoors.insert(doorIndex);
  New<GetMazeStateDataCommand>()
      ->WithResponseHandler([=, this](MazeCommand::Answer state) {
        _doubtfulDoors.erase(doorIndex);
        UpdateStateData(state);
        // Raised whether or not the door opened, because UpdateStateData itself sends no event and
        // the screen's key count would stay old.
        VoraEventSystem::Instance().MazeKeyUsed.Invoke();
        auto& doors = state->usersStageData->items;
        // An index past the end is treated like a closed door, as the stage in the answer may have
        // fewer doors.
        if (doorIndex >= std::ssize(doors) || !doors[doorIndex].IsOpened()) {
          // No message is needed when the screen shows the reason itself: a way is already open,
          // or there are no keys. With 2 keys and no map parts the player is told.
          bool showsWhy = state->usersStageData->amountOfMapPartsAvailable > 0 || AvailableKeys == 0;
          if (!showsWhy) TellOfRefusal();
          return;
        }
        // The state has no record of which door was asked for, so the index and prize are filled
        // in to make it read like an unlock answer.
        state->itemIndex = doorIndex;
        state->availablePrize = doors[doorIndex].itemData;
        open(state);
      })
      .WithErrorHandler([=, this] {
        // Taken out after a failure as well, or the door could not be pressed again.
        _doubtfulDoors.erase(doorIndex);
        TellOfRefusal();
      })
      .Execute();
}

void MazeService::AdvanceNextStage(Action<> callback, Action<> onFailed) {
  New<AdvanceNextStageDataCommand>()
      ->WithResponseHandler([=, this, change = _change](MazeCommand::Answer data) {
        // Stores the position without refreshing GrandPrize and its list, so the end of a round
        // still shows what that round paid. UpdateStateData brings them up to date later.
        StoreState(data);
        TakeBalance(*data);
        if (!callback) return;  // its screen has gone, and the player plays on
        // A stage that is a sale shows its pop-up first, and the screen goes on when that ends;
        // other stages go on at once.
        IsUserInPopupStage() ? OpenSalePopupByID(data->stageData->popupIdMobile, callback) : callback();
      })
      .WithErrorHandler([=] {
        HandleResponseError();
        // The screen is told first, so it can enable its button or close before the message is
        // considered.
        onFailed();
        TellOfRefusal();
      })
      .Execute();
}

void MazeService::OpenSalePopupByID(const std::string& salePopupID, Action<> onEnd) {
  // Two kinds of caller: a tap for keys gives an ID and no onEnd, and is told when the sale fails;
  // a sale stage gives an onEnd, and a failure brings no message.
  bool isTappedFor = !onEnd && !salePopupID.empty();
  MiniGame::ShowKeySale(salePopupID, Seller, std::move(onEnd), isTappedFor ? Action<>(&TellOfRefusal) : Action<>());
}

void MazeService::OpenRounds(const Ref<MazeMainScreenViewController>& screen, Action<> onFailed, Action<> onAnswer) {
  auto show = [=, this](std::shared_ptr<NotFinishedRoundDataObject> answer,
                        std::shared_ptr<objectLogic::HttpAPIError> error) {
    // Called before the outcome is looked at, so the rounds button comes back after success and
    // failure alike.
    onAnswer();
    if (error) {
      log::Error(
          Format("{0} - There is an error with the rounds popup request error: {1}", "MazeService", error->ToString()));
      return onFailed();
    }
    // An answer without a list counts as a failure too, so the caller can ask again.
    if (!answer || !answer->notFinishedRounds) {
      log::Error("MazeService - The data object is not as expected ");
      return onFailed();
    }
    // Not a failure: the screen has gone or is closing, so the answer is dropped and onFailed is
    // not called.
    if (!screen || screen->IsClosing()) return;
    auto data = std::make_shared<RoundDataObject>();
    data->rounds = answer->notFinishedRounds;
    // Read when the answer arrives, not when it was asked for, so it matches the position the
    // player has by then.
    data->currentRound = GetCurrentRound();
    auto request = Popup::New()
                       ->WithName(MAZE_ROUND_POPUP)
                       ->WithData(data)
                       ->WithBundleType(Package)
                       ->WithNotification(PopupShowNotification::All);
    auto missing = Format("{0}: Can't load prefab named - {1} from asset bundle of {2}!", "MazeService",
                          MAZE_ROUND_POPUP, NameOf(Package));
    OpenPopupFromPackage({.package = Package,
                          .templateName = MAZE_ROUND_POPUP,
                          .request = request,
                          .failureTexts = {.missing = missing}},
                         SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  };
  // The first visit and the player's tap may both ask: they share the answer, and one pop-up comes.
  HttpProvider::PostData<NotFinishedRoundDataObject>(MazeServerApiEndPoints::MAZE_GET_NOT_FINISHED_ROUND, nullptr)
      ->onResult(show)
      ->Send();
}

}  // namespace Features::Maze
