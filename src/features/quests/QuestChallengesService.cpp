/*
 * Keeps the local state of the quest in step with HTTP answers, socket pushes and prize messages,
 * and raises events when it changes. Answers about the round pass through UpdateData, which turns
 * away outdated ones. When a machine of the quest starts, its missions are requested, and pushes
 * that arrive before the answer wait in _earlyNews to be replayed. IsInQuestSlot decides whether
 * news of missions goes into the held record or straight to a pop-up. Initialize has to run after
 * a login, since it sets the timers and, once, the handlers that start all this.
 */
#include "features/quests/QuestChallengesService.h"

#include "core/ConstPlayerPrefs.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "core/socketAPIcommand.h"
#include "features/quests/QuestPoints.h"
#include "features/quests/QuestPopupCommands.h"
#include "features/quests/QuestRequests.h"
#include "features/quests/QuestTools.h"
#include "kit/AfterGifts.h"
#include "kit/AskUntilAnswered.h"
#include "kit/ShowUntilSeen.h"
#include "network/socketProvidor.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/design/MachineCatalogue.h"
#include "records/design/ManagerDesignUnity.h"
#include "slots/engine/Slot.h"

using objectLogic::ManagerDesignUnity;

namespace Vora::Features::QuestChallenges {
namespace {

constexpr double FlightSeconds = 1.5;  // in which all points of a flight set out

// Null while no user is known. SetEventTimer uses the result without a test, because Initialize
// has already passed IsEnabled by then.
Shared<objectLogic::QuestChallenges> Flags() {
  return GameState::user ? GameState::user->questChallenges : nullptr;
}

// None, and logged, when it tells of an error.
template <class Record>
std::shared_ptr<Record> Read(const char* event, const std::shared_ptr<convertableObjects>& push,
                             const std::shared_ptr<objectLogic::SocketAPIerror>& error) {
  // The separate error is looked at first, then the one carried inside the push. With neither, the
  // cast still gives null for a missing push or a record of another type, and that case is not
  // logged. Callers take null as nothing to do.
  if (error)
    log::Error(error->ToString());
  else if (push && push->error && !push->error->empty())
    log::Error("QuestChallengesService: Error in socket {0} response, ex -> {1}", event, *push->error);
  else
    return std::dynamic_pointer_cast<Record>(push);
  return nullptr;
}

// The panel shows them once the reels stand, and further news may come before.
void KeepUnseenCompletions(const Shared<objectLogic::QuestChallengesMissionsData>& before,
                           objectLogic::QuestChallengesMissionsData& news) {
  if (!before || !before->currentStageData || !news.currentStageData) return;
  // Missions are matched by ActivityLogId, not by position. A held true and a new false give true,
  // so a completion that has not been shown survives the replacement of the record. A mission that
  // is missing from the news is not carried over.
  for (auto& unseen : before->currentStageData->tasksList)
    for (auto& mission : news.currentStageData->tasksList)
      if (mission.ActivityLogId == unseen.ActivityLogId) mission.completedNow |= unseen.completedNow;
}

// The player has left, or a new login has led to the lobby.
void TellWithoutMachine(const QuestMissionData& mission) {
  if (mission.completedNow) New<OpenQuestChallengesMissionsCompletedPopupCommand>()->With(mission).Execute();
}

// Once for each quest, also to who was away at its end.
void TellOfEnd() {
  constexpr const char* Told = "QUEST_END_TOLD";
  // The end date as text is the key of the quest: the same date returns early, another date
  // passes. It is stored before the pop-up is put in line, so a second call during the wait finds
  // it and adds no second pop-up.
  std::string quest = Flags()->endDate.ToText();
  if (Preferences::GetText(Told) == quest) return;
  Preferences::SetText(Told, quest);
  ForgetUnlessSeen("QUEST_CHALLENGES_EVENT_ENDED", Told);
  OnceGiftsAreOver([] { New<OpenQuestChallengesEventEndedPopupCommand>()->Execute(); });
}

}  // namespace

// ---- The event

void QuestChallengesService::Initialize() {
  // Both timers go before the test, so a login for which the quest is off does not keep those of
  // an earlier login.
  _eventTimer.Kill();
  _marketTimer.Kill();
  if (!IsEnabled()) return;
  SetEventTimer();
  // From the second time on only the timers are renewed; adding the handlers again would run them
  // twice. The flag is set after IsEnabled, so a login without the quest leaves the handlers to a
  // later one.
  if (std::exchange(initialized, true)) return;
  Slot::OnInitializing.Add(this, &QuestChallengesService::GetQuestChallengesByGameID);
  Slot::OnDestroySlot.Add(this, &QuestChallengesService::OnDestroySlotHandler);
  ShownScene::MovedScene.Add(this, &QuestChallengesService::OnMovedScene);
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_QUEST_CHALLENGES_DATA) = {
      this, &QuestChallengesService::OnUpdateMissionsData};
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_QUEST_TASK_PROGRESS) = {
      this, &QuestChallengesService::OnUpdateMissionsProgress};
}

