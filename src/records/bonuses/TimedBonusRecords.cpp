/*
 * Registers the timed bonus records and tells the money code what an hourly bonus brings: the new
 * total and the amount won, or nothing unless it succeeded.
 */
#include "records/bonuses/TimedBonusRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(BonusRequest);
REGISTER_RECORD(HourlyBonusResponse);

static Money CoinsOf(const HourlyBonusResponse& bonus) {
  if (!bonus.isSucceeded) return {};  // it tells only when there is one
  return {.total = Balance::Of(bonus.totalVoraCoins, bonus.voraCoinsStr), .won = {bonus.bonusAmount}};
}
REGISTER_MONEY(HourlyBonusResponse, CoinsOf(it));
REGISTER_RECORD(HourlyBonus);

}  // namespace objectLogic
