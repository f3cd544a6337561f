/*
 * Keeps the season's last state and decides when its pop-up opens. Fetched answers, socket pushes
 * and states handed in by callers pass through Store, which turns down outdated ones, adds what
 * was learned meanwhile and raises the badge events. RequestUpdatedData refreshes and repeats
 * until answered, while RequestMissionsRoyaleData asks once on behalf of the pop-up. Both can lead
 * to OnPopupData, which updates a pop-up that is up or else loads its prefab and opens it. The
 * socket handlers are set only once CheckForMissionsRoyaleStatus finds the season enabled.
 */
#include "features/season/MissionsRoyaleListener.h"

#include "core/ComesByItself.h"
#include "core/ConstPlayerPrefs.h"
#include "core/StartState.h"
#include "core/TimeLeft.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/season/GetSeasonIsActiveCommand.h"
#include "features/season/MissionsRoyalePopup.h"
#include "features/season/SeasonButtons.h"
#include "features/season/rewards/MissionsRoyaleTierPickUp.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "kit/ShouldDoService.h"
#include "kit/TourOfTheDay.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"
#include "network/socketProvidor.h"
#include "player/buttons/DynamicButtonManager.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "services/ServerAnswers.h"
#include "shell/packages/ManagerAssetsBundle.h"
#include "shell/scenes/ReferencerProvider.h"
#include "shell/startup/GameManager.h"
#include "slots/engine/controls/MissionsIndicator.h"
#include "slots/engine/controls/slotController.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

using objectLogic::MissionsRoyaleData;

REGISTER_COMPONENT(MissionsRoyaleListener);

namespace {

constexpr auto SeasonPackage = AssetBundleControllerType::MISSIONS_ROYALE;
constexpr double SecondsBetweenOpenings = 2;
constexpr const char* DayOfMissions = "MISSIONS_ROYALE_DAY";  // they greet in the first machine of each day

class GetSeasonRankingsCommand : public HttpCommand<objectLogic::SeasonRankingData> {
  std::string EndPoint() const override { return httpAPICommand::GET_SEASON_RANKINGS; }
  bool DisableNetworkPopup() const override { return true; }  // it will be asked again
};

// Forced alone doesn't prove a tap, since RequestUpdatedData opens with it too. A NobodyWaits that
// holds at the time rules the tap out.
bool IsTappedFor(MissionsRoyaleListener::Opening opening) {
  return opening == MissionsRoyaleListener::Opening::Forced && !NobodyWaits::Holds();
}

bool IsLeavingMachine() {
  Moment now = Moment::Now();
  return !ShownScene::IsSlot() || now.isOnTheWay || now.doesPlayerWait;
}

// With -1 for a missing date, checks such as IsSeasonActive, which want more than 0, treat it like
// a date that has passed.
std::int64_t DurationUntil(const DateTime& date) {
  return date ? MillisecondsUntil(date) : -1;
}

void LoadMissionsRoyaleObjectFromAssetBundle(const std::string& name, Action<Ref<Object>> onLoaded) {
  LoadTemplateFromPackage(SeasonPackage, name, std::move(onLoaded), {},
                          {Format("MissionsRoyaleListener: Couldn't load prefab named '{0}' from {1} AssetBundle!",
                                  name, NameOf(SeasonPackage))});
}

}  // namespace

// ---- What is known

Shared<objectLogic::MissionsRoyale::SeasonChallenges> MissionsRoyaleListener::GetSeasonSettings() {
  return GameState::user ? GameState::user->seasonChallenges : nullptr;
}

bool MissionsRoyaleListener::IsMissionsRoyaleEnabled() {
  return GetSeasonSettings() && GetSeasonSettings()->isEnabled;
}

// The flag is as old as the login.
bool MissionsRoyaleListener::IsMissionsRoyaleActive() {
  // The end date corrects the flag: with isActive still true and an end one hour ago, the result
  // is false. Without an end date the flag decides alone.
  return GetSeasonSettings() && GetSeasonSettings()->isActive && (!GetSeasonEndDate() || IsSeasonActive());
}

