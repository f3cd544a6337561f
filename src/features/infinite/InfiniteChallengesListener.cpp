/*
 * Keeps the state of the infinite challenges, collects their rewards and opens their pop-up. State
 * comes by answer or by push and goes through Store, which tells the listeners. Completions are
 * queued from pushes alone, and the first of them opens the pop-up. Opening waits in
 * OnDataRecivedCallback, which the next answer runs once, so it has to be set before the request.
 * _wait is there while the player waits, and decides whether a failure is told.
 */
#include "features/infinite/InfiniteChallengesListener.h"

#include "core/ComesByItself.h"
#include "core/StartState.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "features/infinite/InfiniteChallengesSecondaryBar.h"
#include "features/infinite/Neighbours.h"
#include "kit/AskOnceMore.h"
#include "kit/AskUntilAnswered.h"
#include "kit/Collect.h"
#include "kit/ShowUntilSeen.h"
#include "network/ConnectionWarnings.h"
#include "network/HttpCommand.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/inbox/Message.h"
#include "records/inbox/MessageLists.h"
#include "records/lounge/LoungeRecords.h"
#include "records/slots/ClientData.h"
#include "screens/ConnectionPopups.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(InfiniteChallengesListener);

namespace {

using Listener = InfiniteChallengesListener;

// Null before there is a user, so the callers check the result.
Shared<objectLogic::RoomLoungeData> Lounge() {
  return GameState::user ? GameState::user->roomLoungeData : nullptr;
}

void Ask(const char* endpoint, http::requestType type, Action<Listener::State> onAnswer = {}, Action<> onError = {}) {
  New<HttpCommand<InfiniteChallengesData>>()
      ->WithEndpoint(endpoint)
      .WithRequestType(type)
      .WithResponseHandler(std::move(onAnswer))
      .WithErrorHandler(std::move(onError))
      .Execute();
}

// The values that make up the player's progress. Two states with equal ones count as the same,
// whatever their tasks say.
auto Standing(const InfiniteChallengesData& state) {
  return std::tuple(state.mainBarRound, state.pointsRewardMainBar, state.pointsRewardSecondaryBar,
                    state.secondaryBarRewardsToCollect);
}

}  // namespace

bool Listener::IsInfiChallengesActive() {
  return Lounge() && Lounge()->isInfiChallenges;
}

Shared<objectLogic::ClientData> Listener::LoungeSettings() {
  return Lounge() ? Lounge()->ClientData : nullptr;
}

void Listener::OnEnabled() {
  StartState::OnUserLoginComplete.AddSingle({this, &Listener::onUserLoginComplete});
  VoraEventSystem::Instance().AboutToRelogin.AddSingle({this, &Listener::TellOfPresentAfterLogin});
}

void Listener::onUserLoginComplete() {
  AllCompletedTasks.clear();  // their pop-up went with the queue, and they would keep every later one away
  if (!IsInfiChallengesActive()) return;
  // Assigned and not added, so another login replaces the handler. It stands before the request,
  // so that a push arriving ahead of the answer is not missed.
  socketProvidor::socketDelegate(socketDelegateEnum::GET_INFINITE_CHALLENGES) = {this, &Listener::OnPush};
  AskForState({this, &Listener::TakeLoginsState});
}

void Listener::AskForState(Action<State> take) {
  // Each attempt hands its onFailed on as the error handler, which is how the asking hears that
  // there was no answer.
  AskUntilAnswered({this, [take](Action<> onFailed) {
                      Ask(httpAPICommand::GET_INFINITE_CHALLENGES, http::requestType::Regular, take, onFailed);
                    }});
}

// A prize that was won before it, and not seen, is shown now.
void Listener::TakeLoginsState(State state) {
  // Has to come before the state is set, because that is what runs the callback stored here.
  if (state->isCompletedNowMainBar || !state->mainBarRewards.empty()) OpenAfterLogin();
  SetInfiChallengeData(state);
}

// ---- The state

void Listener::RequestUpdatedData() {
  // Also used where nobody waits: FailToOpen then says nothing.
  Ask(httpAPICommand::GET_INFINITE_CHALLENGES, http::requestType::Regular, {this, &Listener::SetInfiChallengeData},
      {this, &Listener::FailToOpen});
}

