// The coin clubs: tiers of players by their balance.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {
struct CurrentClubSubscription;
}

namespace Vora::Clubs {

enum class ClubType {
  LEFT = -1,
  NONE = 0,
  MILLIONAIRE = 1,
  BILLIONAIRE = 2,
  TRILLIONAIRE = 3,
  QUADRILLIONAIRECLUB = 4,
  PLATINUM = 5
};
BOOST_DESCRIBE_ENUM(ClubType, LEFT, NONE, MILLIONAIRE, BILLIONAIRE, TRILLIONAIRE, QUADRILLIONAIRECLUB, PLATINUM)

// The club that a player belongs to.
struct Club {
  int id = 0;
  Shared<objectLogic::CurrentClubSubscription> currentClubSubscription;
  ClubType clubEnum() const { return static_cast<ClubType>(id); }
  BOOST_DESCRIBE_CLASS(Club, (), (id, currentClubSubscription), (), ())
};

// Tells the player of a new club, and what it pays.
struct ClubInfo {
  int id = 0;
  bool isUserInPlatinumClub = false;
  std::string type;
  std::int64_t totalWinAfterUpgradeClub = 0, voraCoinsAfterUpgradeClub = 0;
  std::string voraCoinsStr, totalWinStr;
  // The place of a club's picture.
  static int GetCurrentIndexByClub(ClubType club) {
    return club >= ClubType::BILLIONAIRE && club <= ClubType::QUADRILLIONAIRECLUB ? static_cast<int>(club) - 1 : 0;
  }
  BOOST_DESCRIBE_CLASS(ClubInfo, (),
                       (id, isUserInPlatinumClub, type, totalWinAfterUpgradeClub, voraCoinsAfterUpgradeClub,
                        voraCoinsStr, totalWinStr),
                       (), ())
};

}  // namespace Vora::Clubs
