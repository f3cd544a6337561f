// The piggy bank: coins that spins put aside, until the player buys them.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct IAP;

struct PiggyBank : convertableObjects {
  std::string segment;
  DateTime endDate;                // of a full one's savings; none: they keep
  Shared<::objectLogic::IAP> IAP;  // the product that breaks it
  float price = 0;
  int maxedCoinsMultiple = 0;
  std::int64_t maxOut = 0;  // what it can hold
  int clubId = 0;
  std::int64_t amount = 0;
  int clubFactor = 0;
  bool isMaxOut = false;
  BOOST_DESCRIBE_CLASS(PiggyBank, (convertableObjects),
                       (segment, endDate, IAP, price, maxedCoinsMultiple, maxOut, clubId, amount, clubFactor, isMaxOut),
                       (), ())
};

}  // namespace objectLogic
