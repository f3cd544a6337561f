/*
 * Registers the reminder's texts as a record, so that generic record code can handle them.
 */
#include "records/pets/PetsNotificationsDesign.h"

#include "engine/records/Record.h"

REGISTER_RECORD(objectLogic::PetsNotificationsDesign);
