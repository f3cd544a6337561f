/*
 * Keeps the player's state in the key game and is the place where requests, socket pushes and
 * pop-ups meet. Initialize sets up the side button, asks for the state until it comes and hooks
 * the sockets. State answers pass through HandleStateResponse or come directly to StoreState,
 * which turns some down and corrects the number of keys before MiniGameStateData is replaced.
 * Advancing is limited to one request at a time, and its answer also credits what was won. The
 * getters read the stored state and have a fallback for the time before the first good answer.
 */
#include "features/key_games/mini_game/general/MiniGameCoreManager.h"

#include "core/ConstPlayerPrefs.h"
#include "core/Extensions.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/key_games/KeySale.h"
#include "features/key_games/maze/MazeService.h"
#include "features/key_games/mini_game/widgets/MiniGameWidgets.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PlayerWaits.h"
#include "network/NobodyWaits.h"
#include "network/socketProvidor.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/balance/StockLedger.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "screens/TimeIsUp.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Features::MiniGame::General {

REGISTER_COMPONENT(MiniGameCoreManager);

namespace {

using Api = Data::MiniGameServerApiCommand;

constexpr KeySeller Seller{.location = GetPopupKeyRequest::MiniGame,
                           .name = "MiniGameCoreManager",
                           .failed = "{0}: MiniGame popup error - {1}",
                           .foundNone = "MiniGameCoreManager - The list of popups from the server is null or empty"};

void LogError(const std::string& text) {
  log::Error("MiniGameCoreManager: " + text);
}

// None: the answer is good.
std::optional<std::string> FailureOf(const convertableObjects* answer, const objectLogic::HttpAPIError* error) {
  // A failed request comes before a missing answer, and that before an error text inside the
  // answer, so the most direct reason is the one reported.
  if (error) return error->ToString();
  if (!answer) return "no answer";
  return StringExtensions::HasContent(answer->error) ? answer->error : std::nullopt;
}

}  // namespace

MiniGameCoreManager::Self MiniGameCoreManager::Find() {
  return ReferencerProvider::GetMonoRefByType<MiniGameCoreManager>(Mono_References::MINI_GAME_MANAGER);
}

// Gives null when the data holds something other than a manager reference, which callers have to
// test.
MiniGameCoreManager::Self MiniGameCoreManager::In(const AnyData& popupData) {
  auto manager = popupData.As<Self>();
  return manager ? *manager : nullptr;
}

Shared<Data::MgClientData> MiniGameCoreManager::ClientData() {
  return EventOfLogin() ? EventOfLogin()->clientData : nullptr;
}

// ---- Life, and the side button

void MiniGameCoreManager::OnStart() {
  GameState::OnReceivedManagers.Add(this, &MiniGameCoreManager::Initialize);
}

void MiniGameCoreManager::Initialize() {
  // Initialize runs each time the managers are received, so its own listeners are taken off first;
  // otherwise each push and scene change would be handled twice. This comes before the
  // availability test, so a game that has ended stops listening too.
  ShownScene::MovedScene.RemoveAllOf(this);
  socketProvidor::socketDelegate(socketDelegateEnum::MINI_GAME_WIN_KEYS).RemoveAllOf(this);
  if (!IsMiniGameAvailable()) return RemoveMiniGameSideButton();
  _automaticStarts = 0;
  CreateSideButton();
  ShowWidgetOfScene();
  // onFailed is called only when the state could not be had, which is the sign to ask again; a
  // good answer calls nothing.
  AskUntilAnswered({this, [this](Action<> onFailed) {
                      AskForState([onFailed](bool hasCome) {
                        if (!hasCome) onFailed();
                      })->Send();
                    }});
  RegisterFurtherListenersOnReceivedManagers();
  RegisterToMgSpinSocket();
  RegisterToChallengesSocket();
}

void MiniGameCoreManager::RegisterFurtherListenersOnReceivedManagers() {
  ShownScene::MovedScene.Add(this, &MiniGameCoreManager::OnMovedScene);
}

