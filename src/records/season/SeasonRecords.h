// The season pass: missions earn crowns, crowns climb a ladder of tiers, and the season ends with a ranking.
#pragma once

#include "engine/records/Json.h"
#include "records/convertableObjects.h"

namespace objectLogic {

// Declared only, since the records below hold these types through Shared pointers. Code that
// follows such a pointer has to include the definition.
struct AvailablePrizesData;
struct ClientData;
struct Message;
struct PlayerRankingData;

// ---- With the login ----

namespace MissionsRoyale {

// Not to be confused with objectLogic::SeasonChallenges further down, which is a category of
// missions. Inside this namespace the bare name means this one, so qualify it when working
// outside.
struct SeasonChallenges : convertableObjects {
  // The two flags are independent: a season can be running while this player is not part of it, so
  // both have to be true before the season is offered.
  bool isActive = false;   // a season is running
  bool isEnabled = false;  // this player takes part in seasons
  DateTime seasonEndDate;
  std::int64_t seasonEndTime = 0;
  BOOST_DESCRIBE_CLASS(SeasonChallenges, (convertableObjects), (isActive, isEnabled, seasonEndDate, seasonEndTime), (),
                       ())
};
struct SeasonChallengesContainer : convertableObjects {
  // May be null, so test it before reading the flags.
  Shared<SeasonChallenges> seasonChallenges;
  BOOST_DESCRIBE_CLASS(SeasonChallengesContainer, (convertableObjects), (seasonChallenges), (), ())
};

}  // namespace MissionsRoyale

// How a season has ended for the player, who has not collected that yet.
struct SeasonScore {
  int seasonCounter = 0, seasonGroupId = 0, playerRank = 0, pointsReward = 0, multiple = 0;
  std::vector<int> availablePrizeIds;
  // The win is still to be collected and there is no balance beside it; the new balance comes with
  // SeasonScoreResponse.
  std::int64_t totalWin = 0;
  // The prizes are here as records and above as ids. Nothing in this struct keeps the two lists in
  // step, so do not pair them by position.
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  BOOST_DESCRIBE_CLASS(SeasonScore, (),
                       (seasonCounter, seasonGroupId, playerRank, pointsReward, multiple, availablePrizeIds, totalWin,
                        availablePrizesData),
                       (), ())
};

// ---- Missions ----

struct ReplacedTask {
  int id = 0;
  bool enable = false;
  std::string title, text;  // the two halves of what it says
  std::string category;
  int difficulty = 0;  // 1: easy
  int timeOut = 0;
  std::int64_t reward = 0;
  bool showLeft = false;
  // Here the name means what the mission earns. In TierRewardData it is the threshold of a tier,
  // and in MissionsRoyaleData what the player has.
  int pointsReward = 0;  // crowns
  std::vector<int> availablePrizeIds;
  std::string activityLogID;
  std::int64_t numLeft = 0, num = 0;
  bool isComplete = false;
  BOOST_DESCRIBE_CLASS(ReplacedTask, (),
                       (id, enable, title, text, category, difficulty, timeOut, reward, showLeft, pointsReward,
                        availablePrizeIds, activityLogID, numLeft, num, isComplete),
                       (), ())
};

// ReplacedTask is the common core and this adds the slot, the prizes and the locks.
// ReplacedMissionData carries the core alone, so a task that arrives by a swap has none of these
// extra fields.
struct MissionRoyaleTask : ReplacedTask {
  // These come on top of the inherited id, so take care which of the three numbers a lookup
  // compares.
  int uniqueTaskId = 0, slotId = 0;
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  int currentWinStreak = 0, winStreak = 0, multipleTime = 0, unlockByCompleteDifficulty = 0;
  // A mission can be held back for more than one reason. This flag says nothing about the pass or
  // about isComingSoon, so check each of them before treating a mission as open.
  bool disabledByDifficulty = false;  // until easier ones are done
  bool isUnlockWithVoraPass = false;  // locked until the pass is bought
  bool isComingSoon = false, isUnlocked = false;
  bool isPossibleToReplaceTask = false;  // without a purchase
  // Such a task still sits in its list, so a count of the list includes it unless this flag is
  // tested.
  bool isHidden = false;                 // it only holds a place
  bool isPremium = false, isCollectedRewardNow = false;
  BOOST_DESCRIBE_CLASS(MissionRoyaleTask, (ReplacedTask),
                       (uniqueTaskId, slotId, availablePrizesData, currentWinStreak, winStreak, multipleTime,
                        unlockByCompleteDifficulty, disabledByDifficulty, isUnlockWithVoraPass, isComingSoon,
                        isUnlocked, isPossibleToReplaceTask, isHidden, isPremium, isCollectedRewardNow),
                       (), ())
};
using MissionRoyaleTasks = std::vector<Shared<MissionRoyaleTask>>;

// What the three categories share.
struct MissionCategory : convertableObjects {
  // The list holds pointers, and an entry may be null.
  MissionRoyaleTasks tasksList;
  std::string activityLogID;
  DateTime endDate;
  // Relative, unlike endDate: 3600000 is one hour after the record was made. It goes stale as time
  // passes, so turn it into a fixed moment on arrival and do not read it again later.
  std::int64_t endTime = 0;  // milliseconds from now
  BOOST_DESCRIBE_CLASS(MissionCategory, (convertableObjects), (tasksList, activityLogID, endDate, endTime), (), ())
};
// Its inherited tasksList is the one that replacedTaskIndex of ReplacedMissionData refers to.
struct DailyChallenges : MissionCategory {
  bool completedAll = false, isDailyChallenges = false, isPossibleToBuySwapTask = false;
  std::vector<int> replacedEasyTasksIds;
  BOOST_DESCRIBE_CLASS(DailyChallenges, (MissionCategory),
                       (completedAll, isDailyChallenges, isPossibleToBuySwapTask, replacedEasyTasksIds), (), ())
};
struct LiveOpsChallenges : MissionCategory {
  bool isLiveOpsChallenges = false, isCompletedAllTask = false;
  int liveOpsTasksCounter = 0;
  std::string title;
  BOOST_DESCRIBE_CLASS(LiveOpsChallenges, (MissionCategory),
                       (isLiveOpsChallenges, isCompletedAllTask, liveOpsTasksCounter, title), (), ())
};
// The missions of the season by week. The record of the same name in MissionsRoyale, sent with the
// login, tells whether a season runs at all and shares no fields with this one.
struct SeasonChallenges : MissionCategory {
  bool isFreemiumChallenges = false;
  int weekIndex = 0;
  BOOST_DESCRIBE_CLASS(SeasonChallenges, (MissionCategory), (isFreemiumChallenges, weekIndex), (), ())
};

// ---- The ladder ----

struct TierRewardData : convertableObjects {
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;
  int id = 0;
  // A tier with 300 here unlocks once the player's own pointsReward in MissionsRoyaleData reaches
  // 300.
  int pointsReward = 0;  // the crowns at which it unlocks
  // Unlocked and collected are separate steps: a reward that is unlocked but not collected is one
  // that still waits for the player.
  bool isFinalReward = false, isCollected = false, isUnlocked = false;
  bool isUnlockedNow = false;  // by buying the pass
  int tierLevel = 0;
  BOOST_DESCRIBE_CLASS(TierRewardData, (convertableObjects),
                       (availablePrizesData, id, pointsReward, isFinalReward, isCollected, isUnlocked, isUnlockedNow,
                        tierLevel),
                       (), ())
};

// The bonus that repeats after the last tier.
struct InfiVoraPassRewards {
  // The percentage is sent as a number of its own, beside the points it belongs to. The maximum
  // starts at 0, so rule that out before dividing by it.
  int pointsInCurrentRepetition = 0, percentInCurrentRepetition = 0, availableRewardsToCollect = 0,
      maxPointsInRepetition = 0;
  BOOST_DESCRIBE_CLASS(InfiVoraPassRewards, (),
                       (pointsInCurrentRepetition, percentInCurrentRepetition, availableRewardsToCollect,
                        maxPointsInRepetition),
                       (), ())
};

// ---- The whole season ----

struct MissionsRoyaleData : convertableObjects {
  // May be null, and its type is only declared in this header.
  Shared<ClientData> clientData;
  // Do not take isPremiumChallengesUnlockedNow for ownership of the pass, which is
  // isPremiumChallengesUnlocked below.
  bool isSeasonChallenges = false, isPremiumChallengesUnlockedNow = false;
  DateTime endDate;
  int pointsReward = 0;  // the player's crowns
  std::string activityLogID;
  int seasonCounter = 0;
  // Optional, so a season without such a date can be recognised. The number
  // endTimeToCollectRewards below starts at 0 and cannot make that difference.
  std::optional<DateTime> endDateCollectRewards;
  int seasonGroupId = 0;  // by which the pass is priced and bought
  int tierMaxPoints = 0, tierCurrentPoints = 0;
  int swapEasyDailyTaskAvailable = 0;  // swap tokens
  int tierLevel = 0, tierLevelPercent = 0;
  bool isPremiumChallengesUnlocked = false;  // the player owns the pass
  // The last two count different things: rewards of the ladder that are unlocked, and missions
  // that are complete. Both leave out what has been collected.
  int playerRank = 0, notCollectedUnlockedRewardsCounter = 0, counterCompletedAndNotCollectedTasks = 0;
  // The three categories are separate pointers and each may be null, so a season can come with
  // some of them missing.
  Shared<DailyChallenges> dailyChallenges;
  Shared<SeasonChallenges> seasonChallenges;
  Shared<LiveOpsChallenges> liveOpsChallenges;
  std::vector<Shared<TierRewardData>> freemiumRewardsByPointsReward;
  // Index 0 is tier 1, so the reward of tier 5 is at index 4. Check the tier against 1 and the
  // size of the list before subtracting.
  std::vector<Shared<TierRewardData>> premiumRewardsByPointsReward;  // one for each tier from 1 on
  Shared<InfiVoraPassRewards> infiVoraPassRewards;
  // Left out is not the same as 0 here: 0 says that none has been collected, a missing value says
  // nothing.
  std::optional<int> collectedRewardsFromInfiVoraPass;
  bool isSeasonResetAvailable = false;
  int pointsRewardAtReset = 0, repetition = 0;
  std::int64_t endTimeToCollectRewards = 0, endTime = 0;
  BOOST_DESCRIBE_CLASS(MissionsRoyaleData, (convertableObjects),
                       (clientData, isSeasonChallenges, isPremiumChallengesUnlockedNow, endDate, pointsReward,
                        activityLogID, seasonCounter, endDateCollectRewards, seasonGroupId, tierMaxPoints,
                        tierCurrentPoints, swapEasyDailyTaskAvailable, tierLevel, tierLevelPercent,
                        isPremiumChallengesUnlocked, playerRank, notCollectedUnlockedRewardsCounter,
                        counterCompletedAndNotCollectedTasks, dailyChallenges, seasonChallenges, liveOpsChallenges,
                        freemiumRewardsByPointsReward, premiumRewardsByPointsReward, infiVoraPassRewards,
                        collectedRewardsFromInfiVoraPass, isSeasonResetAvailable, pointsRewardAtReset, repetition,
                        endTimeToCollectRewards, endTime),
                       (), ())
};

// ---- Requests, answers and pushes ----

struct SeasonRankingData : convertableObjects {
  DateTime updateDate;
  // The entries are pointers to a type that is only declared here.
  std::vector<Shared<PlayerRankingData>> seasonRanking;
  BOOST_DESCRIBE_CLASS(SeasonRankingData, (convertableObjects), (updateDate, seasonRanking), (), ())
};

struct CollectedMissionData : convertableObjects {
  // Both numbers and voraCoinsStr feed the money that the source file registers for this record,
  // so a rename has to be carried over there. voraCoins is the whole balance and totalWin the win,
  // so the one must not be added to the other.
  std::int64_t totalWin = 0, voraCoins = 0;
  std::string voraCoinsStr, totalWinStr;
  // Raw JSON, so the shape of each reward has to be checked where it is read.
  std::vector<engine::Json> completeTaskRewards;
  int completedTaskIndex = 0;
  std::string seasonChallengeName, activityLogID;
  // The whole season comes along, as it does in ReplacedMissionData, RewardClaimedData and
  // MissionsRoyaleBonusTierData. It may be null, so test it before it takes the place of the
  // season at hand.
  Shared<MissionsRoyaleData> season;
  BOOST_DESCRIBE_CLASS(CollectedMissionData, (convertableObjects),
                       (totalWin, voraCoins, voraCoinsStr, totalWinStr, completeTaskRewards, completedTaskIndex,
                        seasonChallengeName, season, activityLogID),
                       (), ())
};

struct ReplacedMissionData : convertableObjects {
  Shared<ReplacedTask> replacedTask;
  // The number comes with the answer, so check it against the size of the daily list before using
  // it.
  int replacedTaskIndex = 0;  // where the daily list has the new one
  Shared<MissionsRoyaleData> season;
  BOOST_DESCRIBE_CLASS(ReplacedMissionData, (convertableObjects), (replacedTask, replacedTaskIndex, season), (), ())
};

struct CollectRewardRequest : convertableObjects {
  int rewardId = 0;
  // The default argument lets the record be made without an id, and explicit keeps a plain int
  // from turning into a request. In the initialiser the outer name is the member and the inner one
  // the parameter.
  explicit CollectRewardRequest(int rewardId = 0) : rewardId(rewardId) {}
  BOOST_DESCRIBE_CLASS(CollectRewardRequest, (convertableObjects), (rewardId), (), ())
};
struct RewardClaimedData : convertableObjects {
  // Adding their worth to the balance from here would count the same reward twice.
  std::vector<Shared<Message>> readMessagesResult;  // they are paid when they come again, by a push
  int id = 0, pointsReward = 0;
  bool isUnlocked = false, isCollected = false, isFreemiumReward = false, isPremiumReward = false;
  int rewardsByPointsRewardIndex = 0;
  Shared<MissionsRoyaleData> season;
  // Starts false, so an answer that says nothing about it does not call for the offer.
  bool showSale = false;  // the pass is to be offered
  BOOST_DESCRIBE_CLASS(RewardClaimedData, (convertableObjects),
                       (readMessagesResult, id, pointsReward, isUnlocked, isCollected, isFreemiumReward,
                        isPremiumReward, rewardsByPointsRewardIndex, season, showSale),
                       (), ())
};

struct MissionsRoyaleBonusTierData : convertableObjects {
  std::vector<Shared<Message>> rewardMessages;
  // May be null, independently of whether there are any messages.
  Shared<MissionsRoyaleData> season;
  BOOST_DESCRIBE_CLASS(MissionsRoyaleBonusTierData, (convertableObjects), (rewardMessages, season), (), ())
};

struct SeasonScoreRequest : convertableObjects {
  // SeasonScore carries the same pair, so a request for an ended season can be filled from it.
  // Both start at 0 and have to be set, as there is no constructor that takes them.
  int seasonCounter = 0, seasonGroupId = 0;
  BOOST_DESCRIBE_CLASS(SeasonScoreRequest, (convertableObjects), (seasonCounter, seasonGroupId), (), ())
};
struct SeasonScoreResponse : convertableObjects {
  int seasonCounter = 0, seasonGroupId = 0, playerRank = 0, pointsReward = 0, multiple = 0;
  std::string uniqID;
  // These two and voraCoinsStr are what the source file registers as the money of this answer: the
  // balance as the total, totalWin as the win.
  std::int64_t totalWin = 0, voraCoins = 0;
  std::string voraCoinsStr, totalWinStr;
  std::vector<int> availablePrizeIds;
  std::vector<Shared<Message>> messageResult;
  // The order differs from that of the declarations above, and reflection walks the members in the
  // order given here.
  BOOST_DESCRIBE_CLASS(SeasonScoreResponse, (convertableObjects),
                       (seasonCounter, seasonGroupId, playerRank, pointsReward, uniqID, totalWin, voraCoinsStr,
                        totalWinStr, multiple, availablePrizeIds, voraCoins, messageResult),
                       (), ())
};

struct UpdatedMissions {
  int playerRank = 0;
  // Tasks that are complete and tasks still under way come in separate lists, both with the full
  // task type that the categories use.
  MissionRoyaleTasks completedTaskList, inProgressTaskList;
  BOOST_DESCRIBE_CLASS(UpdatedMissions, (), (playerRank, completedTaskList, inProgressTaskList), (), ())
};
struct UpdatedMissionsData : convertableObjects {
  // One update for each of the three categories. Each pointer may be null, so a push can be about
  // one category and leave the others alone.
  Shared<UpdatedMissions> dailySeasonChallenges, seasonChallenges, liveSeasonChallenges;
  BOOST_DESCRIBE_CLASS(UpdatedMissionsData, (convertableObjects),
                       (dailySeasonChallenges, seasonChallenges, liveSeasonChallenges), (), ())
};

}  // namespace objectLogic
