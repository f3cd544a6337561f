/*
 * Registers the records of the infinite challenges and of their room bonus, and states the money
 * of a collected bonus.
 */
#include "records/infinite/InfiniteChallengesRecords.h"

#include "records/Money.h"

namespace objectLogic {
REGISTER_RECORD(AllChallengesCompleted);
}

namespace Features::InfiniteChallenges {

REGISTER_RECORD(MainBarData);
REGISTER_RECORD(InfiniteChallengeTask);
REGISTER_RECORD(InfiniteChallengesData);
REGISTER_RECORD(InfiChallengesBonusResponse);
REGISTER_RECORD(InfiChallengesCollectBonusResponse);
// userCoins is the balance after collecting, and totalWin is the one amount won.
REGISTER_MONEY(InfiChallengesCollectBonusResponse,
               {.total = Balance::Of(it.userCoins, it.voraCoinsStr), .won = {it.totalWin}});

}  // namespace Features::InfiniteChallenges
