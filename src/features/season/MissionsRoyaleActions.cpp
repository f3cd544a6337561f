// What the player does in the season's pop-up, on its way to the server and back.
#include "core/log.h"
#include "engine/widgets/StayPressed.h"
#include "features/season/MissionsRoyaleListener.h"
#include "features/season/MissionsRoyalePopup.h"
#include "features/season/SeasonPrizes.h"
#include "features/season/offers/OpenVoraPassPromoPopupCommand.h"
#include "kit/Collect.h"
#include "network/ConnectionWarnings.h"
#include "network/httpAPICommand.h"
#include "records/inbox/Message.h"
#include "records/missions/TaskRules.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/PurchasePopup.h"
#include "ui/PopupManager.h"

using objectLogic::CollectTaskRequest;

namespace {

// The action's name appears in the refused text alone; a transport failure reads the same for each
// action.
FailureTexts FailuresOf(const std::string& action) {
  return {.transport = "MissionsRoyaleListener: Network Error -> ex: ",
          .refused = "MissionsRoyaleListener: Error in '" + action + "' -> ex: "};
}

// Looks through the daily, live-ops and season missions in that order and returns the first with
// this id, or an empty one. Missing categories and empty entries are skipped.
SeasonMission Find(const std::string& activityLogID, const objectLogic::MissionsRoyaleData& state) {
  auto isIt = [&](auto& mission) { return mission && mission->activityLogID == activityLogID; };
  auto findIn = [&](auto& category) -> SeasonMission {
    if (!category) return {};
    auto found = std::ranges::find_if(category->tasksList, isIt);
    return found == category->tasksList.end() ? SeasonMission() : *found;
  };
  for (auto& mission : {findIn(state.dailyChallenges), findIn(state.liveOpsChallenges), findIn(state.seasonChallenges)})
    if (mission) return mission;
  return {};
}

}  // namespace

// A failed call doesn't show whether the server acted on it, so this fetches the state and lets
// the caller's test decide. If the thing is still on offer, the action didn't take effect and the
// player is told of a refusal; if it is gone, the server did carry it out and the new state speaks
// for itself.
void MissionsRoyaleListener::SeeWhetherRefused(
    std::function<bool(const objectLogic::MissionsRoyaleData&)> isStillOffered) {
  constexpr double LongestAnswer = 5;  // on a slow line; the word that it is lost leads back to the lobby
  // Bounds the wait: without a state within 5 seconds an open pop-up reports a lost connection
  // instead of leaving the player with no word.
  Job noAnswer = After(LongestAnswer, this, [] {
    if (PopupManager::IsPopupDisplaying(POPUP_NAME)) http::TellOfLostConnection();
  });
  // Mutable, because the captured job is a copy that has to be killed from inside.
  RequestUpdatedData({}, [=](SeasonState state) mutable {
    noAnswer.Kill();
    if (PopupManager::IsPopupDisplaying(POPUP_NAME) && isStillOffered(*state)) UIlogic::TellOfRefusal();
  });
}

void MissionsRoyaleListener::OnMissionCollected(const std::string& activityLogID,
                                                Action<std::int64_t, const std::string&> onPaid, Action<> onFailed) {
  Collect<objectLogic::CollectedMissionData>({.endpoint = httpAPICommand::COMPLETE_SEASON_TASK,
                                              .body = std::make_shared<CollectTaskRequest>(activityLogID),
                                              .onCollected = {this,
                                                              [this, onPaid](auto answer) {
                                                                // The state goes first, so that onPaid runs against
                                                                // the updated season.
                                                                UpdateData(answer->season);
                                                                onPaid(answer->totalWin, answer->voraCoinsStr);
                                                              }},
                                              .onFailed = {this,
                                                           [=, this] {
                                                             onFailed();
                                                             SeeWhetherRefused([=](auto& state) {
                                                               auto mission = Find(activityLogID, state);
                                                               // Complete but uncollected means the collection
                                                               // failed; if the server marks it collected, just the
                                                               // answer was lost.
                                                               return mission && mission->isComplete &&
                                                                      !mission->isCollectedRewardNow;
                                                             });
                                                           }},
                                              .failureTexts = FailuresOf("OnMissionCollected")});
}

void MissionsRoyaleListener::OnMissionReplaced(const std::string& activityLogID, const Ref<Object>& row) {
  // Shared, because the wait, the success and the failure handler each hold it after this function
  // has returned.
  auto isAnswered = std::make_shared<bool>(false);
  engine::ShowWaitOn(row, [=] { return *isAnswered; });  // the button that asked has gone
  auto take = [=, this](std::shared_ptr<objectLogic::ReplacedMissionData> answer) {
    *isAnswered = true;
    auto daily = answer->season ? answer->season->dailyChallenges : nullptr;
    // An index out of range skips the row's exchange; turned into size_t, -1 becomes huge and
    // fails the same test. The state is updated either way.
    if (size_t index = answer->replacedTaskIndex; daily && index < daily->tasksList.size())
      MissionsRoyalePopup::OnMissionReplaced(activityLogID, daily->tasksList[index], daily->isPossibleToBuySwapTask);
    UpdateData(answer->season);
  };
  Collect<objectLogic::ReplacedMissionData>(
      {.endpoint = httpAPICommand::REPLACE_SEASON_TASK,
       .body = std::make_shared<CollectTaskRequest>(activityLogID),
       .type = http::requestType::Regular,
       .showsNetworkPopups = false,
       .onCollected = {this, take},
       .onFailed = {this,
                    [=, this] {
                      *isAnswered = true;
                      // A replaced mission is no longer listed under its id, so finding the old
                      // one means that nothing was swapped.
                      SeeWhetherRefused([=](auto& state) { return bool(Find(activityLogID, state)); });
                    }},
       .failureTexts = FailuresOf("OnMissionReplaced")});
}

