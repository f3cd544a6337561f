#include "records/slots/FortuneWheelRecords.h"

namespace objectLogic {

REGISTER_RECORD(WOF);
REGISTER_RECORD(WOFResponse);

}  // namespace objectLogic
