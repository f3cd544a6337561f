/*
 * Keeps the current welcome mission in step with the server and offers the rewards of completed
 * ones. After login it asks for the whole chain and listens for two socket pushes; both ways lead
 * to UpdateCurrentMission, which stores the mission and raises the event the views listen to. A
 * completed mission that waits for its reward becomes a queued popup, which collects through
 * SendMissionCompletedData. Once the server says that everything is collected, the user's flag is
 * cleared and the side button goes away.
 */
#include "features/welcome/WelcomeMissionsManager.h"

#include "core/NumberText.h"
#include "core/StartState.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/welcome/WelcomeMissionsCommands.h"
#include "kit/AskUntilAnswered.h"
#include "network/socketProvidor.h"
#include "player/balance/SetVoraCoinsCommand.h"
#include "player/buttons/SideButtonsManager.h"
#include "player/prizes/IconsManager.h"
#include "records/GameState.h"
#include "records/User.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Vora::WelcomeMissons {

using namespace WelcomeMissions;

REGISTER_COMPONENT(WelcomeMissionsManager);

namespace {

constexpr const char* Self = "WelcomeMissionsManager";
constexpr const char* CompletedPopup = "WELCOME_MISSIONS_COMPLETED_MISSION_POPUP";

// None when the push is of no use.
template <class Kind>
std::shared_ptr<Kind> Read(const std::shared_ptr<convertableObjects>& push, const objectLogic::SocketAPIerror* error,
                           const char* handler) {
  // A push of another type becomes null here and is handed back as null without a log line, so
  // callers need just one null check.
  auto record = std::dynamic_pointer_cast<Kind>(push);
  if (error)
    log::Error("{0}: Socket Error -> ex: {1}", Self, error->ToString());
  else if (record && record->error && !record->error->empty())
    log::Error("{0}: Error in '{1}' -> ex: {2}", Self, handler, record->error);
  else
    return record;
  return nullptr;
}

bool HasPopup(const Mission& mission) {
  // This is a copy, so adding the shown popup leaves the real queue as it was. Its entries may be
  // null, for instance when no popup is shown.
  auto requests = PopupManager::PopupQueue();
  requests.push_back(PopupManager::currentShownPopup);
  return std::ranges::any_of(requests, [&](auto& request) {
    // The mission is recognised by its activityLogID and not by its pointer, because a later
    // answer or push brings the same mission as a new object.
    auto other = request ? request->prefabObject.template As<WelcomeMissionTask>() : nullptr;
    return other && other->activityLogID == mission->activityLogID;
  });
}

}  // namespace

// ---- What the screens ask

bool WelcomeMissionsManager::IsWelcomeMissionsActive() {
  return GameState::user && GameState::user->isFtueChallenges;
}

SpritePtr WelcomeMissionsManager::GetAvatarSprite() {
  // The condition is everything before the question mark, so a missing design also picks
  // _annaSprite.
  return !_design || _design->shouldUseAnnaImage ? Instance->_annaSprite : Instance->_marcoSprite;
}

// Joins the entry's first text, the number and its last text. With "spin" as the last text, a
// value of 1 keeps "spin" and 2 gives "spins", while a unit that contains "coins" stays as it is.
// The size tag applies to the number alone, since 100% is restored right after it.
std::string WelcomeMissionsManager::GetMissionDescriptionByID(int missionID, std::int64_t value, int fontSizePercentage,
                                                              Lines lines) {
  if (!_design || _design->welcomeMissionsDescription.empty()) {
    log::Warning("{0}: Missing missions description for mission ID = {1}!", Self, missionID);
    return "ERROR";
  }
  auto entry = _design->welcomeMissionsDescription.find(missionID);
  if (entry == _design->welcomeMissionsDescription.end() || entry->second.empty()) {
    log::Warning("{0}: Missing mission's description for mission ID = {1}!", Self, missionID);
    return Format("Mission ID = {0} is missing description!", missionID);
  }
  std::string unit = entry->second.back();
  if (value >= 2 && unit.find("coins") == unit.npos) unit += "s";
  const char* gap = lines == Lines::Three ? "\n" : " ";
  return Format("{0}{1}<size={2}%>{3}<size=100%>{4}{5}", entry->second.front(), gap, fontSizePercentage,
                Utils::ToNumberFormatted(value, 3), gap, unit);
}

