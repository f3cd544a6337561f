// The kinds of prizes. The server sends the number.
#pragma once

#include <boost/describe/enum.hpp>

namespace objectLogic {

enum class AvailablePrizes {
  NONE = 0,
  COINS = 1,
  VOUCHER = 3,
  FREESPINS = 4,
  MULTIXP = 5,
  ENVELOPE = 6,
  PIGGY = 7,
  COINSMULTI = 8,
  ENVELOPE_PACKAGE = 9,
  SCRATCHCARD = 10,
  CLUBSUBSCRIBE = 11,
  COLLECTABLE = 12,
  CANNON_BALLS = 13,
  MINI_GAMES_KEY = 14,
  NEW_SCRATCH_CARD = 15,
  SWAP_TOKEN = 16,
  GENIE_STAMP = 17,
  SECONDARY_BAR = 18,
  MAIN_BAR = 19,
  LUCKY_CLAW = 20,
  JUICE = 21,
  COOKIE = 22,
  QUEST_POINTS = 23,
  WHEEL = 24,
  TEAMS_TICKET_UPGRADE = 25,
  TEAMS_PREMIUM_PASS = 26,
  STORE_VOUCHER = 30,
  POPUP_VOUCHER = 31,
  MINI_GAME_BOOSTER = 33,
  ALBUM_BOOSTER = 34,
  WANTED_STAMPS = 9999,
  MESSAGE_HAS_BEEN_READ_ON_SERVER = -1
};
BOOST_DESCRIBE_ENUM(AvailablePrizes, NONE, COINS, VOUCHER, FREESPINS, MULTIXP, ENVELOPE, PIGGY, COINSMULTI,
                    ENVELOPE_PACKAGE, SCRATCHCARD, CLUBSUBSCRIBE, COLLECTABLE, CANNON_BALLS, MINI_GAMES_KEY,
                    NEW_SCRATCH_CARD, SWAP_TOKEN, GENIE_STAMP, SECONDARY_BAR, MAIN_BAR, LUCKY_CLAW, JUICE, COOKIE,
                    QUEST_POINTS, WHEEL, TEAMS_TICKET_UPGRADE, TEAMS_PREMIUM_PASS, STORE_VOUCHER, POPUP_VOUCHER,
                    MINI_GAME_BOOSTER, ALBUM_BOOSTER, WANTED_STAMPS, MESSAGE_HAS_BEEN_READ_ON_SERVER)

// The genie of a genie stamp.
enum class WildGenieType { None = 0, RegularWildGenie = 1, DiamondWildGenie = 2 };
BOOST_DESCRIBE_ENUM(WildGenieType, None, RegularWildGenie, DiamondWildGenie)

}  // namespace objectLogic

using objectLogic::AvailablePrizes;
using objectLogic::WildGenieType;
