/*
 * Registers the records that carry lists of tasks or lists of prizes.
 */
#include "records/missions/ChallengeRecords.h"

namespace objectLogic {

REGISTER_RECORD(Challenges);
REGISTER_RECORD(VoraChaseData);
REGISTER_RECORD(VoraChaseUltimatePrizes);
REGISTER_RECORD(ClawMachinePrizes);

}  // namespace objectLogic