// Only pushes bring completions to show.
void Listener::SetInfiChallengeData(State state) {
  // Cleared before the state is stored, since the listeners get this same object and would take
  // the figures for new completions.
  for (auto& task : state->tasksList)
    task.completedTimes = task.pointsRewardMainBarEarned = task.pointsRewardSecondaryBarEarned = 0;
  Store(state);
  // Emptied before it runs, so it serves one answer, and a callback may store a new one. It runs
  // even if Store has turned the state down.
  std::exchange(OnDataRecivedCallback, {})();
}

// The replay begins before the first of the completions that wait.
void Listener::Store(const State& state) {
  // A state that is not taken leaves the held one untouched and raises no event.
  if (!_latest.Take(*state)) return;
  // Held at 40, a first completion that brings 55 stores 40. A second one bringing 70 while the
  // first still waits keeps it at 40. Without any earlier state it is -1.
  if (AllCompletedTasks.empty())
    _previousSecondaryBarPoints = _infiniteChallengesData ? _infiniteChallengesData->pointsRewardSecondaryBar : -1;
  _infiniteChallengesData = state;
  OnInfiniteChallengesDataUpdatedEvent(state);
}

void Listener::OnPush(std::shared_ptr<convertableObjects> push, std::shared_ptr<objectLogic::SocketAPIerror> error) {
  if (error) {
    // An error also ends the wait, as no state will come with this push.
    log::Error("{0}: {1}", "InfiniteChallengesListener", error->ToString());
    return DisableLoadingScreen();
  }
  auto state = std::dynamic_pointer_cast<InfiniteChallengesData>(push);
  if (!state) return;
  auto isCompleted = [](auto& task) { return task.completedTimes > 0; };
  auto& held = _infiniteChallengesData;
  bool hasCompleted = std::ranges::any_of(state->tasksList, isCompleted);
  // True for the first completion alone. Later ones join the queue of the pop-up that is already
  // on its way.
  bool opens = AllCompletedTasks.empty() && hasCompleted;
  // A new round counts as further even with fewer points, as from round 0 with 90 to round 1 with
  // 10.
  bool isFurther =
      held && (held->mainBarRound < state->mainBarRound || held->pointsRewardMainBar < state->pointsRewardMainBar);
  bool isKnown = held && Standing(*held) == Standing(*state);  // from an answer that came before the reels stood
  // A state already known is not stored again, but its completions are still queued below.
  if ((hasCompleted && !isKnown) || isFurther) Store(state);
  // Must follow Store, which takes an empty queue as the sign to note where the replay begins.
  std::ranges::copy_if(state->tasksList, std::back_inserter(AllCompletedTasks), isCompleted);
  // An open pop-up is told directly. Otherwise one is loaded as uninvited, so it takes its turn.
  if (opens) PopupManager::IsPopupDisplaying(PopupName) ? OnCompletedInSight() : loadPopup(false);
}

// ---- Collecting

// The player has seen them, and counts on them.
void Listener::SendCollectRewardsToServer() {
  // Nothing is done with the answer, so only the failure is passed on.
  AskUntilAnswered([](Action<> onFailed) {
    Ask(httpAPICommand::INFINITE_CHALLENGES_COLLECT_REWARDS, http::requestType::Cached, {}, onFailed);
  });
}

// Needs a state to be held already. The player gets either the collected answer or, after a
// failure, a fresh state that shows whether the server did collect.
void Listener::SendCollectSecondaryBarRewardsToServer(Action<> onRefused) {
  // Serves both as the body of the request and as the mark that a present is still awaited.
  // Keeping the object lets the same question be asked once more after a new login.
  _presentsQuestion = std::make_shared<objectLogic::EmptyRequest>();
  // The present may come as prizes or as letters, so both slots lead to the same handler.
  for (auto slot : {socketDelegateEnum::READ_MULTIPLE_MESSAGES, socketDelegateEnum::SEND_MULTI_MESSAGES})
    socketProvidor::socketDelegate(slot).AddOnly(this, &Listener::ListenForPresent);
  // At zero, the same rewards are not offered a second time while the question is open.
  int offered = std::exchange(GetUpdatedData()->secondaryBarRewardsToCollect, 0);  // until the answer
  auto take = [this, offered, onRefused](State state) {
    SetInfiChallengeData(state);
    // With 2 offered, a server that still holds 2 has refused, and the question is dropped. If it
    // holds 1 or 0, the rewards were collected, and the present is still awaited.
    if (state->secondaryBarRewardsToCollect < offered) return;  // only the answer was lost
    _presentsQuestion = nullptr;
    onRefused();
  };
  Collect<InfiniteChallengesData>({.endpoint = httpAPICommand::INFINITE_CHALLENGES_COLLECT_SECONDARY_BAR_REWARDS,
                                   .body = _presentsQuestion,
                                   .onCollected = {this, &Listener::SetInfiSecondaryData},
                                   .onFailed = {this, [this, take] {
                                                  AskForState({this, take});
                                                }}});
}