DateTime MissionsRoyaleListener::GetSeasonEndDate() {
  return GetSeasonSettings() ? GetSeasonSettings()->seasonEndDate : DateTime();
}

std::int64_t MissionsRoyaleListener::GetSeasonDuration() {
  return DurationUntil(GetSeasonEndDate());
}

std::int64_t MissionsRoyaleListener::GetDurationToCollectRewards() const {
  return DurationUntil(GetEndDateToCollectRewards().value_or(DateTime()));
}

std::string MissionsRoyaleListener::GetVoraPassPrice() const {
  auto store = GameManager::iAPManager;
  // The group id is -1 until the first state arrives, so the price is unknown until then even if
  // the store is ready.
  auto pass = store && GetVoraPassGroupId() >= 0 ? store->GetVoraPassIAP(GetVoraPassGroupId()) : nullptr;
  return pass ? PriceOf(pass) : "-1";
}

void MissionsRoyaleListener::ShowVoraPassPrice(const Ref<Text>& label) const {
  // The label is written at once, possibly with "-1", and written again when the store's prices
  // become known.
  auto show = [this, label] { label->Set(GetVoraPassPrice()); };
  show();
  IAPManager::OnPricesKnown.AddOnly(label.Get(), show);
}

bool MissionsRoyaleListener::CheckForTutorial() {
  if (!Instance || Preferences::Has(ConstPlayerPrefs::MISSIONS_ROYALE_TUTORIAL)) return false;
  auto& free = Instance->State().freemiumRewardsByPointsReward;
  // The tutorial needs something to collect: a first free reward that isn't collected yet, time
  // left for collecting, and a player still on tier 0. The preference key marks it as done.
  return !free.empty() && free.front() && !free.front()->isCollected && Instance->IsTimeToCollectRewards() &&
         Instance->State().tierLevel == 0;
}

const MissionsRoyaleData& MissionsRoyaleListener::State() const {
  // One shared empty state lets the getters read fields without checking for null before the first
  // answer.
  static const MissionsRoyaleData None;
  return missionsRoyaleData ? *missionsRoyaleData : None;
}

// A spin may complete a mission while the state is fetched, or after. It is to be collected then, and not replaced.
static void MarkCompleted(MissionsRoyaleData& state, const objectLogic::UpdatedMissionsData& news) {
  if (!news.dailySeasonChallenges) return;
  auto& uncollected = state.counterCompletedAndNotCollectedTasks;
  // The count is only ever raised here. With 3 in the state and 2 in the news it stays 3; with 1
  // and 2 it becomes 2.
  uncollected = std::max(uncollected, static_cast<int>(news.dailySeasonChallenges->completedTaskList.size()));
  auto mark = [&](const auto& category) {
    if (!category) return;
    for (auto& mission : category->tasksList)
      for (auto& done : news.dailySeasonChallenges->completedTaskList)
        if (mission && done && mission->activityLogID == done->activityLogID) {
          // Missions are matched by activityLogID and only turned to complete, so marking the same
          // news twice changes nothing more.
          mission->isComplete = true;
          mission->numLeft = done->numLeft;
        }
  };
  // The completed missions are read from the daily news alone, but their ids are looked up in all
  // three categories.
  mark(state.dailyChallenges);
  mark(state.liveOpsChallenges);
  mark(state.seasonChallenges);
}

bool MissionsRoyaleListener::IsOfNextSeason(const MissionsRoyaleData& state) const {
  // A later collection date than the held one marks a new season, provided the state also has time
  // left in it. The first state after a login has nothing to be compared with and so never counts
  // as a new season.
  auto known = GetEndDateToCollectRewards(), later = state.endDateCollectRewards;
  return known && later && later->Utc() > known->Utc() && state.seasonChallenges && state.seasonChallenges->endTime > 0;
}

