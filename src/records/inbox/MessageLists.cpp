/*
 * Registers the pushed message lists; the one with paid prizes also states its money.
 */
#include "records/inbox/MessageLists.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(MultiMessageResponse);
REGISTER_RECORD(ReadMultiMessageResponse);
REGISTER_MONEY(ReadMultiMessageResponse, MoneyOf(it.readMessagesResult));

}  // namespace objectLogic