// Those of others name their own source.
std::vector<Shared<objectLogic::Message>> Listener::LettersOfPresent(const std::shared_ptr<convertableObjects>& push) {
  auto list = std::dynamic_pointer_cast<objectLogic::MultiMessageResponse>(push);
  // A push of another type gives an empty list. The letters are copied, so sorting some out leaves
  // the push whole for its other readers.
  auto letters = list ? list->messageArray : std::vector<Shared<objectLogic::Message>>();
  std::erase_if(letters, [](auto& letter) {
    // A letter without a source is kept as a possible present, and one with a foreign source is
    // dropped.
    return !letter || (!letter->couponSource.empty() && letter->couponSource != PresentsSource);
  });
  return letters;
}

// As prizes, or as letters, which wait in the inbox.
void Listener::ListenForPresent(std::shared_ptr<convertableObjects> push,
                                std::shared_ptr<objectLogic::SocketAPIerror>) {
  auto prizes = std::dynamic_pointer_cast<objectLogic::ReadMultiMessageResponse>(push);
  auto isOfPresent = [](auto& message) { return message && message->couponSource == PresentsSource; };
  // Prizes must name the source themselves, which is stricter than for letters. A push of neither
  // type changes nothing.
  bool hasCome =
      prizes ? std::ranges::any_of(prizes->readMessagesResult, isOfPresent) : !LettersOfPresent(push).empty();
  // From here on a new login has nothing left to ask about.
  if (hasCome) _presentsQuestion = nullptr;
}

// Its prizes went with the socket. The page that waited for them may have gone before, with its day.
void Listener::TellOfPresentAfterLogin() {
  // Taken out at once, so one question is repeated after one login and not after each.
  auto question = std::exchange(_presentsQuestion, nullptr);
  if (!question) return;
  auto tell = [this](const State& answer) {
    // An answer without rewards has nothing to show, so neither the prizes nor the page are
    // touched.
    if (answer->secondaryBarRewards.empty()) return;
    InfiniteChallengesSecondaryBar::ShowAgain(answer->secondaryBarRewards);
    OnSecondaryBarUpdated(answer);  // the player may have opened the page meanwhile
    NobodyWaits unseen;
    RequestUpdatedData();
  };
  ShowAfterLogin(PopupName, AskOnceMore<InfiniteChallengesData>(
                                httpAPICommand::INFINITE_CHALLENGES_COLLECT_SECONDARY_BAR_REWARDS, question, tell));
}

void Listener::SetInfiSecondaryData(State answer) {
  // The held state is changed in place, and just in what concerns the secondary bar. Storing the
  // answer whole would overwrite the main bar and the tasks as well.
  auto held = GetUpdatedData();
  held->secondaryBarRewardsToCollect = answer->secondaryBarRewardsToCollect;
  held->pointsRewardSecondaryBar = answer->pointsRewardSecondaryBar;
  held->maxPointsOnSecondaryBar = answer->maxPointsOnSecondaryBar;
  // Comes last, so that listeners who look at the held state find the new figures.
  OnSecondaryBarUpdated(answer);
}

// ---- The pop-up

void Listener::OpenPopupWithUpdatedData() {
  EnableLoadingScreen();
  // The wait has begun and the callback is set before the request, since an answer finds its work
  // in both.
  OnDataRecivedCallback = [this] { loadPopup(true); };
  RequestUpdatedData();
}

void Listener::OpenAfterLogin() {
  OnDataRecivedCallback = [this] { loadPopup(false); };
}

