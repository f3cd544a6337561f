/*
 * Registers the records of the daily wheel and the spin of fortune, and tells the money system
 * where a daily summary keeps its balance and win.
 */
#include "records/wheels/WheelRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(DailyWheelOfFortune);
REGISTER_RECORD(DailyWheelOfFortuneResponse);
REGISTER_RECORD(DailyFortuneWheelSummaryData);
// Only totalWin is given as won; the VIP and club amounts are not listed as wins of their own.
REGISTER_MONEY(DailyFortuneWheelSummaryData, {.total = Balance::Of(it.currentVoracoins), .won = {it.totalWin}});
REGISTER_RECORD(UserWheelData);
REGISTER_RECORD(WheelOfFortuneData);
REGISTER_RECORD(InternalWheelData);
REGISTER_RECORD(WheelOfFortuneResponse);
REGISTER_RECORD(AllWheelsOfFortuneResponse);
REGISTER_RECORD(WheelRequestExtraData);
REGISTER_RECORD(WheelOfFortunePrice);

}  // namespace objectLogic
