// The season pass's service. It holds the season as the server last told it, opens its pop-up, and sends what the
// player does there (MissionsRoyaleActions.cpp). It counts nothing itself.
#pragma once

#include "core/OfLogin.h"
#include "core/VoraMonoton.h"
#include "engine/widgets/Widgets.h"
#include "kit/Latest.h"
#include "kit/PlayerWaits.h"
#include "player/balance/PrizeMessageService.h"
#include "records/season/SeasonRecords.h"

namespace objectLogic {
enum class PaymentStatus;
enum class PURCHASE_STATE;
struct BuyIAPCompleteResponse;
}  // namespace objectLogic

using SeasonState = Shared<objectLogic::MissionsRoyaleData>;
using SeasonMission = Shared<objectLogic::MissionRoyaleTask>;
using TierReward = Shared<objectLogic::TierRewardData>;

class MissionsRoyaleListener : public VoraMonoton<MissionsRoyaleListener>, public IPrizeMessageSubscriber {
 public:
  static constexpr const char* POPUP_NAME = "MISSIONS_ROYALE_POPUP";
  static constexpr const char* SEASON_SCORE_POPUP_NAME = "MISSIONS_ROYALE_SEASON_SCORE_POPUP";

  enum class Opening {
    Queued,  // it waits for the queue's next turn
    Forced,
    Greeting  // of the day's first machine, unless the player is about to leave it
  };

  static inline Event<bool> ToggleMissionsRoyaleGiftNotificationEvent, ToggleRewardsTabNotificationEvent;
  static inline Event<int> ToggleMissionsTabNotificationEvent;  // how many wait to be collected
  static inline Event<> OnMissionsRoyaleActive, OnOpenMissionsRoyalePopupEvent;
  static inline Event<> OnRewardClaimFailedEvent;              // before the next
  static inline Event<> OnServerResponseToRewardClaimedEvent;  // however a claim has ended
  Event<objectLogic::PaymentStatus> OnVoraPassPurchase;

  // ---- As the login says. Durations are milliseconds; -1: there is no such date.
  static Shared<objectLogic::MissionsRoyale::SeasonChallenges> GetSeasonSettings();
  static bool IsMissionsRoyaleEnabled();
  static bool IsMissionsRoyaleActive();
  static DateTime GetSeasonEndDate();
  static std::int64_t GetSeasonDuration();
  static bool IsSeasonActive() { return GetSeasonDuration() > 0; }

  // ---- As the last state says
  std::optional<DateTime> GetEndDateToCollectRewards() const { return State().endDateCollectRewards; }
  std::int64_t GetDurationToCollectRewards() const;
  bool IsTimeToCollectRewards() const { return GetDurationToCollectRewards() > 0; }
  int GetUncollectedMissionsCount() const { return State().counterCompletedAndNotCollectedTasks; }
  bool ShowRewardsTabNotification() const { return State().notCollectedUnlockedRewardsCounter > 0; }
  bool ShowGiftNotification() const { return ShowRewardsTabNotification() || GetUncollectedMissionsCount() > 0; }
  int GetRewardPoints() const { return State().pointsReward; }
  std::vector<TierReward> GetMissionsRoyalePremiumRewardsData() const { return State().premiumRewardsByPointsReward; }
  bool HasVoraPass() const { return State().isPremiumChallengesUnlocked; }
  bool IsVoraPassUnlockedNow() const { return isVoraPassPurchased; }
  int GetVoraPassGroupId() const { return missionsRoyaleData ? missionsRoyaleData->seasonGroupId : -1; }
  std::string GetVoraPassPrice() const;  // "-1" when it is not known
  void ShowVoraPassPrice(const Ref<Text>& label) const;
  bool isRenewAvailable() const { return State().isSeasonResetAvailable; }
  static bool CheckForTutorial();