std::string WelcomeMissionsManager::GetMissionDynamicTextByID(int missionID) {
  // The contains check comes first because [] on a standard map would add an empty entry to the
  // design for an unknown ID.
  if (!_design || !_design->welcomeMissionsDynamicTextsBubbles.contains(missionID)) return {};
  return _design->welcomeMissionsDynamicTextsBubbles[missionID];
}

// mission->num is used twice: as the number in the text and as the first half of the progress.
TaskRow::Task WelcomeMissionsManager::Describe(const Mission& mission, int fontSizePercentage, Lines lines) {
  return {.icon = IconsManager::Instance->GetMissionSpriteByID(mission->id, mission->iconVar),
          .text = GetMissionDescriptionByID(mission->id, mission->num, fontSizePercentage, lines),
          .progress = {mission->num, mission->numLeft},
          .isComplete = mission->isComplete};
}

// ---- The start

void WelcomeMissionsManager::OnStart() {
  StartState::OnUserLoginComplete.AddListener({this, &WelcomeMissionsManager::OnLogin});
  GameState::OnReceivedManagers.Add(this, &WelcomeMissionsManager::OnReceivedManagers);
}

// The design is taken and both socket handlers are set before the request goes out, so the first
// mission to arrive already finds its texts and no push falls in between.
void WelcomeMissionsManager::OnLogin() {
  if (!IsWelcomeMissionsActive()) return;
  _design = Design::TutorialDesign::Current();
  // Assigned, not added, so another login replaces the handler instead of stacking a second one.
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATED_FTUE_CHALLENGES) = {
      this, &WelcomeMissionsManager::OnUpdatedWelcomeMissions};
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATED_FTUE_CHALLENGE_PROGRESS) = {
      this, &WelcomeMissionsManager::OnUpdatedWelcomeMissionProgress};
  RequestWelcomeMissionsData();
}

void WelcomeMissionsManager::OnReceivedManagers() {
  auto bar = SideButtonsManager::Instance;
  if (!bar || !IsWelcomeMissionsActive()) return;
  bar->CreateWelcomeMissionsButton();
  bar->InitializeWelcomeMissionsPanel();
}

void WelcomeMissionsManager::RequestWelcomeMissionsData() {
  Ask({this, &WelcomeMissionsManager::OnList});
}

// Follows the chain but queues no popups, unlike OnList. It is called by a popup that has just
// given up on a reward, which could otherwise be offered again at once.
void WelcomeMissionsManager::CatchUp() {
  Ask({this, [this](Chain chain) { Follow(*chain); }});
}

// A new command is built for every attempt, and its error handler is the onFailed passed in, which
// is how AskUntilAnswered learns that the attempt failed.
void WelcomeMissionsManager::Ask(Action<Chain> take) {
  AskUntilAnswered(
      {this, [take](Action<> onFailed) {
         New<GetWelcomeMissionsDataCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
       }});
}

// ---- Progress

void WelcomeMissionsManager::OnList(Chain chain) {
  // The views get the open mission first; then every enabled mission still waiting for its reward
  // gets a popup, which may be more than one.
  Follow(*chain);
  for (auto& mission : chain->tasksList)
    if (mission && mission->enable && mission->WaitsToBeCollected()) QueueCompletedPopup(mission);
}

void WelcomeMissionsManager::Follow(const WelcomeMissionsData& chain) {
  UpdateCurrentMission(chain.tasksList);
  if (chain.collectedAll) OnCompletedWelcomeMissions();
}

