/*
 * Registers the display settings and the spin speeds they hold.
 */
#include "records/slots/ClientData.h"

namespace objectLogic {

REGISTER_RECORD(SlotSpinSpeedSettings);
REGISTER_RECORD(ClientData);

}  // namespace objectLogic
