/*
 * Keeps the first missions in step with the server. A login or Initialize leads to
 * InitializePetsFTUeService, which resends a completion still noted in Preferences or else fetches
 * the list; the answer sets the current mission and either offers its prize or puts up the side
 * button and the panel. Afterwards socket pushes bring progress and completions. A completion push
 * writes the note, and TakeCompletion clears it once the server has accepted, as does a refusal of
 * the resent one. Views learn of later changes through the two static events.
 */
#include "features/pets/first_time/PetsFTUeService.h"

#include "core/ConstPlayerPrefs.h"
#include "core/NumberText.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/pets/PetsUtils.h"
#include "features/pets/first_time/PetsFTUeMissionCompletedPopup.h"
#include "kit/AskUntilAnswered.h"
#include "network/HttpCommand.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/balance/PrizeMessageService.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "records/User.h"
#include "records/design/ManagerDesignUnity.h"
#include "slots/tiles/LobbySlotIcons.h"
#include "ui/PopupManager.h"

using objectLogic::ManagerDesignUnity;

namespace Vora::Pets {

namespace {

// The flag is 1 from the push of a finished mission until its collection is settled. The id beside
// it stays stored when the flag goes back to 0.
constexpr auto IS_PENDING = ConstPlayerPrefs::PETS_FTUE_IS_COMPLETE_MISSION_PENDING;
constexpr auto PENDING_ID = ConstPlayerPrefs::PETS_FTUE_COMPLETE_MISSION_PENDING_ACTIVITY_LOG;

class GetPetsFTUeMissionsDataCommand : public HttpCommand<PetsFTUeMissionsData> {
  std::string EndPoint() const override { return httpAPICommand::GET_PET_CHALLENGES; }
};

class UpdateSeenFinalPetsFTUeEventCommand : public HttpCommand<objectLogic::EmptyRequest> {
  std::string EndPoint() const override { return httpAPICommand::UPDATE_SEEN_FINAL_FTUE_EVENT; }
};

// Tells a refusal, which is final, from an answer that never came.
class FinishPetsFTUeMissionCommand : public BasicCommand<> {
 public:
  FinishPetsFTUeMissionCommand(std::string activityLogID, Action<MissionCompletion> onCompleted, Action<bool> onFailed)
      : _activityLogID(std::move(activityLogID)),
        _onCompleted(std::move(onCompleted)),
        _onFailed(std::move(onFailed)) {}

 private:
  static constexpr const char* ENDPOINT = httpAPICommand::COMPLETE_PET_CHALLENGE;

  void InternalExecute() override {
    HttpProvider::PostData<PetsFTUeCompletedMissionData>(
        ENDPOINT, std::make_shared<CompleteMissionRequestExtraData>(_activityLogID), http::requestType::Cached)
        ->onResult({this, &FinishPetsFTUeMissionCommand::OnResult})
        ->Send();
  }

  void OnResult(MissionCompletion answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
    if (IsGoodAnswer(ENDPOINT, answer.get(), error.get())) return _onCompleted(answer);
    log::Error(
        "PetsFTUeService: OnCompleteMissionResponseError() - Received Response Error For FinishPetsFTUeMissionCommand");
    // True means refused for good. An API error with code 403 gives true; one with code 500, or an
    // error that isn't from the API, gives false. Without an error object, a bad answer counts as
    // a refusal and a missing one doesn't.
    _onFailed(error ? error->isHttpAPIError && error->code < 500 : answer != nullptr);
  }

  std::string _activityLogID;
  Action<MissionCompletion> _onCompleted;
  Action<bool> _onFailed;
};

auto& MissionsDesign() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::petsFTUeMissionsDesign);
}
auto& TutorialDesign() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::petsFTUeTutorialDesign);
}

// A missing key gives an empty text, which the panel's ShowBubble takes as a sign to show no
// bubble.
std::string TextAt(const std::map<int, std::string>& texts, int key) {
  auto found = texts.find(key);
  return found == texts.end() ? "" : found->second;
}

// Null before there is a user, and when the login brought no data on the missions.
Shared<PetsFTUeUserLoginData> UserLoginData() {
  return GameState::user ? GameState::user->petChallengesData : nullptr;
}

bool ShouldInitializeOnLogin() {
  auto login = UserLoginData();
  return login && login->isActive && MillisecondsUntil(login->endDate) > 0;
}

bool IsCompleteMissionPending() {
  // The id must be there as well, since it is all that the resent request carries.
  return Preferences::Has(PENDING_ID) && Preferences::GetInt(IS_PENDING) == 1;
}

