/*
 * Registers the pet mission records with the record system, and has the money of a completed
 * mission worked out from its inbox messages alone.
 */
#include "records/pets/PetsMissionRecords.h"

#include "records/Money.h"

namespace Vora::Pets {

REGISTER_RECORD(PetsFTUeUserLoginData);
REGISTER_RECORD(PetsFTUeMissionTask);
REGISTER_RECORD(PetsFTUeMissionsData);
REGISTER_RECORD(PetsFTUeCompletedMissionData);
REGISTER_MONEY(PetsFTUeCompletedMissionData, MoneyOf(it.readMessagesResult));
REGISTER_RECORD(CompleteMissionRequestExtraData);
REGISTER_RECORD(PetsFTUeMissionsDesign);
REGISTER_RECORD(PetsFTUeTutorialDesign);

}  // namespace Vora::Pets
