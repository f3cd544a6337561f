// What a purchase has brought, in the order in which its summary lists it.
#pragma once

#include "engine/basics/OrderedMap.h"
#include "records/prizes/PrizeTypes.h"
#include "records/store/PurchaseRecords.h"

// Coins, cards and boosters: the amount. VIP points: the amount, and the total with it when the server tells that.
// Single envelopes: the type of each. An envelope package: its best stamp, the least stamps, the least of the best.
// Prizes: pairs of a wheel's id and an amount.
using RewardSummary = OrderedMap<Rewards, std::vector<std::int64_t>>;

// Also gives the player what came beside the goods: scratch cards, a wheel, a booster, a punch.
RewardSummary CreateAvailablePrizesRewardsDictionary(const objectLogic::BuyIAPCompleteResponse& answer);

AvailablePrizes PrizeOf(Rewards reward);  // NONE for those that are no prize
std::int64_t VipPointsOf(const objectLogic::BuyIAPCompleteResponse& answer);
int CentsOf(double dollars);