void MiniGameCoreManager::RegisterToMgSpinSocket() {
  socketProvidor::socketDelegate(socketDelegateEnum::MINI_GAME_WIN_KEYS)
      .Add(this, &MiniGameCoreManager::OnMiniGameSpinResponse);
}

void MiniGameCoreManager::RegisterToChallengesSocket() {
  if (!IsChallengesAvailable()) return;
  using enum socketDelegateEnum;
  using Handler = socketAPI::SocketDelegate::Listener;
  // Assigning replaces the handler that was there, so running this again does not double it. The
  // socket for won keys uses Add instead and therefore needs the removal in Initialize.
  socketProvidor::socketDelegate(UPDATE_MINIGAME_CHALLENGES_DATA) =
      Handler(this, &MiniGameCoreManager::OnMiniGameUpdateChallengeData);
  socketProvidor::socketDelegate(UPDATE_MINIGAME_TASK_PROGRESS) =
      Handler(this, &MiniGameCoreManager::OnUpdateProgressTask);
}

void MiniGameCoreManager::CreateSideButton() {
  // The button is made once and kept through later calls of Initialize. Without a
  // SideButtonsManager nothing is made, and a later call can try again.
  if (_miniGameWidgetsManager || !SideButtonsManager::Instance) return;
  auto button = SideButtonsManager::Instance->CreateMgButton();
  _miniGameWidgetsManager = button ? button->Get<MiniGameWidgetsManager>() : nullptr;
  if (!_miniGameWidgetsManager) return;
  _miniGameWidgetsManager->InitMgWidget(this);
  _miniGameWidgetsManager->InitLobbyWidget();
}

void MiniGameCoreManager::RemoveMiniGameSideButton() {
  if (SideButtonsManager::Instance) SideButtonsManager::Instance->RemoveSideButton(SideButtonType::MiniGame);
}

void MiniGameCoreManager::OnMovedScene(const std::string&) {
  // Entering a machine asks for a fresh state, but not once the feature is finished. The widget is
  // shown straight away from what is known already.
  if (ShownScene::IsSlot() && !IsUserFinishedMgFeature()) LookForNews();
  ShowWidgetOfScene();
}

void MiniGameCoreManager::ShowWidgetOfScene() {
  // The two setters use the widgets manager without testing it, so they are to be reached through
  // this check.
  if (_miniGameWidgetsManager) ShownScene::IsSlot() ? SetWidgetActiveStateInSlot() : SetWidgetActiveStateInLobby();
}

void MiniGameCoreManager::SetWidgetActiveStateInLobby() {
  _miniGameWidgetsManager->EnableWidgetTypeAndDisableOther(MgWidgetTypes::LOBBY);
}

void MiniGameCoreManager::SetWidgetActiveStateInSlot() {
  // Inside a machine a finished feature hides the whole button; in the lobby its widget is shown
  // regardless.
  if (IsUserFinishedMgFeature()) return _miniGameWidgetsManager->GetObject().SetActive(false);
  _miniGameWidgetsManager->EnableWidgetTypeAndDisableOther(MgWidgetTypes::SLOT);
  _miniGameWidgetsManager->InitSlotWidget();
}

// ---- What the state says

Shared<Data::MgUserStageData> MiniGameCoreManager::UserStage() const {
  // Null until a good answer has been stored, and also when the answer carried no stage data; the
  // getters below rest on this one test.
  return MiniGameStateData ? MiniGameStateData->usersStageData : nullptr;
}

bool MiniGameCoreManager::IsMiniGameAvailable() {
  // ClientData() comes first because it is null without a login event, which the next term
  // dereferences.
  return ClientData() && EventOfLogin()->available && ClientData()->GameType == Data::MgClientData::Type::MiniGame;
}

bool MiniGameCoreManager::IsChallengesAvailable() {
  return EventOfLogin() && EventOfLogin()->challengeAvailable;
}

