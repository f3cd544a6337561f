/*
 * Registers StampsEnvelope as a record and holds no other code.
 */
#include "records/StampsEnvelope.h"

namespace objectLogic {

REGISTER_RECORD(StampsEnvelope);

}  // namespace objectLogic