  // ---- Opening and refreshing
  void OpenRewardsTab(Opening opening);
  void OpenMissionsTab(Opening opening);
  void OpenMissionsTabFromSlot();                   // once, unless the player has seen the pop-up
  void RequestMissionsRoyaleData(Opening opening);  // for the pop-up, which is opened unless it is up
  // Asks until there is an answer.
  void RequestUpdatedData(const SeasonState& known = {}, Action<SeasonState> onState = {});
  void RequestMissionsRoyaleRankingData(Action<std::shared_ptr<objectLogic::SeasonRankingData>> onRanking,
                                        Action<> onFailed);
  void CheckIfSeasonIsActive();
  static void GetMissionGameplayTooltipBackgroundSprite(bool isPremium, Action<SpritePtr> onLoaded);

  // ---- What the player does
  void OnMissionCollected(const std::string& activityLogID, Action<std::int64_t, const std::string&> onPaid,
                          Action<> onFailed);
  void OnMissionReplaced(const std::string& activityLogID, const Ref<Object>& row = {});  // which shows the wait
  void OnRewardClaimClickedHandler(int rewardId, const Ref<Object>& claimButton);
  void BuyVoraPass(const Ref<Button>& buyButton);  // which is free again when that fails
  void ShowVoraPassPromoPopup(Action<> onClosed = {});
  // After a failure only the answer may be lost. What is still to be done was refused, and the player hears of it.
  void SeeWhetherRefused(std::function<bool(const objectLogic::MissionsRoyaleData&)> isStillOffered);

  bool CanHandle(const PrizeMessage& message) override;
  void Handle(const PrizeMessage& message) override;

 protected:
  void OnStart() override;

 private:
  static constexpr const char* MISSIONS_ROYALE_MAIN_POPUP = "MissionsRoyalePopup";
  static constexpr const char* MISSIONS_ROYALE_SEASON_ENDED_POPUP = "MissionsRoyale_SeasonEndedPopup";
  using Record = std::shared_ptr<convertableObjects>;
  using SocketError = std::shared_ptr<objectLogic::SocketAPIerror>;

  const objectLogic::MissionsRoyaleData& State() const;  // an empty one before the first answer
  void Store(const SeasonState& state);
  bool IsOfNextSeason(const objectLogic::MissionsRoyaleData& state) const;
  void UpdateData(const SeasonState& state);  // and tells the pop-up
  void UpdateMissionsRoyaleData(const SeasonState& state);
  void Fetch(Action<SeasonState> onState, Action<> onFailed = {});

  bool CheckForMissionsRoyaleStatus();
  void OnCheckIfSeasonIsActive(const Shared<objectLogic::MissionsRoyale::SeasonChallenges>& settings);
  void CheckForSideButton();
  void OnCreatedFirstFeatureInGrid();

  void OnPopupData(const SeasonState& state, Opening opening, const std::optional<PlayerWaits>& wait = {});
  void AttemptOpenMissionsRoyalePopup(const Ref<Object>& prefab, Opening opening);
  static void OpenSeasonScorePopup();

  void getMissionsRoyaleDataViaSocket(Record push, SocketError error);
  void updateMissionsRoyaleDataViaSocket(Record push, SocketError error);
  void HandleTooltipAndUIUpdate(const SeasonMission& mission, int completedCount);
  void ShowTooltip(const SeasonMission& task);

  void OnRewardClaimed(std::shared_ptr<objectLogic::RewardClaimedData> answer);
  void TakePurchase(objectLogic::PURCHASE_STATE kind, const Shared<objectLogic::BuyIAPCompleteResponse>& bought);

  OfLogin<SeasonState> missionsRoyaleData;
  Latest _latest;
  Job _nextSeason;
  Shared<objectLogic::UpdatedMissionsData> _news;
  Shared<objectLogic::BuyIAPCompleteResponse> _boughtPass;
  OfLogin<bool> isVoraPassPurchased;  // a state with the pass came while the pop-up was up
  bool isOpenedFromSlot = false, _seenPopupInCurrentSession = false;
  bool _opensAfterRefresh = false;
  int tabIndex = -1;
  Ref<Object> _lastRewardClaimTransform;
  std::optional<double> _lastMissionsRoyaleDataRequestTime;

  BOOST_DESCRIBE_CLASS(MissionsRoyaleListener, (Component), (), (), ())
};