void QuestChallengesService::SetEventTimer() {
  // Runs at the end of the market but asks for both dates to be past, so the button stays if the
  // quest itself should outlast the market.
  auto removeButton = [] {
    if (IsOver() && SideButtonsManager::Instance)
      SideButtonsManager::Instance->RemoveButton(SideButtonType::QuestChallengesLobby);
  };
  _marketTimer = OnDate(GetMarketEndDate().Utc(DateTime::Unmarked::IsUtc), nullptr, removeButton);
  // Three cases. With a quest ending at 10:00 and a market ending at 12:00, a login at 9:00 sets
  // the timer, one at 11:00 tells of the end at once, and one at 13:00 says nothing.
  if (!IsQuestTimeOver())
    _eventTimer = OnDate(Flags()->endDate.Utc(DateTime::Unmarked::IsUtc), nullptr, &TellOfEnd);
  else if (!IsOver())
    TellOfEnd();
}

void QuestChallengesService::ResetAppLogic() {
  // IsInQuestSlot is a reference into PlayState, so the value there is cleared as well.
  _isReturnedFromQuestSlot = IsInQuestSlot = IsSwitchedBetweenSlots = false;
}

bool QuestChallengesService::IsEnabled() {
  // Flags() must come first: a result that is not null proves that GameState::user is set, and the
  // later terms dereference it.
  return Flags() && Flags()->available && GameState::user->enableBySwitch &&
         GameState::user->enableBySwitch->questChallenges;
}

bool QuestChallengesService::IsQuestTimeOver() {
  // The exact moment of the end counts as over. Without quest data the answer is false, so false
  // alone does not mean that a quest is running.
  return Flags() && MillisecondsUntil(Flags()->endDate) <= 0;
}

bool QuestChallengesService::IsTradeTimeOver() {
  return Flags() && MillisecondsUntil(Flags()->endDateCollectFromStore) <= 0;
}

bool QuestChallengesService::ShouldAutoOpenQuest() {
  // The presence of the key counts, not its value.
  return IsEnabled() && !Preferences::Has(ConstPlayerPrefs::QUEST_CHALLENGES_TUTORIAL) && !IsQuestTimeOver();
}

DateTime QuestChallengesService::GetQuestChallengesEndDate() {
  return Flags() ? Flags()->endDate : DateTime();
}

DateTime QuestChallengesService::GetMarketEndDate() {
  return Flags() ? Flags()->endDateCollectFromStore : DateTime();
}

const objectLogic::QuestChallengesDesign& QuestChallengesService::GetQuestChallengesDesign() {
  return ManagerDesignUnity::Current(&ManagerDesignUnity::QuestChallengesDesign);
}

// ---- The round

