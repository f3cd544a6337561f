/*
 * Registers a message and its prize under their types at program start.
 */
#include "records/Message.h"

namespace objectLogic {

REGISTER_RECORD(MessagePrize);
REGISTER_RECORD(Message);

}  // namespace objectLogic
