/*
 * Registers the records of balances, best wins and prizes; of these, only Winnings has a required
 * field.
 */
#include "records/player/BalanceRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(Winnings, Required("voraCoins"));
REGISTER_RECORD(VoraCoinsWin);
// The balance goes in as number and text, since it can outgrow the number. Only voraCoinsAdded
// counts as won, never the total.
REGISTER_MONEY(VoraCoinsWin, {.total = Balance::Of(it.totalVoraCoins, it.voraCoinsStr), .won = {it.voraCoinsAdded}});
REGISTER_RECORD(DailyRecord);
REGISTER_RECORD(DailyWin);
REGISTER_RECORD(Day);
REGISTER_RECORD(BestDayOfTheWeek);
REGISTER_RECORD(Records);
REGISTER_RECORD(WelcomeBackPopup);
REGISTER_RECORD(FreeSpins);
REGISTER_RECORD(AddedBadge);
REGISTER_RECORD(WOP);

}  // namespace objectLogic
