/*
 * Runs the season's pop-up from the moment it is handed a season state until it is removed.
 * initPopup stores the state, wires events and buttons and may prepare the tutorial; the first tab
 * opens only once the background picture has been dealt with. Newer states come in through static
 * events, and the latest one in _data feeds the pass button and the sections, which are built on
 * their first visit. Timed jobs close the rewards tab and ask for new data when a season or a day
 * runs out.
 */
#include "features/season/MissionsRoyalePopup.h"

#include "core/TimeLeft.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyaleTutorial.h"
#include "features/season/missions/MissionsRoyaleMissionsSection.h"
#include "features/season/offers/MissionsRoyaleSwapTokensPurchasePopup.h"
#include "features/season/offers/PassRenewal.h"
#include "features/season/rewards/MissionsRoyaleRewardSection.h"
#include "kit/Collect.h"
#include "kit/UserClubsInfoController.h"
#include "records/slots/ClientData.h"
#include "selling/purchase/IAPManager.h"
#include "services/Pictures.h"
#include "shell/startup/GameManager.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

REGISTER_COMPONENT(MissionsRoyalePopup);

namespace {

using Season = MissionsRoyaleListener;

void Refresh() {
  Season::Instance->RequestUpdatedData();
}

}  // namespace

// ---- Coming and going

void MissionsRoyalePopup::initPopup(const AnyData& data) {
  auto given = data.As<Data>();
  if (!given || !given->state) {
    log::Error("{0}: Error initiating missions royale popup! ex -> {1}", "MissionsRoyalePopup", "no season");
    return DestroyPopup();
  }
  // Set before the first state is handled, because CheckRenewButton opens the renewal by itself
  // only while this is true.
  IsMissionsRoyalePopupOpen = true;
  _popupAnimator = GetInChildren<Animator>();
  SetTimer();
  // Fills _data, which the lines below and setCustomBackground read, so it has to come before
  // them.
  OnUpdatedTiersDataHandler(given->state);
  // An empty bar is never above its target, so the first move shows the level at once and simply
  // rises to the current percentage.
  LevelProgressBarImage->SetFill(0);
  setLevelAndProgress(_data, 0);
  OnUpdateSwapTokensAmountHandler(_data->swapEasyDailyTaskAvailable);
  Listen();
  SetButtons();

  OpenRewardsForTheirTime();
  // The default index of -1 loses to either fallback: the pop-up opens on Rewards (0) while
  // rewards can be collected and on Missions (1) otherwise. Asking for Leaderboard (2) wins in
  // both cases, but asking for Rewards too late gives max(0, 1), which is Missions.
  _tabIndex = std::max<int>(given->tabIndex, Season::Instance->IsTimeToCollectRewards() ? Rewards : Missions);
  bool isTutorialDue = !GoesByItself(PopupData) && Season::CheckForTutorial();
  // Comes before setCustomBackground, because the tutorial changes _tabIndex and a season without
  // a picture shows its tab right away.
  if (isTutorialDue) SetTutorial();
  setCustomBackground();
  if (!isTutorialDue) CheckForAutoClose();
}

// With no address the tab opens at once. Otherwise ShowPopup hangs on a delayed job, which the
// download's answer completes early. A failed download is logged but completes the job as well, so
// a missing picture doesn't keep the player out.
void MissionsRoyalePopup::setCustomBackground() {
  std::string address = _data->clientData ? _data->clientData->mobileMainBg : "";
  if (address.empty()) return ShowPopup();
  _wait.emplace();
  Job coming = After(PlayerWaits::ForPicture, this, {});
  coming.OnComplete({this, &MissionsRoyalePopup::ShowPopup});
  Action<bool> take(this, [coming, address](bool hasCome) {
    if (!hasCome) log::Error("MissionsRoyalePopup: Couldn't download background image from URL -> " + address);
    Job(coming).Complete();
  });
  Guard("fetching the season's background", [&] { Utils::DownloadImageFromUrl(address, BackgroundImage, take); });
}

void MissionsRoyalePopup::ShowPopup() {
  _wait.reset();
  SetCurrentTab(_tabIndex);
}