void MissionsRoyaleListener::Store(const SeasonState& state) {
  // The held state may be handed back after a change, as HandleTooltipAndUIUpdate does. It is then
  // no answer: it skips the age check and leaves the timer alone.
  bool isAnswer = state != missionsRoyaleData;
  // A state that is turned down changes nothing and raises no event.
  if (isAnswer && !_latest.Take(*state)) return;
  // A state asked for before the purchase can't know of the pass. Without this line it would lock
  // the premium rewards again.
  if (WasAskedBefore(*state, _boughtPass)) state->isPremiumChallengesUnlocked = true;
  if (WasAskedBefore(*state, _news)) MarkCompleted(*state, *_news);
  // This must come before the assignment below, because IsOfNextSeason compares the new state with
  // the one held so far.
  bool hasBegun = IsOfNextSeason(*state);
  missionsRoyaleData = state;
  if (auto season = GetSeasonSettings(); season && hasBegun) {  // the login has told of the one before
    season->isActive = true;
    // endTime is the time left, not a date: 3,600,000 puts the season's end one hour from now.
    season->seasonEndDate = Clock::Utc() + std::chrono::milliseconds(state->seasonChallenges->endTime);
    *isVoraPassPurchased = false;
    // The buttons read their time from the settings, so they are refreshed only after the new end
    // date is written.
    OnCreatedFirstFeatureInGrid();
    MissionsRoyalePopup::OnSeasonBegun(state);
  }
  if (isAnswer) {
    // One timer runs at a time. Each accepted answer replaces it, because the collection date it
    // was set by may have moved.
    _nextSeason.Kill();
    _nextSeason =
        OnDate(TimeToAsk(GetEndDateToCollectRewards().value_or(DateTime())), this, [this] { RequestUpdatedData(); });
  }
  // These are raised for a handed-back state as well, which is how a count changed in place
  // reaches the badges.
  ToggleRewardsTabNotificationEvent(ShowRewardsTabNotification());
  ToggleMissionsTabNotificationEvent(GetUncollectedMissionsCount());
  ToggleMissionsRoyaleGiftNotificationEvent(ShowGiftNotification());
}

void MissionsRoyaleListener::UpdateData(const SeasonState& state) {
  if (!state) return;
  Store(state);
  // The pop-up is told of the held state and not of the argument, since Store may have turned the
  // argument down or put a newer one in its place.
  MissionsRoyalePopup::OnSwapTokensAmountChange(missionsRoyaleData->swapEasyDailyTaskAvailable);
  MissionsRoyalePopup::OnUpdatedMissions(missionsRoyaleData);
  MissionsRoyalePopup::OnUpdatedTiersData(missionsRoyaleData);
}

// The way for refreshes while the pop-up is down. Its event leads back to
// OnCreatedFirstFeatureInGrid, which sets the buttons' timers.
void MissionsRoyaleListener::UpdateMissionsRoyaleData(const SeasonState& state) {
  Store(state);
  OnMissionsRoyaleActive();
}

// ---- The start

void MissionsRoyaleListener::OnStart() {
  // The first request waits until the bundles are checked. A new login repeats it, since the
  // settings belong to the user who logged in.
  ReferencerProvider::ManagerAssetsBundle()->OnFinishedCheckingAllBundles.Add(
      this, &MissionsRoyaleListener::CheckForMissionsRoyaleStatus);
  StartState::OnUserReLogin.Add(this, [this] {
    CheckForMissionsRoyaleStatus();
    CheckForSideButton();
  });
  OnMissionsRoyaleActive.Add(this, &MissionsRoyaleListener::OnCreatedFirstFeatureInGrid);
  LobbyStage::OnCreatedFirstFeatureInGrid.Add(this, [this](const auto&) { OnCreatedFirstFeatureInGrid(); });
  MissionsRoyaleTierPickUpBase::OnRewardClaimClickedEvent.Add(this,
                                                              &MissionsRoyaleListener::OnRewardClaimClickedHandler);
  PrizeMessageService::Instance().SubscribeForMessages(this);
  IAPManager::OnDelivered.Add(this, &MissionsRoyaleListener::TakePurchase);
}

