/*
 * Registers the player's club and the news of a new one.
 */
#include "records/clubs/Club.h"

namespace Vora::Clubs {

REGISTER_RECORD(Club);
REGISTER_RECORD(ClubInfo);

}  // namespace Vora::Clubs
