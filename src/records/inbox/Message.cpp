#include "records/inbox/Message.h"

namespace objectLogic {

REGISTER_RECORD(MessagePrize);
REGISTER_RECORD(Message);

}  // namespace objectLogic