void ShowCompletion(const Mission& mission) {
  New<OpenMissionCompletedPopupCommand>(mission)
      ->SetPopupOpenState(SHOW_POPUP_STATE::ADD_POPUP)
      .WithShowLoadingScreen(true)
      .Execute();
}

std::string MachineOfMissions() {
  return LobbySlotIcons::Instance->RecentMachineOr("1128");
}

void RemovePetsFTUeMissionsSideButton() {
  auto& bar = SideButtonsManager::Instance;
  // Called on every login, at the end of the time and after the last mission, so bar and button
  // may both be absent.
  if (bar && bar->CheckForButton(SideButtonType::PetsFTUeMissions)) bar->RemoveButton(SideButtonType::PetsFTUeMissions);
}

// A message that names no balance beside its coins means the balance by them.
void Pay(const PrizeMessage& message, const Ref<Object>& from) {
  // A message without coins is left whole to the general prize service.
  if (message->voraCoins < 1) return PrizeMessageService::Instance().HandleExternalMessage(message, from);
  auto pay = New<SetVoraCoinsCommand>();
  pay->WithTotalVoraCoins(message->totalVoraCoins > 0 ? message->totalVoraCoins : message->voraCoins)
      .WithVoraCoinsStr(message->voraCoinsStr);
  // Only the flight needs the object; the coins are set with or without it.
  if (from) pay->WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(from));
  pay->Execute();
}

void Pay(const PetsFTUeCompletedMissionData& completion, const Ref<Object>& from) {
  for (auto& message : completion.readMessagesResult)
    if (message) Pay(message, from);
}

}  // namespace

// ---- The start

void PetsFTUeService::InitializeOnFirstLogin() {
  GameState::OnReceivedManagers.AddOnly(this, &PetsFTUeService::OnUserLogin);
}

// Starts the missions in the middle of a login. Clearing _isFromLogin skips the check of the
// login's own data, and the Visit lets InitSidePanelFeatures see whether the player has moved on
// before the answer came.
void PetsFTUeService::Initialize(bool shouldGoToSlotOnInitialize) {
  _isFromLogin = false;
  _shouldGoToSlotOnInitialize = shouldGoToSlotOnInitialize ? std::optional<Visit>(Visit()) : std::nullopt;
  InitializePetsFTUeService();
}

void PetsFTUeService::OnUserLogin() {
  _isFromLogin = true;
  // A wish to go to a machine and a side button may be left from the login before; both go before
  // anything new is fetched.
  _shouldGoToSlotOnInitialize.reset();
  RemovePetsFTUeMissionsSideButton();
  InitializePetsFTUeService();
}

void PetsFTUeService::InitializePetsFTUeService() {
  // A noted completion goes first, before any state is reset. Its callbacks come back to this
  // method once the flag is 0.
  if (IsCompleteMissionPending()) return ResendPendingCompletion();
  // The feature counts as off until fresh data arrives, also when the conditions below fail.
  SetInitialized(false);
  RemoveSockets();
  auto& user = GameState::user;
  bool isOn = user && user->enableBySwitch && user->enableBySwitch->petChallenges;
  if (isOn && (!_isFromLogin || ShouldInitializeOnLogin())) GetFTUeMissions();
}

void PetsFTUeService::RemoveSockets() {
  socketProvidor::socketDelegate(socketDelegateEnum::PETS_FTUE_TASK_COMPLETE).RemoveAll();
  socketProvidor::socketDelegate(socketDelegateEnum::PETS_FTUE_TASK_PROGRESS).RemoveAll();
}

// What is collected unasked isn't offered meanwhile.
void PetsFTUeService::ResendPendingCompletion() {
  constexpr auto Offer = OpenMissionCompletedPopupCommand::PopupName;
  // Must be counted before the removal in the next line, after which the queues hold none.
  bool wasOffered = PopupManager::CheckForPopupCountByName(Offer) > 0;
  PopupManager::RemoveFromQueues(Offer);
  Action<MissionCompletion> onCompleted(this, &PetsFTUeService::OnPendingMissionCompleted);
  auto onFailed = [this, wasOffered](bool isRefused) {
    // No final answer: the note stays for another attempt, and an offer that was taken out of the
    // queue is put back.
    if (!isRefused) return wasOffered ? ShowCompletion(CurrentTaskData) : void();
    // Has to come before the call below, which would otherwise find the flag still set and resend
    // without end.
    Preferences::SetInt(IS_PENDING, 0);
    InitializePetsFTUeService();
  };
  NobodyWaits unseen;
  New<FinishPetsFTUeMissionCommand>(Preferences::GetText(PENDING_ID), onCompleted, onFailed)->Execute();
}

