/*
 * Registers the bet range records, inner types before those holding them.
 */
#include "records/slots/BetWeights.h"

namespace objectLogic {

REGISTER_RECORD(RangeFill);
REGISTER_RECORD(BetsByRange);
REGISTER_RECORD(MiniGameBetsByRange);
REGISTER_RECORD(BetWeights);

}  // namespace objectLogic
