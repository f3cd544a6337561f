#include "records/pets/PetsMissionRecords.h"

namespace Vora::Pets {

REGISTER_RECORD(PetsFTUeUserLoginData);
REGISTER_RECORD(PetsFTUeMissionTask);
REGISTER_RECORD(PetsFTUeMissionsData);
REGISTER_RECORD(PetsFTUeCompletedMissionData);
REGISTER_RECORD(CompleteMissionRequestExtraData);
REGISTER_RECORD(PetsFTUeMissionsDesign);
REGISTER_RECORD(PetsFTUeTutorialDesign);

}  // namespace Vora::Pets
