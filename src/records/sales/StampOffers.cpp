/*
 * Registers the records of the envelopes and stamps that accompany a purchase.
 */
#include "records/sales/StampOffers.h"

namespace objectLogic {

REGISTER_RECORD(albumPaymentSettings);
REGISTER_RECORD(MissingGuaranteedStamps);
REGISTER_RECORD(GuaranteedStampsSales);
REGISTER_RECORD(GuaranteedStampsSalesUpdate);

}  // namespace objectLogic