// ---- The rewards of the ladder

void MissionsRoyaleListener::OnRewardClaimClickedHandler(int rewardId, const Ref<Object>& claimButton) {
  // Kept for Handle, which passes it on with the prizes that arrive later. A newer claim
  // overwrites it, and prizes handled after that go with the newer button.
  _lastRewardClaimTransform = claimButton;
  auto fail = [=, this] {
    // Listeners hear of the failure first and then of the end, which a success announces too.
    _lastRewardClaimTransform = nullptr;
    OnRewardClaimFailedEvent();
    OnServerResponseToRewardClaimedEvent();
    SeeWhetherRefused([rewardId](auto& state) {
      // Still listed and uncollected in either set of rewards means the claim didn't take effect.
      auto isOpen = [rewardId](auto& reward) { return reward && reward->id == rewardId && !reward->isCollected; };
      return std::ranges::any_of(state.freemiumRewardsByPointsReward, isOpen) ||
             std::ranges::any_of(state.premiumRewardsByPointsReward, isOpen);
    });
  };
  Collect<objectLogic::RewardClaimedData>({.endpoint = httpAPICommand::COLLECT_SEASON_INBOX_REWARD,
                                           .body = std::make_shared<objectLogic::CollectRewardRequest>(rewardId),
                                           .type = http::requestType::Regular,
                                           .showsNetworkPopups = false,
                                           .onCollected = {this, &MissionsRoyaleListener::OnRewardClaimed},
                                           // Later, so that all have heard of the claim before they hear of its end.
                                           .onFailed = {this, [this, fail] { After(0.01, this, fail); }},
                                           .failureTexts = FailuresOf("OnRewardClaimClickedHandler")});
}

void MissionsRoyaleListener::OnRewardClaimed(std::shared_ptr<objectLogic::RewardClaimedData> answer) {
  auto& prizes = answer->readMessagesResult;
  if (answer->season) UpdateData(answer->season);
  // With prizes in the answer the promotion waits a second; without them its delay is 0.
  if (answer->showSale) After(prizes.empty() ? 0 : 1, this, [this] { ShowVoraPassPromoPopup(); });
  OnServerResponseToRewardClaimedEvent();
}

// While the pop-up is closed the message is declined, even if it stems from a season reward.
bool MissionsRoyaleListener::CanHandle(const PrizeMessage& message) {
  return message->couponSource == "season_inbox_reward" && PopupManager::IsPopupDisplaying(POPUP_NAME);
}

void MissionsRoyaleListener::Handle(const PrizeMessage& message) {
  SeasonPrizes::HandBack(message, _lastRewardClaimTransform);
}

// ---- The pass, and tokens

// What was bought is the player's at once. What it opens is told by the next state.
void MissionsRoyaleListener::TakePurchase(PURCHASE_STATE kind, const IAPManager::Answer& bought) {
  if (kind == PURCHASE_STATE::VORA_PASS) {
    _boughtPass = bought;
    // Set here so the pass counts as unlocked without waiting for the server; with no state loaded
    // yet there is nothing to set, and the request below asks for it.
    if (missionsRoyaleData) missionsRoyaleData->isPremiumChallengesUnlocked = true;
    OnVoraPassPurchase(PaymentStatus::succeded);
  }
  // Buying swaps makes each daily mission replaceable right away, ahead of the requested state.
  if (kind == PURCHASE_STATE::SWAP_CHALLENGES && State().dailyChallenges)
    for (auto& mission : State().dailyChallenges->tasksList)
      if (mission) mission->isPossibleToReplaceTask = true;
  // Two kinds are handled; for others it ends here, before the fetch and the opening of a tab.
  if (kind != PURCHASE_STATE::VORA_PASS && kind != PURCHASE_STATE::SWAP_CHALLENGES) return;
  RequestUpdatedData();
  if (PopupManager::IsPopupDisplaying(POPUP_NAME)) return;
  PurchasePopup::WhenGone({this, [this, kind] {  // it was paid late: nothing else would tell that it has come
                             kind == PURCHASE_STATE::VORA_PASS ? OpenRewardsTab(Opening::Queued)
                                                               : OpenMissionsTab(Opening::Queued);
                           }});
}

void MissionsRoyaleListener::BuyVoraPass(const Ref<Button>& buyButton) {
  auto fail = [this] {
    log::logMsg(LogLevel::Log, "Payment FAILED!");
    OnVoraPassPurchase(PaymentStatus::failed);
  };
  // The group is read now, when the player buys, and not when the store starts. The success
  // handler merely logs, because TakePurchase raises the success event.
  Buy({.start = [group = GetVoraPassGroupId()](IAPManager& store) { return store.buyVoraPass(group); },
       .buttons = {buyButton},
       .isSoldOnce = true,
       .onBought = {this, [](const auto&) { log::logMsg(LogLevel::Log, "Payment SUCCEEDED!!"); }},
       .onFailed = {this, fail}});
}

void MissionsRoyaleListener::ShowVoraPassPromoPopup(Action<> onClosed) {
  New<OpenVoraPassPromoPopupCommand>()->With(std::move(onClosed)).Execute();
}
