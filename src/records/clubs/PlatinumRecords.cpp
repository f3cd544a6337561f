/*
 * Registers the platinum club's records. Progress stays out, since it is computed and not read.
 */
#include "records/clubs/PlatinumRecords.h"

namespace Vora::Clubs {

REGISTER_RECORD(PlatinumClubDailyBonus);
REGISTER_RECORD(PlatinumClubData);
REGISTER_RECORD(UserClubData);
REGISTER_RECORD(ClaimPlatinumRewardResponse);
REGISTER_RECORD(PlatinumClubDesigner);

}  // namespace Vora::Clubs
