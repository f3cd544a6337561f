/*
 * Registers the outgoing batch of game events and the incoming attribution events, nested types
 * included.
 */
#include "records/analytics/AnalyticsRecords.h"

REGISTER_RECORD(GameEvent);

namespace objectLogic {

REGISTER_RECORD(EventData);
REGISTER_RECORD(Events);
REGISTER_RECORD(AttributionDynamicEvent::Revenue);
REGISTER_RECORD(AttributionDynamicEvent);
REGISTER_RECORD(IncomingAttributionEvents);

}  // namespace objectLogic
