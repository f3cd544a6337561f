// The ranks of the VIP programme.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

// The player's own rank. Comes with the login and is pushed when it changes.
struct VipStatus : convertableObjects {
  int id = 0;
  std::string name;
  Decimal multiplier;  // of coins; 0 counts as 1
  std::string currency, CurrencySymbol;
  Decimal vipFactor;
  double nextMultiplier = 0;
  std::string nextName, userPaymentsAmountForNextVIPlevel;
  int oneTimeCurrencyPackageReward = 0;
  BOOST_DESCRIBE_CLASS(VipStatus, (convertableObjects),
                       (id, name, multiplier, currency, CurrencySymbol, vipFactor, nextMultiplier, nextName,
                        userPaymentsAmountForNextVIPlevel, oneTimeCurrencyPackageReward),
                       (), ())
};

// The rank on a profile card.
struct VIPinfo {
  int id = 0;
  std::string name;
  std::int64_t fromVipPoints = 0, toVipPoints = 0;
  bool isVisiable = false;
  std::int64_t vipPoints = 0;
  BOOST_DESCRIBE_CLASS(VIPinfo, (), (id, name, fromVipPoints, toVipPoints, isVisiable, vipPoints), (), ())
};

struct CurrentVipRank {
  int id = 0;  // 7 is the highest
  std::string name;
  std::int64_t fromVipPoints = 0, toVipPoints = 0;
  bool isVisiable = false;
  BOOST_DESCRIBE_CLASS(CurrentVipRank, (), (id, name, fromVipPoints, toVipPoints, isVisiable), (), ())
};

// The answer to "get_vip_ranks". Its id and slot take the place of the base's.
struct VipRoot : convertableObjects {
  Shared<CurrentVipRank> currentVipRank;
  std::int64_t vipPoints = 0;
  std::string RequestID;
  int socketDelegateEnum = 0;
  BOOST_DESCRIBE_CLASS(VipRoot, (convertableObjects), (currentVipRank, vipPoints, RequestID, socketDelegateEnum), (),
                       ())
};

}  // namespace objectLogic
