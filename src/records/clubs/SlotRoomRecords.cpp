/*
 * Registers the records of a shared machine: its players, their gestures and the announcements of
 * wins.
 */
#include "records/clubs/SlotRoomRecords.h"

namespace objectLogic {

REGISTER_RECORD(socialBubblePlayer);
REGISTER_RECORD(socialBubbleResponse);
REGISTER_RECORD(socialBubbleSendItemReqeustResponse);
REGISTER_RECORD(AnnouncementActions);
REGISTER_RECORD(AnnouncementResponse);

}  // namespace objectLogic