Shared<Data::MiniGameTask> MiniGameCoreManager::CurrentTask() {
  return MiniGameChallenges ? MiniGameChallenges->FirstOpenTask() : nullptr;
}

bool MiniGameCoreManager::ShouldShowMapTutorial() const {
  return IsMiniGameAvailable() && IsFirstTimeStageState() &&
         !Preferences::Has(ConstPlayerPrefs::MINI_GAME_PROGRESSION_MAP_TUTORIAL);
}

bool MiniGameCoreManager::IsInPopupStage() const {
  return MiniGameStateData && IsSaleStage(MiniGameStateData->stageData);
}

bool MiniGameCoreManager::HasKeys() const {
  return UserStage() && UserStage()->amountOfKeysAvailable > 0;
}

bool MiniGameCoreManager::CheckForEndOfStage() const {
  // The sign of a won stage is a map part waiting to be taken, not the number of targets opened.
  return UserStage() && UserStage()->amountOfMapPartsAvailable > 0;
}

bool MiniGameCoreManager::IsInLastStage() const {
  auto& state = MiniGameStateData;
  // Stage indexes count from zero, so with four entries the last stage has index 3.
  return state && state->roundData && state->stageData &&
         std::ssize(state->roundData->stages) - 1 == state->stageData->stageIndex;
}

bool MiniGameCoreManager::IsNextRound() {
  // Answering changes the result: with 0 remembered and round 1 current, the first call says true
  // and remembers 1, and the next says false.
  if (GetCurrentRound() <= _previousRoundIndex) return false;
  _previousRoundIndex = GetCurrentRound();
  return true;
}

int MiniGameCoreManager::GetCurrentRound() const {
  // Without a stage this is -1, below any round counted from zero.
  return UserStage() ? UserStage()->round : -1;
}

std::optional<int> MiniGameCoreManager::GetEventCounter() const {
  return UserStage() ? std::optional(UserStage()->eventCounter) : std::nullopt;
}

std::string MiniGameCoreManager::GetCurrentKeysTxt() const {
  return UserStage() ? Format("x{0}", UserStage()->amountOfKeysAvailable) : "x";
}

std::string MiniGameCoreManager::GetCurrentPartsTxt() const {
  if (!UserStage()) log::Error("MiniGameCoreManager - The current stage param is null");
  auto round = MiniGameStateData ? MiniGameStateData->roundData : nullptr;
  // Round 0 of 5 reads "1/5". Without a stage the -1 is raised to 0 first, and without round data
  // the total stays blank, which gives "1/".
  return Format("{0}/{1}", std::max(GetCurrentRound(), 0) + 1LL, round ? std::to_string(round->amountOfRounds) : "");
}

// ---- Requests

MiniGameCoreManager::Question MiniGameCoreManager::AskForState(Answered callback) {
  // Whether nobody waits is noted when the question is built and set up again around the answer,
  // since the asker's scope has ended by then. HandleStateResponse looks at it to decide whether a
  // failure is announced.
  auto take = [=, this, isUnseen = NobodyWaits::Holds()](std::shared_ptr<Data::MgStateData> answer, Failure error) {
    NobodyWaits unseen(isUnseen);
    callback(OnMiniGameStateDataResponse(answer, error));
  };
  return HttpProvider::PostData<Data::MgStateData>(Api::MINI_GAME_GET_STATE, nullptr, http::requestType::Regular, true)
      ->onResult({this, take});
}

void MiniGameCoreManager::SendHttpRequestToGetMiniStateData(Answered callback) {
  AskForState(callback)->Send();
}

void MiniGameCoreManager::LookForNews() {
  // Covers the call below, which notes it, so a failure of this refresh is logged but raises no
  // error event.
  NobodyWaits unseen;
  SendHttpRequestToGetMiniStateData();
}

