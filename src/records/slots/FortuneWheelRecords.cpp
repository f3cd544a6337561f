/*
 * Registers the wheel records; a WOFResponse reports both the new balance and the prize.
 */
#include "records/slots/FortuneWheelRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(WOF);
REGISTER_RECORD(WOFResponse);
REGISTER_MONEY(WOFResponse, {.total = Balance::Of(it.voraCoins, it.voraCoinsStr), .won = {it.win}});

}  // namespace objectLogic