void WelcomeMissionsManager::OnUpdatedWelcomeMissions(Record push, SocketError error) {
  auto chain = Read<WelcomeMissionsData>(push, error.get(), "OnUpdatedWelcomeMissions");
  if (!chain) return;
  // The push names the mission just completed by its activityLogID, and the lookup can fail when
  // the list lacks it.
  auto completed = std::ranges::find_if(chain->tasksList, [&](auto& mission) {
    return mission && mission->activityLogID == chain->completedTaskActivityLogID;
  });
  if (completed != chain->tasksList.end() && (*completed)->WaitsToBeCollected()) {
    // The completed mission itself becomes the current one, so the views show it as done. The next
    // open mission takes over when the answer to the collection is followed.
    UpdateCurrentMission(*completed);
    QueueCompletedPopup(*completed);
  }
  if (chain->collectedAll) OnCompletedWelcomeMissions();
}

void WelcomeMissionsManager::OnUpdatedWelcomeMissionProgress(Record push, SocketError error) {
  if (auto mission = Read<WelcomeMissionTask>(push, error.get(), "OnUpdatedWelcomeMissionProgress"))
    UpdateCurrentMission(Mission(mission));
}

// Takes the first mission in list order that is enabled and not complete: of a complete, an open
// and a disabled one it takes the second. When none is open, the last current mission stays and no
// event is raised.
void WelcomeMissionsManager::UpdateCurrentMission(const std::vector<Mission>& missions) {
  auto open = std::ranges::find_if(missions, [](auto& each) { return each && each->enable && !each->isComplete; });
  if (open != missions.end()) UpdateCurrentMission(*open);
}

void WelcomeMissionsManager::UpdateCurrentMission(const Mission& mission) {
  // Stored before the event, so a listener that calls GetCurrentMissionData gets the same mission
  // it is being told of.
  _currentMissionTaskData = mission;
  OnUpdatedCurrentMissionTaskDataEvent(mission);
}

// ---- Collecting

void WelcomeMissionsManager::QueueCompletedPopup(const Mission& mission) const {
  // The same mission can arrive both in the list and in a push, and this keeps it to one popup.
  if (HasPopup(mission)) return;
  PopupManager::ShowPopupByState(Won(Popup::New()
                                         ->WithName(CompletedPopup)
                                         ->WithPrefab(_welcomeMissionsCompletedPopupPREFAB)
                                         ->WithData(mission)
                                         ->WithNotification(PopupShowNotification::All)),
                                 SHOW_POPUP_STATE::ADD_POPUP);
}

void WelcomeMissionsManager::SendMissionCompletedData(const std::string& activityLogID,
                                                      Action<> onResponseReceivedCallback,
                                                      const Ref<Object>& completionSource, Action<> onFailed) {
  if (activityLogID.empty()) {
    log::Error("WelcomeMissionsManager: Trying to send a completed mission request with an empty 'activityLogID'!");
    return onFailed();
  }
  // [=] copies the ID, both callbacks and completionSource, since the references passed in may be
  // gone when the answer arrives.
  auto take = [=, this](std::shared_ptr<CompletedMissionData> answer) {
    New<SetVoraCoinsCommand>()
        ->WithVoraCoinsStr(answer->voraCoinsStr)
        .WithTotalVoraCoins(answer->voraCoins)
        .WithFlyEffectCommand(New<PlayCoinFlyEffectCommand>()->WithFrom(completionSource))
        .Execute();
    // The answer may come without a chain; then the current mission stays, and the callback and
    // the event still follow.
    if (auto& chain = answer->ftueChallenges) Follow(*chain);
    onResponseReceivedCallback();
    VoraEventSystem::Instance().OnUserCompletedTask.Invoke();
  };
  New<SendMissionCompletedDataCommand>(activityLogID)
      ->WithResponseHandler({this, take})
      .WithErrorHandler(onFailed)
      .Execute();
}

void WelcomeMissionsManager::OnCompletedWelcomeMissions() {
  // Cleared before the event, so that listeners asking IsWelcomeMissionsActive already get false,
  // such as those that set up the side bar anew.
  GameState::user->isFtueChallenges = false;
  OnCompletedAllWelcomeMissionsEvent();
  if (auto bar = SideButtonsManager::Instance) bar->RemoveSideButton(SideButtonType::WelcomeMissions);
  if (auto season = MissionsRoyaleListener::Instance) season->CheckIfSeasonIsActive();
}

}  // namespace Vora::WelcomeMissons
