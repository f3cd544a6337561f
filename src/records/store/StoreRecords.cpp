#include "records/store/StoreRecords.h"

namespace objectLogic {

REGISTER_RECORD(Voucher);
REGISTER_RECORD(StoreVoucher);
REGISTER_RECORD(SaleVoucher);
REGISTER_RECORD(PunchCardData);
REGISTER_RECORD(ScratchCardCrossSale);
REGISTER_RECORD(StoreBonusResponse);

}  // namespace objectLogic