// Goes directly to HandleStateResponse, so unlike AskForState it neither refreshes the challenges
// nor opens the pop-up for the completed event. preventStateCallback keeps back the event for a
// new state.
void MiniGameCoreManager::SendHttpPostMgEnterEncounter(Answered callback, bool preventStateCallback) {
  auto take = [=, this](std::shared_ptr<Data::MgStateData> answer, Failure error) {
    callback(HandleStateResponse(answer, error, preventStateCallback));
  };
  HttpProvider::PostData<Data::MgStateData>(Api::MINI_GAME_GET_STATE, nullptr, http::requestType::Regular, true)
      ->onResult({this, take})
      ->Send();
}

// One at a time: a second caller would hear the first one's answer, and credit its coins again.
// Only the answer names a round's prize. So one that was lost is asked for once more: the server knows the question.
void MiniGameCoreManager::Advance(std::shared_ptr<convertableObjects> body, Action<State> onAnswer, bool isSecondTry) {
  // The second try skips this test because the flag is still set from its own first try. Any other
  // caller is answered with null at once and takes it as a failure.
  if (!isSecondTry && std::exchange(_isAdvancing, true)) return onAnswer(nullptr);
  auto take = [=, this](std::shared_ptr<Data::MgStateData> answer, Failure error) {
    // Lost means that neither an answer nor an error from the server's API came back. A refusal by
    // the server is an answer and is not asked for again.
    bool isLost = !answer && (!error || !error->isHttpAPIError);
    if (isLost && !isSecondTry) return Advance(body, onAnswer, true);
    // Cleared before the answer is handled, because HandleStateResponse starts an automatic
    // ChooseCaptain only when no advance is running.
    _isAdvancing = false;
    onAnswer(OnMiniGameStateDataResponse(answer, error) ? answer : nullptr);
  };
  auto type =
      GameState::user && GameState::user->enableBySwitch ? http::requestType::Cached : http::requestType::Regular;
  HttpProvider::PostData<Data::MgStateData>(Api::LOUNGE_MINI_GAME_ADVANCE_NEXT_STAGE, body, type, true)
      ->onResult({this, take})
      ->Send();
}

void MiniGameCoreManager::SendHttpAdvanceToNextPage(Answered callback, std::optional<std::int64_t> shownWin,
                                                    Ref<Object> coinsFrom) {
  // Read before the request, as its answer replaces the state these numbers come from. An amount
  // given by the caller takes precedence over the stage's own.
  std::int64_t stageWin = shownWin.value_or(CheckForEndOfStage() ? UserStage()->totalWin : 0);
  bool endsRound = !shownWin && CheckForEndOfStage() && IsInLastStage();
  Advance(nullptr, [=, this](State answer) {
    if (!answer) {
      callback(false);
      // What was won before the end comes by letter.
      return MillisecondsLeftOfEvent() > 0 ? UIlogic::TellOfRefusal() : UIlogic::TellThatTimeIsUp();
    }
    AdvancedToNextPage = true;
    // At the end of a round the answer's rewards replace the stage's win: a stage win of 500 with
    // rewards of 2000 credits 2000, and without rewards the 500. A win of zero leaves the balance
    // display alone.
    if (std::int64_t win = endsRound && answer->rewards ? answer->rewards->totalWin : stageWin; win > 0)
      New<SetVoraCoinsCommand>()
          ->WithVoraCoinsStr(answer->voraCoinsStr)
          .WithDeltaVoraCoins(win)
          .Of(answer->answerOrder)
          .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(coinsFrom))
          .Execute();
    callback(true);
  });
}

// Goes through Advance, so it shares the limit of one request and the repeat after a lost answer.
void MiniGameCoreManager::ChooseCaptain(const std::string& captain, Answered callback) {
  auto choice = std::make_shared<Data::MgSelectionScreenPost>();
  choice->captain = captain;
  Advance(choice, [callback](State answer) { callback(static_cast<bool>(answer)); });
}