// Disables the button itself, because this public method can also be reached without a press. At a
// speed of 1.2, an outro of 0.6 seconds plays in 0.5.
void MissionsRoyalePopup::ClosePopup() {
  CloseButton->SetInteractable(false);
  _popupAnimator->speed = 1.2f;
  DestroyAfterOutro(_popupAnimator, "MissionsRoyalePopup_IntroMissions");
}

// The flag is cleared before the early return, so it is reset even when the world is no longer
// running. The tutorial was copied into the pop-up canvas and not under this pop-up, so it has to
// be destroyed separately.
void MissionsRoyalePopup::OnRemoved() {
  IsMissionsRoyalePopupOpen = false;
  if (!World::IsRunning()) return;
  if (_missionsRoyaleTutorialObject) _missionsRoyaleTutorialObject->GetObject().Destroy();
  _wait.reset();
  if (Season::Instance) Season::Instance->RequestUpdatedData();
  DialogResponse(true);
}

void MissionsRoyalePopup::Listen() {
  OnUpdatedTiersData.Add(this, &MissionsRoyalePopup::OnUpdatedTiersDataHandler);
  OnSwapTokensAmountChange.Add(this, &MissionsRoyalePopup::OnUpdateSwapTokensAmountHandler);
  OnUpdatedMissions.Add(this, [this](const SeasonState& state) { setLevelAndProgress(state, 1); });
  // Raised before the new state arrives, so _data may still be the former season's; both calls ask
  // the listener for their times instead.
  OnSeasonBegun.Add(this, [this](const auto&) {
    SetTimer();
    OpenRewardsForTheirTime();
  });
  MissionsRoyaleTierPickUp::OnPickUpClaimedEvent.Add(this, &MissionsRoyalePopup::PlayRewardCollectedSound);
  MissionsRoyaleRewardsBonus::OnPickUpClaimedEvent.Add(this, &MissionsRoyalePopup::PlayRewardCollectedSound);
  MissionsRoyaleFinalTierPickUp::OnFinalPickUpClaimedEvent.Add(this,
                                                               &MissionsRoyalePopup::PlayFinalRewardCollectedSound);
  MissionsRoyaleTierPickUpBase::OnRewardButtonClickedEvent.Add(this, &MissionsRoyalePopup::OpenVoraPassPopup);
  MissionsRoyaleMission::OnMissionLockedByVoraPassClicked.Add(this, &MissionsRoyalePopup::OpenVoraPassPopup);
  if (auto store = GameManager::iAPManager)
    store->onBuyVoraPassComplete.Add(this, [this] {
      // Marks the stored state itself, so the button and the text change without waiting for the
      // next state from the service.
      _data->isPremiumChallengesUnlocked = true;
      ShowPass();
    });
  RewardSection->FollowNotification();
  MissionsSection->FollowNotification();
}

// ---- The header

void MissionsRoyalePopup::SetButtons() {
  // Disables the button on the press and runs the deed halfway through the press animation: 0.2
  // seconds of animation give a wait of 0.1. The deed must see to enabling the button again, as
  // OpenInformation does when its pages are destroyed; the close button stays disabled.
  auto onceHalfPressed = [this](const Ref<Button>& button, Action<> deed) {
    button->OnPress.Add(this, [=, this] {
      button->SetInteractable(false);
      After(Utils::DoPressAnimation(button) / 2, this, deed);
    });
  };
  // Cleared on the press itself and not half an animation later, so a state arriving in between
  // doesn't open the renewal over a closing pop-up.
  CloseButton->OnPress.Add(this, [] { IsMissionsRoyalePopupOpen = false; });
  onceHalfPressed(CloseButton, {this, &MissionsRoyalePopup::ClosePopup});
  onceHalfPressed(InfoButton, {this, &MissionsRoyalePopup::OpenInformation});
  VoraPassButton->OnPress.Add(this, [this] { Season::Instance->BuyVoraPass(VoraPassButton); });
  SwapTokensButton->OnPress.Add(this, [this] { OpenSwapTokensPurchasePopup({}); });
  renewPassButton->OnPress.Add(this, &MissionsRoyalePopup::HandleRenewLogic);
  for (int tab : {Rewards, Missions, Leaderboard})
    TabButtons.at(tab)->OnPress.Add(this, [this, tab] { SetCurrentTab(tab); });
}

