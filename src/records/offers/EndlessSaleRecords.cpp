/*
 * Registers the records of the endless sale: the player's place from objectLogic, and the pop-up,
 * stages and purchase from Features::EndlessSale.
 */
#include "records/offers/EndlessSaleRecords.h"

namespace objectLogic {
REGISTER_RECORD(EndlessSalePlace);
REGISTER_RECORD(EndlessSale);
}  // namespace objectLogic

namespace Features::EndlessSale {

REGISTER_RECORD(EndlessSalePopupObject);
REGISTER_RECORD(Stages);
REGISTER_RECORD(UserEndlessSaleData);
// objectLogic declares a ClientData too; the full name says which is meant.
REGISTER_RECORD(Features::EndlessSale::ClientData);
REGISTER_RECORD(EndlessSaleRequestObject);
REGISTER_RECORD(EndlessSaleBaseDataObject);
REGISTER_RECORD(EndlessSaleStoreObject);

}  // namespace Features::EndlessSale
