// The kinds of prizes. The server sends the number. What the game knows of each stands in player/prizes/PrizeKinds.cpp.
// A new feature declares its own: PrizeKind::New in PrizeKinds.h.
#pragma once

#include "engine/records/NumberedEnum.h"
#include "records/prizes/PrizeTypes.h"

namespace objectLogic {

NUMBERED_ENUM(AvailablePrizes, (NONE, 0), (COINS, 1), (VOUCHER, 3), (FREESPINS, 4), (MULTIXP, 5), (ENVELOPE, 6),
              (PIGGY, 7), (COINSMULTI, 8), (ENVELOPE_PACKAGE, 9), (SCRATCHCARD, 10), (CLUBSUBSCRIBE, 11),
              (COLLECTABLE, 12), (CANNON_BALLS, 13), (MINI_GAMES_KEY, 14), (NEW_SCRATCH_CARD, 15), (SWAP_TOKEN, 16),
              (GENIE_STAMP, 17), (SECONDARY_BAR, 18), (MAIN_BAR, 19), (LUCKY_CLAW, 20), (JUICE, 21), (COOKIE, 22),
              (QUEST_POINTS, 23), (WHEEL, 24), (TEAMS_TICKET_UPGRADE, 25), (TEAMS_PREMIUM_PASS, 26),
              (STORE_VOUCHER, 30), (POPUP_VOUCHER, 31), (MINI_GAME_BOOSTER, 33), (ALBUM_BOOSTER, 34),
              (WANTED_STAMPS, 9999), (MESSAGE_HAS_BEEN_READ_ON_SERVER, -1))

}  // namespace objectLogic