void MissionsRoyalePopup::OpenInformation() {
  auto pages = Object::Copy(InformationPopup_PREFAB, GetObject())->Get<UserClubsInfoController>();
  pages->OnPopupDestroyed.Add(this, [this] { InfoButton->SetInteractable(true); });
}

void MissionsRoyalePopup::SetTimer() {
  auto box = TimerText->GetObject().Parent();
  // Also runs when a season begins, so it has to bring back a box that the end of the former
  // countdown has hidden.
  box->SetActive(Season::IsSeasonActive());
  if (!Season::IsSeasonActive()) return;
  TimerUtils::SetTimer({.timerName = "MissionsRoyale Main event timer",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = Season::GetSeasonDuration(),
                        .text = TimerText,
                        .onTimerEnded = {this,
                                         [box] {
                                           Refresh();
                                           box->SetActive(false);
                                         }},
                        .includeDays = true,
                        .amountOfTimeParams = 3});
}

// Moves the bar to the state's percentage. A bar already above its target means a completed tier,
// so it first fills up, then the level changes and the bar starts again from 0: going from 0.8 to
// 30 percent, it runs from 0.8 to 1 and then from 0 to 0.3. At the last tier the target is a full
// bar and the delay is dropped.
void MissionsRoyalePopup::setLevelAndProgress(const SeasonState& state, double delay) {
  // Copies the level and not the state's reference, because the callback below runs after this
  // method has returned.
  auto showLevel = [this, level = state->tierLevel] {
    LevelText->Set(level < 1 ? "Unranked" : "LEVEL " + std::to_string(level));
  };
  auto tiers = std::ssize(state->premiumRewardsByPointsReward);
  // Without the first test, a state with no tiers and level 0 would count as the top and show a
  // full bar.
  bool isAtTheTop = tiers > 0 && state->tierLevel == tiers;
  float target = isAtTheTop ? 1 : static_cast<float>(state->tierLevelPercent) / 100;

  // A move still under way would compete for the same fill and could write its older level after
  // the new one.
  _levelMove.Kill();
  Sequence move(this);
  move.Wait(isAtTheTop ? 0 : delay);
  if (LevelProgressBarImage->Fill() > target) {  // a tier was completed meanwhile
    move.Append(Tween::Fill(LevelProgressBarImage, 1, 0.5)).Call([this, showLevel] {
      showLevel();
      LevelProgressBarImage->SetFill(0);
    });
  } else {
    showLevel();
  }
  _levelMove = move.Append(Tween::Fill(LevelProgressBarImage, target, 0.5));
}

// Stores the state first, because ShowPass reads it from _data. The job for the next day is made
// only if there is none yet, so frequent states don't pile up requests; it runs one second after
// the day's end, so an endTime of 60000 means 61 seconds from now.
void MissionsRoyalePopup::OnUpdatedTiersDataHandler(const SeasonState& state) {
  _data = state;
  _isPossibleToBuySwapTask = state->dailyChallenges && state->dailyChallenges->isPossibleToBuySwapTask;
  ShowPass();
  CheckRenewButton();
  // Each day may bring other rewards, too.
  if (auto& daily = state->dailyChallenges; daily && daily->endTime > 0 && !_nextDay)
    _nextDay = OnDate(Clock::Utc() + std::chrono::milliseconds(daily->endTime + 1000), this, &Refresh);
}

// ---- The tabs

void MissionsRoyalePopup::SetCurrentTab(int index) {
  // An index out of range goes to the nearest tab: -1 becomes Rewards and 7 becomes Leaderboard.
  index = std::clamp<int>(index, Rewards, Leaderboard);
  // Choosing the open tab again does nothing, so its animation isn't restarted.
  if (std::exchange(_currentTab, index) == index) return;
  toggleButtonsInteraction(false);
  // The sections are built before the triggers are set, so the screen has its content when it
  // moves in.
  if (index == Missions) InitMissionsSection();
  if (index == Rewards) {
    InitRewardsSection();
    _isFirstRewardsSectionSnap = true;
  }
  _popupAnimator->SetTrigger(SCREENS[index]);
  TabsAnimator->SetTrigger(TAB_PLACES[index]);
  // The length of this one clip is used for every change of tab, whichever two tabs are involved.
  After(Utils::GetAnimationDuration(_popupAnimator, "MissionsRoyalePopup_MissionsToLeaderboard"), this,
        [this] { toggleButtonsInteraction(true); });
}

