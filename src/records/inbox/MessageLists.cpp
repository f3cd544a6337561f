#include "records/inbox/MessageLists.h"

namespace objectLogic {

REGISTER_RECORD(MultiMessageResponse);
REGISTER_RECORD(ReadMultiMessageResponse);

}  // namespace objectLogic
