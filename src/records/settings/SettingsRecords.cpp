/*
 * Registers the records declared in the header, one line per type.
 */
#include "records/settings/SettingsRecords.h"

namespace objectLogic {

REGISTER_RECORD(DeleteAccountResponse);
REGISTER_RECORD(UserRatingData);

}  // namespace objectLogic