// The flag makes later calls do nothing, so the tutorial can build the section before its tab is
// opened.
void MissionsRoyalePopup::InitRewardsSection() {
  if (!std::exchange(_isRewardSectionInit, true)) RewardSection->Init(_data, this);
}

void MissionsRoyalePopup::InitMissionsSection() {
  if (!std::exchange(_isMissionsSectionInit, true)) MissionsSection->Init(_data, this);
}

void MissionsRoyalePopup::ToggleRewardsTab(bool isOn) {
  LeftTabDisabledObject->SetActive(!isOn);
  TabButtons.at(Rewards)->SetEnabled(isOn);
  if (isOn) return;
  // A player on the closing tab is moved to Missions. During initPopup _currentTab is still -1, so
  // no tab opens ahead of the picture.
  if (_currentTab == Rewards) SetCurrentTab(Missions);
  RewardSection->ToggleNotificationObject(false);
}

// Rewards can be claimed for a while after the season.
void MissionsRoyalePopup::OpenRewardsForTheirTime() {
  bool hasRewards = Season::Instance->IsTimeToCollectRewards();
  ToggleRewardsTab(hasRewards);
  // A job left from the former season would close the tab in the middle of the new one.
  _rewardsEnd.Kill();
  if (hasRewards)
    _rewardsEnd = OnDate(Season::Instance->GetEndDateToCollectRewards()->Utc(DateTime::Unmarked::IsUtc), this,
                         [this] { ToggleRewardsTab(false); });
}

void MissionsRoyalePopup::toggleButtonsInteraction(bool isOn) {
  // Without this test, the delayed switch-on in SetCurrentTab would enable all tabs in the middle
  // of a tutorial step.
  if (!_missionsRoyaleTutorialObject) SetButtonsInteractable(TabButtons, isOn);
}

// ---- What is on offer

// Once the season is over, nobody climbs to what the pass would open.
bool MissionsRoyalePopup::IsPassOnOffer() const {
  return !_data->isPremiumChallengesUnlocked && Season::IsSeasonActive();
}

// With the pass and after the season, level 0 reads "NEXT SEASON" and level 5 reads "ACTIVE".
// Without the pass the text is "SEASON OVER" even during a season, but then the button to buy it
// is shown.
void MissionsRoyalePopup::ShowPass() {
  VoraPassButton->GetObject().SetActive(IsPassOnOffer());
  bool isForNext = _data->tierLevel == 0 && !Season::IsSeasonActive();  // it has opened nothing here, and stays
  VoraPassStateText->Set(!_data->isPremiumChallengesUnlocked ? "SEASON OVER" : isForNext ? "NEXT SEASON" : "ACTIVE");
}

void MissionsRoyalePopup::OpenVoraPassPopup() {
  if (!IsPassOnOffer()) return;
  PopupManager::showChildPopup(
      Popup::New()->WithName("MISSIONS_ROYALE_VORA_PASS_POPUP")->WithPrefab(VoraPassPurchasePopup_PREFAB));
}

void MissionsRoyalePopup::OpenSwapTokensPurchasePopup(const Ref<MissionsRoyaleMission>& row) {
  auto token = GameManager::iAPManager ? GameManager::iAPManager->GetSwapToken() : nullptr;
  // The token is tested first: if the flag were raised without a token, no pop-up would open and
  // nothing would lower it again.
  if (!token || std::exchange(_isSwapTokensPurchasePopupOpen, true)) return;
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("MISSIONS_ROYALE_SWAP_TOKENS_PURCHASE_POPUP")
                                   ->WithPrefab(SwapTokensPurchasePopup_PREFAB)
                                   ->WithData(MissionsRoyaleSwapTokensPurchasePopup::Data{token, row})
                                   ->WithPopupDestroyed({this, [this] { _isSwapTokensPurchasePopupOpen = false; }}));
}

void MissionsRoyalePopup::CheckRenewButton() {
  bool isAvailable = Get<MissionRoyale_RenewPassController>()->RenewAvailable();
  renewPassButtonParent->SetActive(isAvailable);
  if (isAvailable && IsMissionsRoyalePopupOpen) HandleRenewLogic();
}

