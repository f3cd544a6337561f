/*
 * Registers the four envelope records, so that the header itself holds only their declarations.
 */
#include "records/prizes/EnvelopeRecords.h"

namespace objectLogic {

REGISTER_RECORD(Envelope);
REGISTER_RECORD(ManagerEnvelopesData);
REGISTER_RECORD(EnvelopeList);
REGISTER_RECORD(EnvelopePackage);

}  // namespace objectLogic
