/*
 * Registers the pets' design records, from the blocks of texts to PetsFeatureDesign, which holds
 * them.
 */
#include "records/pets/PetsFeatureDesign.h"

#include "engine/records/Record.h"

namespace objectLogic {

REGISTER_RECORD(PetAttributesTexts);
REGISTER_RECORD(PetDesign);
REGISTER_RECORD(PetSlotsRoomTexts);
REGISTER_RECORD(PetsStoreDesign);
REGISTER_RECORD(PetsFeatureDesign);

}  // namespace objectLogic
