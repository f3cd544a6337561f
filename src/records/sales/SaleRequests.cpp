/*
 * Registers the requests and answers that concern sales, promotions and their coin minimum.
 */
#include "records/sales/SaleRequests.h"

namespace objectLogic {

REGISTER_RECORD(GetMultiPopupRequest);
REGISTER_RECORD(MultiPopupResponse);
REGISTER_RECORD(promoID);
REGISTER_RECORD(promoRes);
REGISTER_RECORD(coinsMultipleMinVoraCoinsReqAndRes);

}  // namespace objectLogic