bool MissionsRoyaleListener::CheckForMissionsRoyaleStatus() {
  if (!IsMissionsRoyaleEnabled()) return false;
  // The handlers are assigned and not added, so calling this again after a login replaces them
  // instead of doubling them. They are in place before the state is asked for.
  socketProvidor::socketDelegate(socketDelegateEnum::GET_SEASON_CHALLENGES_DATA) = {
      this, &MissionsRoyaleListener::getMissionsRoyaleDataViaSocket};
  socketProvidor::socketDelegate(socketDelegateEnum::UPDATE_SEASON_CHALLENGES_DATA) = {
      this, &MissionsRoyaleListener::updateMissionsRoyaleDataViaSocket};
  RequestUpdatedData();
  return true;
}

void MissionsRoyaleListener::CheckIfSeasonIsActive() {
  Action<std::shared_ptr<objectLogic::MissionsRoyale::SeasonChallengesContainer>> take(
      this, [this](auto answer) { OnCheckIfSeasonIsActive(answer->seasonChallenges); });
  AskUntilAnswered([take](Action<> onFailed) {
    New<GetSeasonIsActiveCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

void MissionsRoyaleListener::OnCheckIfSeasonIsActive(
    const Shared<objectLogic::MissionsRoyale::SeasonChallenges>& settings) {
  if (!settings) return;
  // Receiving settings at all counts as enabled. Without this, CheckForMissionsRoyaleStatus below
  // could stop at once and never ask for the state.
  settings->isEnabled = true;
  GameState::user->seasonChallenges = settings;
  // Set before the request that follows, because the answer to that request uses the flag up.
  _opensAfterRefresh = true;
  CheckForMissionsRoyaleStatus();
  if (auto footer = DynamicButtonManager::Instance) footer->SetBtns(true);
}

void MissionsRoyaleListener::CheckForSideButton() {
  auto made = SideButtonsManager::Instance ? SideButtonsManager::Instance->CreateMissionsRoyaleButton() : nullptr;
  // Without an end date the button's timer is given -1.
  if (auto button = made ? made->Get<MissionsRoyaleSideButton>() : nullptr) button->SetTimer(GetSeasonDuration(), {});
}

// Runs when the lobby grid appears, after a refresh and when a new season begins. The buttons are
// therefore looked up afresh each time, and a missing one is passed over.
void MissionsRoyaleListener::OnCreatedFirstFeatureInGrid() {
  if (!IsMissionsRoyaleEnabled()) return;
  CheckForSideButton();
  auto footer = DynamicButtonManager::Instance;
  auto found = footer ? footer->GetBtnByType(LobbyButtonTypes::MISSIONS_ROYALE, true) : nullptr;
  if (auto button = found ? found->Get<LobbyMissionsRoyaleBtn>() : nullptr) button->SetTimer();
}

// ---- Asking the server

void MissionsRoyaleListener::Fetch(Action<SeasonState> onState, Action<> onFailed) {
  auto take = [=](std::shared_ptr<MissionsRoyaleData> state, std::shared_ptr<objectLogic::HttpAPIError> error) {
    // Each answer leads to one of the two callbacks, and nothing is retried here. Repeating is up
    // to the caller, as RequestUpdatedData does with AskUntilAnswered.
    Utils::CheckConvertibleObjectResponse<MissionsRoyaleData>(state, error) ? onState(state) : onFailed();
  };
  auto request = HttpProvider::PostData<MissionsRoyaleData>(httpAPICommand::GET_SEASON_CHALLENGES_DATA);
  request->sharesAnswer = false;  // the one under way may be older than a push or a replaced mission
  request->onResult({this, take})->Send();
}

void MissionsRoyaleListener::RequestUpdatedData(const SeasonState& known, Action<SeasonState> onState) {
  // A state that the caller already has is stored without asking the server, and onState isn't
  // called for it.
  if (known) return UpdateMissionsRoyaleData(known);
  auto take = [this, onState](SeasonState state) {
    // The caller sees the state before it is stored, so getters such as GetRewardPoints may still
    // give the old values inside onState.
    onState(state);
    // With the pop-up up, OnPopupData only updates it, so Queued has no effect here.
    // _opensAfterRefresh stays as it was.
    if (PopupManager::IsPopupDisplaying(POPUP_NAME)) return OnPopupData(state, Opening::Queued);
    UpdateMissionsRoyaleData(state);
    // Its tour waits until somebody looks: then it comes in the next machine.
    if (!std::exchange(_opensAfterRefresh, false) || neighbours::isAutoSpinning()) return;
    // The exchange above clears the flag even when auto-spin stops the opening, so one
    // CheckIfSeasonIsActive gives at most one attempt here.
    tabIndex = MissionsRoyalePopup::Rewards;
    OnPopupData(state, Opening::Forced);
  };
  AskUntilAnswered([this, take](Action<> onFailed) { Fetch(take, onFailed); });
}

void MissionsRoyaleListener::RequestMissionsRoyaleData(Opening opening) {
  auto& last = _lastMissionsRoyaleDataRequestTime;
  // After a tap at second 10.0, a request at 11.5 is dropped and one at 12.0 goes through.
  if (last && Clock::Steady() - *last < SecondsBetweenOpenings) return;
  bool isTappedFor = IsTappedFor(opening);
  if (isTappedFor) last = Clock::Steady();  // what the game asks by itself must not swallow a tap
  OnOpenMissionsRoyalePopupEvent();
  // Declared before Fetch and alive to the end of the method, so that it covers the sending of a
  // request that no tap has caused.
  NobodyWaits unseen(!isTappedFor);
  // Only a tap creates a wait. Both callbacks carry a copy, and its absence later tells
  // OnPopupData that the pop-up comes by itself.
  std::optional<PlayerWaits> wait;
  if (isTappedFor) wait.emplace();
  Fetch([=, this](SeasonState state) { OnPopupData(state, opening, wait); },
        [=, this] {
          isOpenedFromSlot = false;  // it comes in the next machine
          // After a failure the player may tap again at once instead of sitting out the two
          // seconds.
          _lastMissionsRoyaleDataRequestTime.reset();
          // The player hears of a failure only after a tap, and only while still waiting for it.
          if (wait && !wait->IsOver()) UIlogic::TellOfRefusal();
        });
}

void MissionsRoyaleListener::RequestMissionsRoyaleRankingData(
    Action<std::shared_ptr<objectLogic::SeasonRankingData>> onRanking, Action<> onFailed) {
  New<GetSeasonRankingsCommand>()->WithResponseHandler(onRanking).WithErrorHandler(onFailed).Execute();
}

// ---- The pop-up

void MissionsRoyaleListener::OpenRewardsTab(Opening opening) {
  // The tab is read when the pop-up is built, so if two openings overlap, the one asked for last
  // decides.
  tabIndex = MissionsRoyalePopup::Rewards;
  RequestMissionsRoyaleData(opening);
}

void MissionsRoyaleListener::OpenMissionsTab(Opening opening) {
  // One that waits for the end of the free spins doesn't keep the player waiting.
  if (!IsTappedFor(opening) && PopupManager::CheckForPopupCountByName(POPUP_NAME) > 0) return;
  tabIndex = MissionsRoyalePopup::Missions;
  RequestMissionsRoyaleData(opening);
}

void MissionsRoyaleListener::OpenMissionsTabFromSlot() {
  // Either the session flag or today's stored date ends the greeting, so restarting the game on
  // the same day doesn't bring it back.
  if (_seenPopupInCurrentSession || Preferences::GetText(DayOfMissions) == Today()) return;
  // The flag goes up before the request, so another call during the fetch does nothing. It is
  // lowered again when the request fails or the player is leaving the machine.
  if (!std::exchange(isOpenedFromSlot, true)) OpenMissionsTab(Opening::Greeting);
}

void MissionsRoyaleListener::OnPopupData(const SeasonState& state, Opening opening,
                                         const std::optional<PlayerWaits>& wait) {
  if (PopupManager::IsPopupDisplaying(POPUP_NAME)) {
    // Only the first state with the pass that comes while the pop-up is up marks the premium
    // rewards as newly unlocked; the exchange makes later ones skip this. It has to happen before
    // UpdateData passes the state to the pop-up.
    if (state->isPremiumChallengesUnlocked && !std::exchange(*isVoraPassPurchased, true))
      for (auto& reward : state->premiumRewardsByPointsReward)
        if (reward) reward->isUnlockedNow = true;
    UpdateData(state);
  } else {
    // Stored before the download starts. The pop-up later reads the held state, so a push that
    // arrives during the download is shown too.
    Store(state);
    auto open = [=, this](Ref<Object> prefab) {
      ComesByItself unlessTappedFor(!wait);  // whatever else the player waits for by now
      // A player whose wait is over by the end of the download doesn't get the pop-up any more.
      // One that nobody tapped for has no wait and goes on.
      if (!wait || !wait->IsOver()) AttemptOpenMissionsRoyalePopup(prefab, opening);
    };
    LoadMissionsRoyaleObjectFromAssetBundle(MISSIONS_ROYALE_MAIN_POPUP, {this, open});
  }
  ToggleMissionsRoyaleGiftNotificationEvent(ShowRewardsTabNotification());
}

void MissionsRoyaleListener::AttemptOpenMissionsRoyalePopup(const Ref<Object>& prefab, Opening opening) {
  if (PopupManager::IsPopupDisplaying(POPUP_NAME)) return;  // asked for twice during the download
  if (opening == Opening::Greeting && IsLeavingMachine()) {
    isOpenedFromSlot = false;  // it comes in the next one
    return;
  }
  // An earlier request may still stand in the queue with older data, and the player would
  // otherwise see the pop-up twice.
  PopupManager::RemoveFromQueues(POPUP_NAME);
  OpenSeasonScorePopup();
  // Queued only joins the queue, while Forced and Greeting also ask to be shown. Closing sets the
  // tab back to -1, so that an old choice doesn't carry over.
  PopupManager::ShowPopupByState(
      Passing(Popup::New()
                  ->WithName(POPUP_NAME)
                  ->WithPrefab(prefab)
                  ->WithBundleType(SeasonPackage)
                  ->WithData(MissionsRoyalePopup::Data{missionsRoyaleData, tabIndex})
                  ->WithNotification(PopupShowNotification::All)
                  ->WithDialogResponse({this, [this](bool) { tabIndex = -1; }})),
      opening == Opening::Queued ? SHOW_POPUP_STATE::ADD_POPUP : SHOW_POPUP_STATE::ADD_AND_SHOW);
  // Reached only past the early returns above, so a greeting that was called off doesn't use up
  // the day.
  _seenPopupInCurrentSession = true;
  Preferences::SetText(DayOfMissions, Today());
  *isVoraPassPurchased |= HasVoraPass();       // its rewards have been unlocked before
  _lastMissionsRoyaleDataRequestTime.reset();  // who closes it at once may open it again
  _opensAfterRefresh = false;
}

void MissionsRoyaleListener::OpenSeasonScorePopup() {
  if (GameState::user->seasonScore.empty()) return;
  LoadMissionsRoyaleObjectFromAssetBundle(MISSIONS_ROYALE_SEASON_ENDED_POPUP, [](Ref<Object> prefab) {
    // The list is emptied when the prefab arrives and not when it is asked for. If two loads
    // overlap, the second finds no scores and nothing is shown twice.
    for (auto& score : std::exchange(GameState::user->seasonScore, {}))
      PopupManager::AddAndShowPopup(Popup::New()
                                        ->WithName(SEASON_SCORE_POPUP_NAME)
                                        ->WithPrefab(prefab)
                                        ->WithData(score)
                                        ->WithNotification(PopupShowNotification::All));
  });
}

// ---- Pushes

void MissionsRoyaleListener::getMissionsRoyaleDataViaSocket(Record push, SocketError error) {
  if (!Utils::CheckConvertibleObjectResponse<MissionsRoyaleData>(push, error)) return;
  // A push takes the same way as an answer, so Store may turn it down in favour of a newer state.
  UpdateData(std::static_pointer_cast<MissionsRoyaleData>(push));
  // Queued keeps a push from breaking in on what is on the screen, and OpenMissionsTab skips it if
  // a pop-up of that name is already counted.
  if (ShouldDoService::Instance().ShouldAutoOpenMissionRoyal()) OpenMissionsTab(Opening::Queued);
  ToggleMissionsRoyaleGiftNotificationEvent(ShowRewardsTabNotification());
}

// The first category that has news decides, and in it a completed mission goes first.
void MissionsRoyaleListener::updateMissionsRoyaleDataViaSocket(Record push, SocketError error) {
  if (!Utils::CheckConvertibleObjectResponse<objectLogic::UpdatedMissionsData>(push, error)) return;
  auto& news = static_cast<objectLogic::UpdatedMissionsData&>(*push);
  // Kept even when no state is held yet: Store applies it to a state that was asked for before
  // this news came.
  _news = std::static_pointer_cast<objectLogic::UpdatedMissionsData>(push);
  if (missionsRoyaleData) {
    MarkCompleted(*missionsRoyaleData, news);
    MissionsRoyalePopup::OnUpdatedMissions(missionsRoyaleData);
  }
  for (auto& category : {news.dailySeasonChallenges, news.seasonChallenges, news.liveSeasonChallenges}) {
    if (!category) continue;
    auto& completed = category->completedTaskList;
    auto& missions = completed.empty() ? category->inProgressTaskList : completed;
    // With no daily news and two completed season missions, the first of those two is shown with a
    // count of 2, and the live category isn't looked at.
    if (!missions.empty()) return HandleTooltipAndUIUpdate(missions.front(), static_cast<int>(completed.size()));
  }
}

void MissionsRoyaleListener::HandleTooltipAndUIUpdate(const SeasonMission& mission, int completedCount) {
  if (ShownScene::IsSlot()) ShowTooltip(mission);
  // News of progress alone ends here. It gives a tooltip in a machine but leaves the count and the
  // badges as they are.
  if (completedCount < 1 || !missionsRoyaleData) return;
  missionsRoyaleData->counterCompletedAndNotCollectedTasks = completedCount;
  // Handing back the held state raises the badge events with the new count without passing the age
  // check or moving the timer.
  Store(missionsRoyaleData);
}

void MissionsRoyaleListener::ShowTooltip(const SeasonMission& task) {
  if (!task || !slotController::instance) return;
  slotController::instance->ShowMissionsRoyaleTooltip(
      {task->title, task->text, task->num, task->numLeft, task->isPremium, task->isComplete});
}

void MissionsRoyaleListener::GetMissionGameplayTooltipBackgroundSprite(bool isPremium, Action<SpritePtr> onLoaded) {
  std::string name = isPremium ? "MissionPanel_Premium_GameplayWidget" : "MissionPanel_GameplayWidget";
  ReferencerProvider::ManagerAssetsBundle()->GetBundleByType(SeasonPackage, [=](AssetPackagePtr package) {
    // onLoaded is called only with a sprite. If the package or the sprite is missing, the error is
    // logged and the caller hears nothing, so it must not wait for the call.
    if (auto picture = package ? package->LoadAssetFromPackage<Sprite>(name) : nullptr) return onLoaded(picture);
    log::Error("MissionsRoyaleListener: Couldn't load sprite named '" + name +
               "' from asset bundle to show in MissionsRoyale Gameplay tooltip!");
  });
}
