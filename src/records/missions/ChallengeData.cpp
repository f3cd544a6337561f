/*
 * Registers the one task record that both Challenges and VoraChaseData list.
 */
#include "records/missions/ChallengeData.h"

namespace objectLogic {

REGISTER_RECORD(ChallengeData);

}  // namespace objectLogic
