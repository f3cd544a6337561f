// All VIP ranks and what they bring: the answer of "player/get_vip_ranks".
#pragma once

#include "records/prizes/PrizeRecords.h"

namespace Features::VIP {

struct VipPointRewards {
  double friendAccept = 0;
  int facebookLogin = 0;
  BOOST_DESCRIBE_CLASS(VipPointRewards, (), (friendAccept, facebookLogin), (), ())
};

// The plain numbers and flags start at 0 or false, so a value that never came looks the same as a
// sent zero. The optionals can show the difference.
struct Benefits {
  // Both start at 0, not 1: multiplying 1000 coins by an unset bonus gives 0.
  double coinPackageBonus = 0, economyRewardBonus = 0;  // multipliers
  int oneTimeCurrencyPackageReward = 0;                 // coins worth so much money
  bool premiumSupport = false, excusiveSneakPeek = false;
  std::vector<Shared<objectLogic::AvailablePrizesData>> weeklyAvailablePrizes;
  // Test each for a value before reading it; empty is not the same as 0.
  std::optional<int> weeklyEnvelopePackage, weeklyScratchCardsAmount, weeklyEnvelopePackageTypeId;
  // A new field has to be added to this list too, or code that walks the described members will
  // not see it.
  BOOST_DESCRIBE_CLASS(Benefits, (),
                       (coinPackageBonus, economyRewardBonus, oneTimeCurrencyPackageReward, premiumSupport,
                        excusiveSneakPeek, weeklyAvailablePrizes, weeklyEnvelopePackage, weeklyScratchCardsAmount,
                        weeklyEnvelopePackageTypeId),
                       (), ())
};

struct Rank {
  int id = 0;
  std::string name;
  std::int64_t fromVipPoints = 0, toVipPoints = 0;
  bool isVisiable = false;
  Shared<VipPointRewards> vipPointRewards;
  Shared<Benefits> benefits;
  BOOST_DESCRIBE_CLASS(Rank, (), (id, name, fromVipPoints, toVipPoints, isVisiable, vipPointRewards, benefits), (), ())
};

struct VipChartsData : convertableObjects {
  std::vector<Rank> ranks;
  // A record of its own beside the list, not an index into ranks.
  Shared<Rank> currentVipRank;
  std::int64_t vipPoints = 0;
  BOOST_DESCRIBE_CLASS(VipChartsData, (convertableObjects), (ranks, currentVipRank, vipPoints), (), ())
};

}  // namespace Features::VIP
