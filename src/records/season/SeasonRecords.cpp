/*
 * Registers the records of the season and names the money in the two answers that change the
 * balance, a collected mission and a collected season score. Both give the new total and the win
 * side by side.
 */
#include "records/season/SeasonRecords.h"

#include "records/Money.h"

namespace objectLogic {

namespace MissionsRoyale {
// Registered inside its own namespace, because objectLogic has another SeasonChallenges,
// registered below; out there the bare name would mean that one.
REGISTER_RECORD(SeasonChallenges);
REGISTER_RECORD(SeasonChallengesContainer);
}  // namespace MissionsRoyale

REGISTER_RECORD(SeasonScore);
REGISTER_RECORD(ReplacedTask);
REGISTER_RECORD(MissionRoyaleTask);
REGISTER_RECORD(MissionCategory);
REGISTER_RECORD(DailyChallenges);
REGISTER_RECORD(LiveOpsChallenges);
REGISTER_RECORD(SeasonChallenges);
REGISTER_RECORD(TierRewardData);
REGISTER_RECORD(InfiVoraPassRewards);
REGISTER_RECORD(MissionsRoyaleData);
REGISTER_RECORD(SeasonRankingData);
REGISTER_RECORD(CollectedMissionData);
// The total comes from the number and its text form together; totalWin is passed separately as the
// win.
REGISTER_MONEY(CollectedMissionData, {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.totalWin}});
REGISTER_RECORD(ReplacedMissionData);
REGISTER_RECORD(CollectRewardRequest);
REGISTER_RECORD(RewardClaimedData);
REGISTER_RECORD(MissionsRoyaleBonusTierData);
REGISTER_RECORD(SeasonScoreRequest);
REGISTER_RECORD(SeasonScoreResponse);
REGISTER_MONEY(SeasonScoreResponse, {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.totalWin}});
REGISTER_RECORD(UpdatedMissions);
REGISTER_RECORD(UpdatedMissionsData);

}  // namespace objectLogic
