/*
 * Makes the records of both league protocols known to the record system, and tells where the coins
 * of a collected result are.
 */
#include "records/league/LeagueRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(LeagueOfStarsLoginData);
REGISTER_RECORD(LeagueOfStarsTask);
REGISTER_RECORD(LeagueChallengesData);
REGISTER_RECORD(LeagueOfStarsRanking);
REGISTER_RECORD(LeagueOfStarsData);
REGISTER_RECORD(LeagueOfStarsRewardsResponse);
// The response has no amount of its own, so its money is worked out from the messages in rewards.
REGISTER_MONEY(LeagueOfStarsRewardsResponse, MoneyOf(it.rewards));
REGISTER_RECORD(LeagueOfStars);
REGISTER_RECORD(LegueOfStarRequest);
REGISTER_RECORD(LeaguePlayer);
REGISTER_RECORD(LeaguePrize);
REGISTER_RECORD(LeaguePointsChart);
REGISTER_RECORD(LeagueInfo);
REGISTER_RECORD(LeagueDesign);
REGISTER_RECORD(LeagueOfStarResponse);
REGISTER_RECORD(LeaguePointResponse);

}  // namespace objectLogic
