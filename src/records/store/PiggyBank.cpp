/*
 * Registers the piggy bank's record with the record system.
 */
#include "records/store/PiggyBank.h"

namespace objectLogic {

REGISTER_RECORD(PiggyBank);

}  // namespace objectLogic
