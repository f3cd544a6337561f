#include "records/sales/PopupObject.h"

namespace objectLogic {

REGISTER_RECORD(PopupObject);

}  // namespace objectLogic
