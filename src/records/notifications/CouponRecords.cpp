/*
 * Registers the collect request, the coupon verdict and the answer that carries it.
 */
#include "records/notifications/CouponRecords.h"

namespace objectLogic {

REGISTER_RECORD(NotificationCollectRequest);
REGISTER_RECORD(CouponRes);
REGISTER_RECORD(NotificationCollectResponse);

}  // namespace objectLogic