bool QuestChallengesService::UpdateData(const QuestChallengesLobbyData& data) {
  // A refusal leaves the state untouched and raises no event; StoreChange uses the result to
  // decide whether to ask again.
  if (!_latest.Take(data)) return false;
  _stagesData = data.stagesData;
  // An answer without slotsData keeps the earlier list. The bundles are replaced before the list
  // is stored, so readers of _slotsData never meet the machine's own bundle where the lobby has a
  // twin.
  if (data.slotsData) {
    ReplaceAssetBundleWithMainLobbyBundles(*data.slotsData);
    _slotsData = data.slotsData;
  }
  // An absent hasNextRound keeps the known value instead of counting as false.
  _isNextRoundExist = data.hasNextRound.value_or(_isNextRoundExist);
  // May raise the points event here, when the round fields below still hold their old values.
  // Listeners that need the round belong on QuestChallengesUpdatedDataEvent.
  UpdateQuestPoints(data.pointsReward);
  // The index counts from 0 and the stored round from 1, so index 0 is shown as round 1.
  _currentRound = data.roundIndex + 1;
  _totalRounds = data.amountOfRounds;
  if (std::exchange(_questEventCounter, data.questCounter) != data.questCounter)
    WasQuestCompletedSeenThisSession = false;  // it is another quest
  _isPossibleToAdvanceNextRound = data.isPossibleToAdvanceNextRound;
  Events().QuestChallengesUpdatedDataEvent.Invoke();
  // An empty list means no news about the store: the old ids and offers stay, and
  // QuestUpdatedStore is not raised without offers.
  if (!data.storeItems.empty()) StoreItemIds = data.storeItems;
  if (data.store.empty()) return true;
  Store = data.store;
  Events().QuestUpdatedStore.Invoke();
  return true;
}

// After a lost connection the round may have been asked for since, and told how it was before this change.
void QuestChallengesService::StoreChange(const QuestChallengesLobbyData& data, Action<> goOn) {
  // If the data is accepted, goOn runs at once. If not, the round is requested afresh and goOn
  // waits for that answer.
  UpdateData(data) ? goOn() : RequestQuestChallengesLobbyData(goOn);
}

// So a machine of the quest shares its package with its tile in the lobby.
void QuestChallengesService::ReplaceAssetBundleWithMainLobbyBundles(objectLogic::SlotsData& slotsData) {
  for (auto& machine : slotsData.slots) {
    // The twin is found by the machine's id. A machine without a twin, or whose twin has no
    // bundle, keeps its own three bundles.
    auto twin = machine && machine->sceneBundle ? objectLogic::ListedMachine(machine->id) : nullptr;
    if (!twin || !twin->sceneBundle) continue;
    machine->sceneBundle->iOS = twin->sceneBundle->iOS;
    machine->sceneBundle->android = twin->sceneBundle->android;
    machine->sceneBundle->webgl = twin->sceneBundle->webgl;
  }
}

void QuestChallengesService::RequestQuestChallengesLobbyData(Action<> goOn) {
  // onFailed is handed on as the error handler, so a failure leads back to AskUntilAnswered and
  // goOn runs after an answer. What UpdateData returns is not needed here: if it refuses, the
  // state already held is newer, and the event is still due.
  AskUntilAnswered([this, goOn](Action<> onFailed) {
    New<HttpRefreshQuestChallengesLobbyDataCommand>()
        ->WithResponseHandler([this, goOn](LobbyAnswer answer) {
          UpdateData(*answer);
          Events().QuestChallengesInitializedEvent.Invoke();
          goOn();
        })
        .WithErrorHandler(onFailed)
        .Execute();
  });
}

void QuestChallengesService::UnlockSlotMilestone(int gameId, Action<> onFailed) {
  // Unlike the refresh, this is not repeated by itself; a failure goes to the caller through
  // onFailed.
  New<HttpUnlockSlotStageCommand>()
      ->With(gameId)
      .WithResponseHandler([this](LobbyAnswer answer) { StoreChange(*answer); })
      .WithErrorHandler(std::move(onFailed))
      .Execute();
}

void QuestChallengesService::AdvanceToNextRound(Action<> onFailed) {
  // Handles the answer of either request below, so the event for the new round is raised in one
  // place, after the data has been stored.
  auto take = [this](LobbyAnswer answer) {
    StoreChange(*answer, [] { Events().QuestChallengesAdvancedToNextRound.Invoke(); });
  };
  // Asking for the round again is harmless where advancing twice might not be. onFailed runs once
  // both requests have failed.
  auto look = [take, onFailed] {  // only the answer may have been lost
    New<HttpRefreshQuestChallengesLobbyDataCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  };
  New<HttpAdvanceToNextRoundCommand>()->WithResponseHandler(take).WithErrorHandler(look).Execute();
}

