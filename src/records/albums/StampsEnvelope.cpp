/*
 * Registers the stamp envelope, the one record its header defines.
 */
#include "records/albums/StampsEnvelope.h"

namespace objectLogic {

REGISTER_RECORD(StampsEnvelope);

}  // namespace objectLogic