// The challenges are asked for whatever became of the state.
bool MiniGameCoreManager::OnMiniGameStateDataResponse(const State& answer, const Failure& error) {
  GetChallengesData();
  bool isGood = HandleStateResponse(answer, error, false);
  // Tested after the state has been handled, since that is where a new event clears the flag. The
  // exchange lets the pop-up open once for each event.
  if (IsUserFinishedMgFeature() && !std::exchange(_finishedEventWasOpen, true))
    LoadObjFromBundleAndOpenAsPopup(MINI_GAME_COMPLETE_EVENT_POPUP, Popup::New()->WithName("MG_COMPLETED_EVENT"),
                                    SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  return isGood;
}

bool MiniGameCoreManager::HandleStateResponse(const State& answer, const Failure& error, bool preventStateCallback) {
  if (auto failure = FailureOf(answer.Get(), error.get())) {
    LogError(*failure);
    if (!NobodyWaits::Holds()) OnAnyHttpErrorEvent();
    return false;
  }
  // An answer that StoreState turns down is no failure: the state already held stays, no event is
  // raised, and the caller still hears true.
  if (!StoreState(answer)) return true;
  // Zero or less leaves the last known grand prize standing.
  if (answer->grandPrize > 0) GrandPrize = answer->grandPrize;
  GrandAvailablePrizesOnComplete = answer->grandAvailablePrizesOnComplete;
  std::pair event(GameState::user->guid, GetEventCounter());
  // Either another player or another event counter makes the pair differ. The exchange stores the
  // new pair in the same step, so the reset happens once per change.
  if (std::exchange(_lastEvent, event) != event) {  // the round it is met in is no news
    _previousRoundIndex = GetCurrentRound();
    _finishedEventWasOpen = AdvancedToNextPage = false;
  }
  // A player in the start stage is moved on automatically. The answer to that comes back through
  // here, so the counter stops an endless chain when the stage does not change; leaving the start
  // stage sets it back to zero.
  if (!IsUserInStartStage(answer))
    _automaticStarts = 0;
  else if (!_isAdvancing && _automaticStarts++ < MostAutomaticStarts)
    ChooseCaptain("marco");
  if (!preventStateCallback) OnMiniGameStateResponseEvent();
  return true;
}

void MiniGameCoreManager::UpdateNotFinishedRound(Answered callback) {
  // After a failure the list fetched before stays in place, and only the callback's false tells
  // that it is not new.
  auto take = [=, this](std::shared_ptr<Data::NotFinishedRoundDataObject> answer, Failure error) {
    auto failure = FailureOf(answer.get(), error.get());
    if (failure)
      LogError("There was an error getting finished rounds. ex -> " + *failure);
    else
      NotFinishedRoundDataObject = answer;
    callback(!failure);
  };
  HttpProvider::PostData<Data::NotFinishedRoundDataObject>(Api::MINI_GAME_GET_NOT_FINISHED_ROUND)
      ->onResult({this, take})
      ->Send();
}

void MiniGameCoreManager::GetChallengesData() {
  if (!IsChallengesAvailable()) return;
  // Sent along with every state answer, so it counts as something nobody waits for.
  NobodyWaits unseen;
  HttpProvider::PostData<Data::MiniGameChallenges>(Api::GET_MINI_GAME_CHALLENGES_DATA, nullptr,
                                                   http::requestType::Cached, true)
      ->onResult(&OnMiniGameChallengesDataResponse)
      ->Send();
}

void MiniGameCoreManager::OnMiniGameChallengesDataResponse(std::shared_ptr<Data::MiniGameChallenges> answer,
                                                           Failure error) {
  // A failed answer leaves the challenges held so far untouched.
  if (FailureOf(answer.get(), error.get()))
    return LogError("The response can't be converted to 'MiniGameChallenges' object!");
  MiniGameChallenges = answer;
}

void MiniGameCoreManager::SendHttpShowPopupRequestByCurrentData(const std::string& salePopupID,
                                                                Action<> saleEndedCallback) {
  ShowKeySale(salePopupID, Seller, std::move(saleEndedCallback));
}

void MiniGameCoreManager::OpenSalePopup() {
  if (!ClientData()) return;
  // Which text is shown depends on whether keys are left at the moment this is called, not when
  // the sale was asked for.
  auto tellWhy = [this] {
    LoadObjFromBundleAndOpenAsPopup(HasKeys() ? "MgSoldOut_Popup" : "MgOutOfCoins_Popup",
                                    Popup::New()->WithName("MG_OUT_OF_COINS"), SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  };
  ShowKeySale(ClientData()->buyKeysPopupId_Mobile, Seller, {}, {this, tellWhy});
}

// Meant for a state in which IsInPopupStage() holds, since the pop-up's id is read from stageData
// straight away.
void MiniGameCoreManager::PassSaleStage(Answered onAdvanced) {
  auto advance = [=, this] {
    // The state may have moved on while the sale was open. There is nothing left to pass then, and
    // advancing would skip the stage after it.
    if (!IsInPopupStage()) return onAdvanced(true);
    // The wait lives inside the callback, so it lasts until the request lets go of that callback.
    SendHttpAdvanceToNextPage([onAdvanced, wait = PlayerWaits()](bool hasAdvanced) { onAdvanced(hasAdvanced); });
  };
  SendHttpShowPopupRequestByCurrentData(MiniGameStateData->stageData->popupIdMobile, {this, advance});
}

// ---- Pop-ups

void MiniGameCoreManager::GetMiniGameStateAndOpenProgressScreen(SHOW_POPUP_STATE state) {
  // The result of the request is ignored: OpenScreen works from the stored state, which an earlier
  // answer may have filled. If the wait is over before the answer comes, no screen opens.
  SendHttpRequestToGetMiniStateData([=, this, wait = PlayerWaits()](bool) {
    if (!wait.IsOver()) OpenProgressScreen(state, PopupOpener::Wait::AfterTap);
  });
}

void MiniGameCoreManager::OpenProgressScreen(SHOW_POPUP_STATE state, PopupOpener::Wait wait) {
  OpenScreen("MgProgression_Popup", MAP_SCREEN, state, wait);
}

void MiniGameCoreManager::OpenEncounterPopup(SHOW_POPUP_STATE state, PopupOpener::Wait wait) {
  // Takes out a request that is still queued, so the new one is not held up by its own name.
  PopupManager::RemoveFromQueues(ENCOUNTER_SCREEN);
  OpenScreen("MgEncounter_Popup", ENCOUNTER_SCREEN, state, wait);
}

// Before the first good answer there is nothing to show in it.
void MiniGameCoreManager::OpenScreen(const char* templateName, const char* popupName, SHOW_POPUP_STATE state,
                                     PopupOpener::Wait wait) {
  // With no state, only a screen that was tapped for is refused aloud; one that opens by itself is
  // dropped silently.
  if (UserStage())
    LoadObjFromBundleAndOpenAsPopup(templateName, Passing(Popup::New()->WithName(popupName)), state, {}, wait);
  else if (wait == PopupOpener::Wait::AfterTap)
    UIlogic::TellOfRefusal();
}

void MiniGameCoreManager::LoadObjFromBundleAndOpenAsPopup(const std::string& templateName, PopupPtr request,
                                                          SHOW_POPUP_STATE state, Action<> onFailed,
                                                          PopupOpener::Wait wait) {
  constexpr auto Package = AssetBundleControllerType::MINI_GAMES;
  // Unless the caller has set data of its own, the pop-up receives this manager, which it gets
  // back through In().
  if (!request->prefabObject) request->WithData(Self(this));
  request->WithNotification(PopupShowNotification::All)->WithBundleType(Package);
  // The rounds share their name with the map, which may be waiting in the queue.
  auto ifOpen =
      request->prefabObject.As<Data::RoundDataObject>() ? PopupOpener::IfOpen::Again : PopupOpener::IfOpen::Refuse;
  // Built before the call because the request is handed over together with it.
  auto missing = "MiniGameCoreManager: Tried to show popup but prefab is null - " + request->PopupName;
  OpenPopupFromPackage({.package = Package,
                        .templateName = templateName,
                        .request = request,
                        .wait = wait,
                        .ifOpen = ifOpen,
                        .failureTexts = {.missing = missing}},
                       state, onFailed);
}

// Always passes the manager as data. The pop-up is shown from the loading callback, so nothing is
// on screen yet when this returns.
void MiniGameCoreManager::OpenRoundPopupAsChild(const std::string& templateName) {
  auto request =
      Popup::New()->WithName("MG_SECOND_ROUND")->WithData(Self(this))->WithNotification(PopupShowNotification::All);
  LoadObjectOutOfBundle(templateName,
                        [request](Ref<Object> prefab) { PopupManager::showChildPopup(request->WithPrefab(prefab)); });
}

void MiniGameCoreManager::LoadObjectOutOfBundle(const std::string& templateName, Action<Ref<Object>> onLoaded,
                                                Action<> onFailed) {
  LoadTemplateFromPackage(AssetBundleControllerType::MINI_GAMES, templateName, onLoaded, onFailed);
}

// A key may be won while the answer is on its way.
bool MiniGameCoreManager::StoreState(const State& answer) {
  // Tested before anything is written, so a rejected answer changes nothing.
  if (!_latestState.Take(*answer)) return false;
  if (answer->usersStageData) {
    // A reference into the answer: the corrected number is written back there before the answer
    // becomes the shared state.
    auto& keys = answer->usersStageData->amountOfKeysAvailable;
    keys = StockLedger::Now({StockLedger::Stock::MapKeys, keys}, *answer);
  }
  MiniGameStateData = answer;
  return true;
}

// ---- Keys and challenges

void MiniGameCoreManager::OnMiniGameSpinResponse(Push push, PushError) {
  auto keys = std::dynamic_pointer_cast<Data::MgNewKeyData>(push);
  // The cast gives null for a missing push and for one of another type.
  if (!keys || Maze::Service().IsPlayable()) return;  // the first-time maze takes them
  if (StringExtensions::HasContent(keys->error))
    return LogError("Error in 'OnMiniGameSpinResponse', ex -> " + *keys->error);
  AddMiniGameKeys(*keys);
  OnMiniGameSpinResponseEvent();
}

void MiniGameCoreManager::AddMiniGameKeys(const Data::MgNewKeyData& keys) {
  // Without a stored stage there is nowhere to put the keys, so the push is only logged.
  if (keys.amountOfKeysWon == 0 || !IsMiniGameAvailable() || !UserStage())
    return log::Warning("MiniGameCoreManager: Got AP for mini game, but can't add it");
  // Changes the stored state in place, and before the event, because listeners such as the
  // encounter read the new number from there.
  UserStage()->amountOfKeysAvailable =
      StockLedger::Now({StockLedger::Stock::MapKeys, keys.currentAmountOfKeys, keys.amountOfKeysWon}, keys);
  OnKeysUpdatedEvent();
}

void MiniGameCoreManager::OnMiniGameUpdateChallengeData(Push push, PushError) {
  auto challenges = std::dynamic_pointer_cast<Data::MiniGameChallenges>(push);
  if (!challenges) return;
  // Replaces the whole set, so tasks obtained from the earlier one are no longer the current ones.
  MiniGameChallenges = challenges;
  UpdateChallenges();
}

void MiniGameCoreManager::SetCurrentTask(const Shared<Data::MiniGameTask>& task) {
  // Copies the values into the existing task rather than swapping the pointer, so whoever holds
  // that task sees the change. With no open task nothing happens; the given task must not be null.
  if (auto current = CurrentTask()) *current = *task;
}

}  // namespace Features::MiniGame::General
