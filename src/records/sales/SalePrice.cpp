/*
 * Registers the row of prices that a sale is bought by.
 */
#include "records/sales/SalePrice.h"

namespace objectLogic {

REGISTER_RECORD(coinsMultiplePrice);

}  // namespace objectLogic