// The server has paid what the player hasn't been told yet.
void PetsFTUeService::OnPendingMissionCompleted(MissionCompletion data) {
  PopupOpener::Abandon(OpenMissionCompletedPopupCommand::PopupName);  // it would ask for it once more
  // Clears the note and moves on to the next mission, so the pop-up below gets the finished one
  // from the answer and not from CurrentTaskData.
  TakeCompletion(data);
  _untold = data;
  // The pop-up pays when it is collected or removed. Without a task there is nothing to show, so
  // the prize is paid here.
  data->task ? ShowCompletion(data->task) : PayUntold({});
  // The flag is 0 by now, so this goes on to the fetch that was put off. After the last mission
  // there is nothing left to fetch.
  if (!HasCompletedAllMissions) InitializePetsFTUeService();
}

void PetsFTUeService::GetFTUeMissions() {
  // Set at the asking, not at the answer, so AreAskedFor() is true even while the attempts go on.
  _areAskedFor = true;
  // Before the request, so that a push sent while it runs finds its handler.
  RegisterSockets();
  AskUntilAnswered([this](Action<> onFailed) {
    New<GetPetsFTUeMissionsDataCommand>()
        ->WithResponseHandler({this, &PetsFTUeService::OnMissionsDataReceived})
        .WithErrorHandler(onFailed)
        .Execute();
  });
}

void PetsFTUeService::RegisterSockets() {
  socketProvidor::socketDelegate(socketDelegateEnum::PETS_FTUE_TASK_COMPLETE) = {
      this, &PetsFTUeService::OnTaskCompleteSocketReceived};
  socketProvidor::socketDelegate(socketDelegateEnum::PETS_FTUE_TASK_PROGRESS) = {
      this, &PetsFTUeService::OnTaskProgressSocketReceived};
}

void PetsFTUeService::OnMissionsDataReceived(std::shared_ptr<PetsFTUeMissionsData> data) {
  // Stored before the checks, because GetFeatureTimeLeft reads the end date from it. If one of
  // them fails, the feature stays uninitialized and nothing is shown.
  MissionsData = data;
  if (!data->isPetChallenges || GetFeatureTimeLeft() < 1 || data->tasksList.empty() || !data->tasksList.front()) return;
  CurrentTaskData = data->tasksList.front();
  HasCompletedAllMissions = data->collectedAll;  // another player may have logged in
  // Comes after HasCompletedAllMissions is set, since it works out the active state from that too.
  SetInitialized(true);
  // The prize comes first; CompleteCurrentMission puts up the button and the panel once it is
  // collected.
  if (CurrentTaskData->enable && CurrentTaskData->WaitsToBeCollected()) return ShowCompletion(CurrentTaskData);
  InitSidePanelFeatures();
}

void PetsFTUeService::SetInitialized(bool isInitialized) {
  _isFeatureInitialized = isInitialized;
  // PlayState holds a copy of the active state. Whoever changes one of its two inputs must refresh
  // it, as OnCompletedAllMissions does for the other.
  PlayState::arePetsMissionsActive = ArePetsFTUeMissionsActive();
}

void PetsFTUeService::InitSidePanelFeatures() {
  auto& bar = SideButtonsManager::Instance;
  if (!bar) return;
  // Runs again after collections, so the button is made only when there is none.
  if (!bar->CheckForButton(SideButtonType::PetsFTUeMissions)) bar->CreatePetsFTUeMissionsButton();
  bar->InitializePetsFTUeMissionsPanel();
  // Emptied as it is read: the wish is acted on once at most, and is gone even when the visit is
  // over.
  auto here = std::exchange(_shouldGoToSlotOnInitialize, std::nullopt);
  if (!here || here->IsOver()) return;
  // From the lobby the player is led to the machine; elsewhere the panel opens where he is.
  ShownScene::IsLobby() ? LobbySlotIcons::Instance->Lead(MachineOfMissions()) : bar->ShowPetsFTUeMissionsPanel();
}

void PetsFTUeService::GoToSlotFTUeMissions() {
  LobbySlotIcons::Instance->GoToSlotIconOnLobbyByIdAndClick(MachineOfMissions());
}

// ---- Progress and collection