// An event of the lounge may dress it; else it has its everyday look.
void Listener::loadPopup(bool forceOpen) {
  Action<AssetPackagePtr> take(this, [this, forceOpen](AssetPackagePtr package) {
    // If the player asked for it and the wait is over by now, the pop-up would come as a surprise,
    // so it is dropped.
    if (forceOpen && (!_wait || _wait->IsOver())) return DisableLoadingScreen();
    std::string name = neighbours::loungeEventPrefix() + "InfiniteChallengesPopup";
    // The event's own look is tried first, then the everyday one. A null package fails both tries
    // and ends in the same error path as a missing prefab.
    for (auto& each : {name, std::string("InfiniteChallengesPopup")})
      if (auto prefab = package ? package->LoadAssetFromPackage<Object>(each) : nullptr)
        return QueuePopup(prefab, forceOpen);
    log::Error("InfiniteChallengesListener: Failed finding bundle - " + name);
    FailToOpen();
  });
  // A failed load calls the same function with null, so there is one place that deals with
  // failure.
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(AssetBundleControllerType::INFINITE_CHALLENGES, take, {},
                                                             {}, false, [take](const auto&) { take(nullptr); });
}

void Listener::QueuePopup(const Ref<Object>& prefab, bool forceOpen) {
  // Has to come before the count below, which would otherwise find the queued one and turn the
  // player's request away.
  if (forceOpen) PopupManager::RemoveFromQueues(std::string(PopupName));  // that of a completion comes now
  // Keeps the pop-up to one at a time. The completions stay queued in AllCompletedTasks for the
  // one that is there.
  if (PopupManager::CheckForPopupCountByName(PopupName) > 0) return DisableLoadingScreen();
  PopupManager::ErrorLoadingPopup.AddOnly(this, &Listener::OnErrorLoadingPopup);
  // Undoes what this method has set up: the error handler goes with the pop-up, and a wait that is
  // still open ends.
  auto onGone = [this](const AnyData&) {
    PopupManager::ErrorLoadingPopup.RemoveAllOf(this);
    DisableLoadingScreen();
  };
  auto request = Popup::New()
                     ->WithName(PopupName)
                     ->WithPrefab(prefab)
                     ->WithBundleType(AssetBundleControllerType::INFINITE_CHALLENGES)
                     ->WithNotification(PopupShowNotification::All)
                     ->WithPopupType(PopupType::Feature)
                     ->WithDialogResponseObject({this, onGone});
  if (forceOpen) {
    PopupManager::AddAndShowNextPopup(Passing(request));  // at once, as long as he waits for it
    return DisableLoadingScreen();  // another pop-up may have come meanwhile, which the player has to close first
  }
  // Lasts until the end of this scope, so it has to stand before the pop-up is added.
  ComesByItself news;  // whatever else the player waits for by now
  PopupManager::AddAndShowPopup(request);
}

void Listener::FailToOpen() {
  // Asked before the wait is reset below. A request the player knows nothing of fails without a
  // message.
  if (_wait && !_wait->IsOver()) UIlogic::TellOfRefusal();
  DisableLoadingScreen();
}

void Listener::OnErrorLoadingPopup() {
  PopupManager::ErrorLoadingPopup.RemoveAllOf(this);
  // A pop-up that failed to load must leave the queue, or its name would still be counted and keep
  // later ones away.
  PopupManager::RemoveFromQueues(std::string(PopupName));
}

void Listener::EnableLoadingScreen() {
  // Starts the wait anew, even if one was running.
  _wait.emplace();
  float limit = LoungeSettings() ? LoungeSettings()->loadingScreenTimout : 0;
  // The earlier timer has to go, or it would end the new wait too soon.
  autoToggleLoadingScreen.Kill();
  // A missing setting, or one of 0 or less, gives 15 seconds. The message comes only if the player
  // is still waiting then.
  autoToggleLoadingScreen = After(limit > 0 ? limit : 15, this, [this] {
    if (_wait && !_wait->IsOver()) http::TellOfLostConnection();
    DisableLoadingScreen();
  });
}

void Listener::DisableLoadingScreen() {
  // May be called without a wait, as many paths end here. Stopping the timer keeps it from
  // reporting a lost connection after the work is done.
  autoToggleLoadingScreen.Kill();
  _wait.reset();
}

}  // namespace Features::InfiniteChallenges
