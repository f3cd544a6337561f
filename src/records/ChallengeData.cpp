/*
 * Registers the challenge record under its type when the program starts.
 */
#include "records/ChallengeData.h"

namespace objectLogic {

REGISTER_RECORD(ChallengeData);

}  // namespace objectLogic