void PetsFTUeService::OnTaskProgressSocketReceived(Push push, PushError error) {
  if (error)
    return log::Error(
        Format("{0}: OnTaskProgressSocketReceived() - Socket Error: {1}", "PetsFTUeService", error->ToString()));
  // A push of another type, or none, gives null here and is passed over in silence.
  auto mission = std::dynamic_pointer_cast<PetsFTUeMissionTask>(push);
  if (!mission) return;
  // An absent error and an empty one both mean that the push is good.
  if (auto text = mission->error.value_or(""); !text.empty())
    return log::Error("PetsFTUeService: Error In OnTaskProgressSocketReceived -> Error: " + text);
  UpdateCurrentMission(mission);
}

void PetsFTUeService::OnTaskCompleteSocketReceived(Push push, PushError error) {
  if (error)
    return log::Error(
        Format("{0}: OnTaskCompleteSocketReceived() - Socket Error -> Ex: {1}", "PetsFTUeService", error->ToString()));
  auto data = std::dynamic_pointer_cast<PetsFTUeMissionsData>(push);
  if (!data) return;
  if (auto text = data->error.value_or(""); !text.empty())
    return log::Error("PetsFTUeService: Error In 'OnTaskCompleteSocketReceived' -> Ex: " + text);

  auto& id = data->completedTaskActivityLogID;
  // The push brings the whole list, and the finished mission is the one whose log id it names.
  // Entries may be null.
  auto done = std::ranges::find_if(data->tasksList, [&](auto& each) { return each && each->activityLogID == id; });
  if (done != data->tasksList.end() && (*done)->WaitsToBeCollected()) {
    UpdateCurrentMission(*done);
    // Written before the pop-up opens: if the game ends before the player collects, the next login
    // finds the note and resends it. The flag follows the id, so it never stands without one.
    Preferences::SetText(PENDING_ID, id);
    Preferences::SetInt(IS_PENDING, 1);
    ShowCompletion(*done);
  }
  // Checked also when no mission matched above.
  if (data->collectedAll) OnCompletedAllMissions();
}

void PetsFTUeService::UpdateCurrentMission(const Mission& mission) {
  CurrentTaskData = mission;
  OnUpdatedCurrentMissionTaskDataEvent(mission);
}

void PetsFTUeService::CompleteCurrentMission(Ref<Object> from, Action<MissionCompletion> onCompleted,
                                             Action<> onFailed) {
  // The server has settled this one already, in answer to the resent request, so only the showing
  // is left and no request goes out. The local copy is needed because PayUntold empties _untold.
  if (MissionCompletion paid = _untold) {
    PayUntold(from);
    return onCompleted(paid);
  }
  // Without a log id there is nothing to send, so the caller hears of the failure at once.
  if (!CurrentTaskData || CurrentTaskData->activityLogID.empty()) return onFailed();
  auto take = [=, this](MissionCompletion data) {
    // Goes first, because it brings HasCompletedAllMissions up to date: after the last mission the
    // check below is false, and the removed button doesn't come back.
    TakeCompletion(data);
    Pay(*data, from);
    if (ArePetsFTUeMissionsActive()) InitSidePanelFeatures();  // one that was complete at the start had none
    onCompleted(data);
  };
  // Refusal and missing answer are alike here, as the pop-up offers another try in both cases. The
  // note stays as it was.
  New<FinishPetsFTUeMissionCommand>(CurrentTaskData->activityLogID, take, [onFailed](bool) { onFailed(); })->Execute();
}

void PetsFTUeService::PayUntold(const Ref<Object>& from) {
  MissionCompletion paid = _untold;
  // Emptied before the payment, so that a second call, such as the one from the pop-up's removal,
  // pays nothing.
  _untold = nullptr;
  if (paid) Pay(*paid, from);
}

void PetsFTUeService::TakeCompletion(const MissionCompletion& data) {
  CompletedMissionData = data;
  // Cleared before the list is looked at, since an answer without a list returns early and must
  // not be resent either.
  Preferences::SetInt(IS_PENDING, 0);
  auto& list = data->petChallenges;
  if (!list) return;
  UpdateNextCurrentMission(list->tasksList);
  if (list->collectedAll) OnCompletedAllMissions();
}

void PetsFTUeService::UpdateNextCurrentMission(const std::vector<Mission>& missions) {
  // Takes the first mission that is enabled and not complete: of one complete, one disabled and
  // two open ones, in that order, the third. If none is left, the finished mission stays current.
  auto next = std::ranges::find_if(missions, [](auto& each) { return each && each->enable && !each->isComplete; });
  if (next != missions.end()) UpdateCurrentMission(*next);
}

// May run twice for one ending, from the push and again from the collection, so each step must
// bear repeating.
void PetsFTUeService::OnCompletedAllMissions() {
  HasCompletedAllMissions = true;
  PlayState::arePetsMissionsActive = false;
  OnCompletedAllMissionsEvent();
  RemovePetsFTUeMissionsSideButton();
}

