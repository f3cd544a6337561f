/*
 * Registers the records of vouchers, the loyalty card and the timed bonus, whose balance is read
 * from both number and text.
 */
#include "records/store/StoreRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(Voucher);
REGISTER_RECORD(StoreVoucher);
REGISTER_RECORD(SaleVoucher);
REGISTER_RECORD(PunchCardData);
REGISTER_RECORD(ScratchCardCrossSale);
REGISTER_RECORD(StoreBonusResponse);
REGISTER_MONEY(StoreBonusResponse, {.total = Balance::Of(it.totalVoraCoins, it.voraCoinsStr)});

}  // namespace objectLogic
