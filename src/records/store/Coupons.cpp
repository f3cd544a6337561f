/*
 * Registers the records of coupons and vouchers that boost purchases.
 */
#include "records/store/Coupons.h"

namespace objectLogic {

REGISTER_RECORD(PackageInedxSetting);
REGISTER_RECORD(StoreCoupon);
REGISTER_RECORD(ActiveStoreCoupon);
REGISTER_RECORD(ActiveStoreVoucher);
REGISTER_RECORD(PiggyCoupon);

}  // namespace objectLogic