void MissionsRoyalePopup::HandleRenewLogic() {
  // Both the button and an arriving state can ask for the renewal, so the second request is
  // dropped while one is open.
  if (std::exchange(_isRenewPopupOpen, true)) return;
  auto answer = [this](bool renews) {
    if (renews)
      Get<MissionRoyale_RenewPassController>()->RenewVoraPass({this, &MissionsRoyalePopup::ReinitializePopup});
  };
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("MISION_ROYALE_RENEW_PASS")
                                   ->WithPrefab(renewPassPopup_Prefab)
                                   ->WithNotification(PopupShowNotification::All)
                                   ->WithDialogResponse({this, answer})
                                   ->WithPopupDestroyed({this, [this] { _isRenewPopupOpen = false; }}));
}

void MissionsRoyalePopup::ReinitializePopup(const SeasonState& state) {
  // A section that isn't built yet needs no restart; its first visit builds it from _data.
  if (_isRewardSectionInit) RewardSection->RestartRewardSection(state);
  VoraPassButton->SetInteractable(true);
  setLevelAndProgress(state, 1);
  // Raises the event instead of calling the handler, so this pop-up stores the state through its
  // own subscription and other listeners receive it too.
  OnUpdatedTiersData(state);
}

// ---- The tutorial: the player claims the first reward, and opens the other two tabs

void MissionsRoyalePopup::SetTutorial() {
  _tabIndex = Rewards;
  // The first step lifts a pick-up from this section, so the section is built before its tab
  // opens.
  InitRewardsSection();
  auto firstTier = RewardSection->GetFirstTierObject();
  auto firstReward = firstTier ? firstTier->GetFreePickUpObject() : nullptr;
  // Leaving here keeps the tutorial object empty, so the tabs stay usable as without a tutorial.
  if (!firstReward)
    return log::Error("MissionsRoyalePopup - the object freePickUpObject is null, probably configuration issue.");

  SetButtonsInteractable(TabButtons, false);
  _missionsRoyaleTutorialObject =
      Object::Copy(Tutorial_PREFAB, PopupManager::GetCanvas(PopupType::PopupCanvas))->Get<MissionsRoyaleTutorial>();
  _missionsRoyaleTutorialObject->AddTutorialGameObject(firstReward->GetObject(), 1);
  MissionsRoyaleTierPickUpBase::OnRewardClaimClickedEvent.Add(this, &MissionsRoyalePopup::DoTutorialNextStep);
  // The reward takes step 1 and the tabs take steps 3 and 5; the steps between have nothing
  // registered here.
  LeadTutorialThrough(Missions, 3);
  LeadTutorialThrough(Leaderboard, 5);
  // Enables the buttons directly, because toggleButtonsInteraction does nothing while the tutorial
  // object is set.
  _missionsRoyaleTutorialObject->OnTutorialEnded = {this, [this] { SetButtonsInteractable(TabButtons, true); }};
}

// When the step opens, the tab's button stays locked for a wait of 2, then accepts one press. That
// press also runs the handler from SetButtons, so the tab really opens while the tour moves on.
void MissionsRoyalePopup::LeadTutorialThrough(Tab tab, int step) {
  auto tour = _missionsRoyaleTutorialObject;
  auto button = TabButtons.at(tab);
  auto letPress = [=, this] {
    button->SetInteractable(true);
    button->OnPress.Add(tour.Get(), [=, this] {
      button->SetInteractable(false);
      DoTutorialNextStep(0, {});
    });
  };
  tour->AddTutorialGameObject(button->GetObject(), step, [=] { After(2, tour, letPress); });
}

// Stops listening for claims on its first call, so later claims don't push the tour further.
// Reward 1 is followed by a wait of 3; another id, such as the 0 passed for a tab press, gives
// 1.5.
void MissionsRoyalePopup::DoTutorialNextStep(int rewardId, const Ref<Object>&) {
  MissionsRoyaleTierPickUpBase::OnRewardClaimClickedEvent.Remove(this, &MissionsRoyalePopup::DoTutorialNextStep);
  if (auto tour = _missionsRoyaleTutorialObject)
    After(rewardId == 1 ? 3 : 1.5, tour, [tour] { tour->DoNextTutorialStep(); });
}