std::string QuestChallengesService::GetQuestChallengesRound() const {
  return Format("ROUND {0} / {1}", _currentRound, _totalRounds);
}

// ---- The machine

void QuestChallengesService::GetQuestChallengesByGameID() {
  if (!Slot::instance) return log::Error("QuestChallengesService Can't request QuestChallenges outside of Slot game!");
  if (!IsInQuestSlot) return;
  // The null record is what makes the push handlers queue their news. Missions and news of the
  // machine before must go now, or they would mix with those of this one.
  _questChallengesMissionsData = nullptr;
  _earlyNews.clear();
  auto take = [this](std::shared_ptr<objectLogic::QuestChallengesMissionsData> missions) {
    // The order matters: the record is stored, the screens are set up, then the early news is
    // replayed. With the record still null the news would queue itself again. The exchange empties
    // the list before the loop, so the loop does not run over a list that is being changed.
    _questChallengesMissionsData = missions;
    Events().QuestChallengesInitializeMissionsDataEvent.Invoke();
    for (auto& tell : std::exchange(_earlyNews, {})) tell();
  };
  // The game id is taken once, so a repeated request asks for the same machine.
  AskUntilAnswered({Slot::instance.Get(), [take, id = Slot::instance->gameId](Action<> onFailed) {
                      New<HttpGetQuestChallengesByGameID>()
                          ->With(id)
                          .WithResponseHandler(take)
                          .WithErrorHandler([onFailed] {
                            log::Error("QuestChallengesService Error getting QuestChallenges missions data!");
                            onFailed();
                          })
                          .Execute();
                    }});
}

void QuestChallengesService::OnDestroySlotHandler() {
  // On a switch to another machine of the quest the first term ends the test, so IsInQuestSlot
  // stays true for the machine to come. Otherwise the flag is cleared here, and a machine outside
  // the quest ends the call.
  if (std::exchange(IsSwitchedBetweenSlots, false) || !std::exchange(IsInQuestSlot, false)) return;
  if (ShownScene::currentSceneName != "slotGame_" + GameState::RecentSlotSceneID) return;  // on to another machine
  // Set even when the quest has ended meanwhile; just the opening of the main screen depends on
  // the time.
  _isReturnedFromQuestSlot = true;
  if (World::IsRunning() && !IsQuestTimeOver()) New<OpenQuestChallengesMainScreenCommand>()->ByItself().Execute();
}

// A machine of the quest may never have come: the next one is not for its sake, and the map can be opened again.
void QuestChallengesService::OnMovedScene(const std::string&) {
  if (ShownScene::IsSlot()) return;
  IsInQuestSlot = IsSwitchedBetweenSlots = false;
  if (SideButtonsManager::Instance && IsEnabled() && !IsOver())
    SideButtonsManager::Instance->CreateQuestChallengesSideButton();
}

void QuestChallengesService::OnUpdateMissionsData(Push push, PushError error) {
  auto missions =
      Read<objectLogic::QuestChallengesMissionsData>(socketAPIcommand::UPDATE_QUEST_CHALLENGES_DATA, push, error);
  if (!missions) return;
  // Outside a machine of the quest the record is not stored; its completed missions are told one
  // by one.
  if (!IsInQuestSlot && missions->currentStageData)
    return void(std::ranges::for_each(missions->currentStageData->tasksList, &TellWithoutMachine));
  // Keeps the push and runs this handler again after the missions have come. The error is passed
  // on empty because it has been checked already.
  if (!_questChallengesMissionsData) return _earlyNews.push_back([=, this] { OnUpdateMissionsData(push, {}); });
  // Has to come before the assignment below, while the old record can still be read.
  KeepUnseenCompletions(_questChallengesMissionsData, *missions);
  _questChallengesMissionsData = missions;
  Events().QuestChallengesUpdatedMissionsDataEvent.Invoke();
}

