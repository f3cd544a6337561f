#include "records/pets/PetsRecords.h"

namespace Vora::Pets {

REGISTER_RECORD(UserPetData);
REGISTER_RECORD(TrickAndPerkData);
REGISTER_RECORD(CollectPetDailyRewardResponse);
REGISTER_RECORD(PetsResponse);
REGISTER_RECORD(AllPetsResponse);
REGISTER_RECORD(SelectPetResponse);
REGISTER_RECORD(UsePetDailyRewardResponse);
REGISTER_RECORD(SelectPetRequest);
REGISTER_RECORD(UseCookieRequest);
REGISTER_RECORD(UseJuiceRequest);
REGISTER_RECORD(PetCollectResponse);
REGISTER_RECORD(PetRewardsNotification);

}  // namespace Vora::Pets