std::int64_t PetsFTUeService::GetFeatureTimeLeft() const {
  // Five seconds past the end gives 0, not -5000; without fetched data it is 0 as well.
  return MissionsData ? std::max<std::int64_t>(MillisecondsUntil(MissionsData->endDate), 0) : 0;
}

void PetsFTUeService::OnFeatureTimerEnded() {
  // Also turns off the active state in PlayState; the fetched data and the current mission are
  // kept.
  SetInitialized(false);
  RemovePetsFTUeMissionsSideButton();
}

// ---- Tutorials and texts

void PetsFTUeService::LoadPrefab(const std::string& wantedPrefabName, Action<Ref<Object>> onPrefabLoaded,
                                 Action<> onLoadFailed) {
  LoadTemplateFromPackage(PackageType::PETS_FTUE, wantedPrefabName, onPrefabLoaded, onLoadFailed);
}

bool PetsFTUeService::ShouldShowFinalFTUeTutorialEvent() const {
  auto login = UserLoginData();
  // The key on this device overrules the login: who has seen the second part here isn't shown it
  // again.
  return login && login->isShowFTUEEventOnLogin &&
         !Preferences::Has(ConstPlayerPrefs::PETS_GAMEPLAY_TUTORIAL_SECOND_PART);
}

void PetsFTUeService::LoadFinalFTUeTutorialEvent(Action<Ref<Object>> onLoaded) {
  // Who never came to the missions' own lesson is past it now: it points at a machine's room.
  Preferences::SetInt(ConstPlayerPrefs::PETS_GAMEPLAY_TUTORIAL_FIRST_PART, 1);
  LoadPrefab("PetsRoom_GameplayTutorial", onLoaded,
             [] { log::Error("PetsFTUeService: OnGameplayTutorialLoadFailed() - Failed To Load Gameplay Tutorial"); });
}

void PetsFTUeService::UpdateSeenFinalEventOnServer() {
  // Changed here before the request, so the event isn't shown again during this login even if the
  // update fails.
  if (auto login = UserLoginData()) login->isShowFTUEEventOnLogin = false;
  auto complain = [] {
    log::Error(
        "PetsFTUeService: OnFinalEventSeenServerUpdateErrorReceived() - Error Received For Updating Server On Final "
        "Event Seen");
  };
  NobodyWaits unseen;
  New<UpdateSeenFinalPetsFTUeEventCommand>()->WithErrorHandler(complain).Execute();
}

// Builds the text from the first and last of the mission's words with the number between them.
// With the words Play and spin, the value 5, size 140 and no new line, it reads Play 5 spins, the
// 5 at 140 percent. With addNewLine each of the three stands on its own line.
std::string PetsFTUeService::GetMissionDescriptionByID(int missionID, std::int64_t value, int fontSizePercentage,
                                                       bool addNewLine) const {
  auto& all = MissionsDesign().missionsDescription;
  if (all.empty()) {
    log::Warning("{0}: Missing missions description for mission ID = {1}!", "PetsFTUeService", missionID);
    return "ERROR";
  }
  auto words = all.find(missionID);
  // An empty list counts as missing, because front() and back() below need at least one word. A
  // single word would stand on both sides of the number.
  if (words == all.end() || words->second.empty()) {
    log::Warning("{0}: Missing mission's description for mission ID = {1}!", "PetsFTUeService", missionID);
    return Format("Mission ID = {0} is missing description!", missionID);
  }
  std::string unit = words->second.back();
  // Plural from 2 upwards, except for units that already contain coins.
  if (value >= 2 && unit.find("coins") == std::string::npos) unit += "s";
  const char* gap = addNewLine ? "\n" : " ";
  return Format("{0}{1}<size={2}%>{3}<size=100%>{4}{5}", words->second.front(), gap, fontSizePercentage,
                Utils::ToNumberFormatted(value, 3), gap, unit);
}

std::string PetsFTUeService::GetMissionDynamicTextByID(int missionID) const {
  return TextAt(MissionsDesign().missionsDynamicTextsBubbles, missionID);
}

std::string PetsFTUeService::GetTutorialDynamicTextByKeyNumber(int keyNumber) const {
  return TextAt(TutorialDesign().tutorialDynamicTexts, keyNumber);
}

bool PetsFTUeService::ShouldDisplaySkipButton() const {
  return TutorialDesign().shouldDisplaySkipButton;
}

}  // namespace Vora::Pets