void QuestChallengesService::OnUpdateMissionsProgress(Push push, PushError error) {
  auto pushed = Read<QuestMissionData>(socketAPIcommand::UPDATE_QUEST_TASK_PROGRESS, push, error);
  if (!pushed) return;
  if (!IsInQuestSlot) return TellWithoutMachine(*pushed);
  if (!_questChallengesMissionsData) return _earlyNews.push_back([=, this] { OnUpdateMissionsProgress(push, {}); });
  try {
    auto& missions = _questChallengesMissionsData->currentStageData->tasksList;
    // The pushed mission replaces the held one as a whole. An unknown ActivityLogId changes
    // nothing and adds no mission, though the event is raised all the same.
    auto held = std::ranges::find(missions, pushed->ActivityLogId, &QuestMissionData::ActivityLogId);
    if (held != missions.end()) *held = *pushed;
    Events().QuestChallengesUpdatedMissionsDataEvent.Invoke();
  } catch (const std::exception& fault) {
    log::Error("{0}: Error updating QuestChallenges missions progress!, ex -> {1}", "QuestChallengesService",
               ExceptionText(fault));
  }
}

// ---- The points

void QuestChallengesService::UpdateQuestPoints(int points) {
  // Takes the new total, not a difference. The total is stored before the event, so listeners read
  // the new amount, and an unchanged amount raises none.
  if (std::exchange(_currentPointsAmount, points) != points) Events().QuestChallengesUpdatedQuestPointsEvent.Invoke();
}

Ref<Object> QuestChallengesService::GetQuestPointsSourceTransform() {
  // While the design does not use the position, SourceTransform is left as it is. Otherwise the
  // exchange empties it, so a second call gets nothing until a new source is set.
  if (!GetQuestChallengesDesign().UseMilestonePositionAsIncomingExperienceSource) return {};
  return std::exchange(SourceTransform, {});
}

void QuestChallengesService::StartIncomingCurrencyExperience(const Ref<Object>& source, const Ref<Object>& target,
                                                             std::int64_t pointsDelta) {
  // One object for each point, up to the limit of the design. With 3 points within the limit they
  // start at 0, 0.5 and 1 second. For zero or fewer points the loop does not run, so there is no
  // division by zero.
  auto count =
      std::min<std::int64_t>(pointsDelta, GetQuestChallengesDesign().IncomingExperienceObjectInstantiationsLimit);
  for (int i = 0; i < count; ++i)
    After(FlightSeconds / count * i, source, [=, this] { CreateIncomingCurrencyExperienceObject(source, target); });
}

void QuestChallengesService::CreateIncomingCurrencyExperienceObject(const Ref<Object>& source,
                                                                    const Ref<Object>& target) const {
  auto prefab = Resources::LoadTemplate("Prefab/QuestChallenges/QuestChallengesIncomingExperienceObject");
  if (!prefab || !target) return;
  bool startsAtMiddle = GetQuestChallengesDesign().UseMilestonePositionAsIncomingExperienceSource;
  // In the source's own coordinates: 0 is its origin, and minus half the height lies below it, so
  // a height of 100 gives -50.
  Vec2 start = source->place.LocalToWorld({0, startsAtMiddle ? 0 : -source->place.Height() / 2});
  Object::CopyAt(prefab, start, target)->Get<QuestChallengesIncomingCurrencyExperience>()->PlayAnimation(target);
}

void QuestChallengesService::TogglePrizeServiceMessaging(bool on) {
  // Leaves before joining, so calling this twice with true does not make two subscriptions.
  PrizeMessageService::Instance().Unsubscribe(this);
  if (on) PrizeMessageService::Instance().SubscribeForMessages(this);
}

// Other prizes of the same purchase go their usual way.
bool QuestChallengesService::CanHandle(const PrizeMessage& message) {
  // pointsReward is tested for presence, so a reward that brings the total to 0 is handled too.
  return message->couponSource == PrizeMessageService::BUY_STORE_PRIZE && message->pointsReward;
}

void QuestChallengesService::Handle(const PrizeMessage& message) {
  if (message && message->pointsReward) UpdateQuestPoints(*message->pointsReward);
}

}  // namespace Vora::Features::QuestChallenges
