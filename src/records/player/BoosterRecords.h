// Boosters and small promotions that the server switches on for a player.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

struct CollectCoinsPopup;
struct MystBox;

// The power booster.
struct VoraPower {
  int hoursGap = 0;
  int duration = 0;  // in hours
  bool enabled = false;
  DateTime expirationDate;
  BOOST_DESCRIBE_CLASS(VoraPower, (), (hoursGap, duration, enabled, expirationDate), (), ())
};

// A bonus for playing at the highest bet.
struct MaxBetRush {
  double multiplier = 0;
  int fromLevel = 0;
  bool enabled = false;
  BOOST_DESCRIBE_CLASS(MaxBetRush, (), (multiplier, fromLevel, enabled), (), ())
};

struct Wof {
  int counter = 0, counterUnity = 0;
  bool enabled = false;
  BOOST_DESCRIBE_CLASS(Wof, (), (counter, counterUnity, enabled), (), ())
};

struct ManagerBooster {
  Shared<VoraPower> voraPower;
  Shared<MaxBetRush> maxBetRush;
  Shared<MystBox> mystBox;
  Shared<Wof> wof;
  BOOST_DESCRIBE_CLASS(ManagerBooster, (), (voraPower, maxBetRush, mystBox, wof), (), ())
};

struct ManagerCollectCoins {
  std::vector<Shared<CollectCoinsPopup>> popups;
  BOOST_DESCRIBE_CLASS(ManagerCollectCoins, (), (popups), (), ())
};

// What mystery boxes hold.
struct Names {
  int wheelOfFortune = 0, coins = 0, coinsAndWheelOfFortune = 0;
  BOOST_DESCRIBE_CLASS(Names, (), (wheelOfFortune, coins, coinsAndWheelOfFortune), (), ())
};

}  // namespace objectLogic
