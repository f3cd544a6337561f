/*
 * Registers the pet records and reports cookies and juice to the money bookkeeping. The three
 * answers registered there share TreatsOf, which needs both the answer and the request behind it.
 */
#include "records/pets/PetsRecords.h"

#include "records/Money.h"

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

// The answer gives the new count, the request what was spent. Any other request, or a null one,
// makes both casts null and the changes 0. Using 3 cookies with 7 left gives 7 and -3 for Cookies,
// and a change of 0 for Juice.
static objectLogic::Money TreatsOf(const PetsResponse& answer, const convertableObjects* question) {
  using enum objectLogic::Stock;
  auto eaten = dynamic_cast<const UseCookieRequest*>(question);
  auto drunk = dynamic_cast<const UseJuiceRequest*>(question);
  return {.stocks = {{Cookies, answer.cookies, eaten ? -eaten->cookies : 0},
                     {Juice, answer.juice, drunk ? -drunk->juice : 0}}};
}
REGISTER_MONEY(AllPetsResponse, TreatsOf(it, question));
REGISTER_MONEY(SelectPetResponse, TreatsOf(it, question));
REGISTER_MONEY(UsePetDailyRewardResponse, TreatsOf(it, question));

}  // namespace Vora::Pets
