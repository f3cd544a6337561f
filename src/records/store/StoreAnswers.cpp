/*
 * Registers the records of the store's answers. The money of a bonus card answer is taken from the
 * messages inside it.
 */
#include "records/store/StoreAnswers.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(IAPStoreResponseItem);
REGISTER_RECORD(AvailablePrizesDataForUi);
REGISTER_RECORD(NextAvailablePrizeToCollect);
REGISTER_RECORD(StoreScratchCardResponse);
REGISTER_MONEY(StoreScratchCardResponse, MoneyOf(it.readMessagesResult));
REGISTER_RECORD(UseScratchCardBonusObject);
REGISTER_RECORD(ScratchCardSaleObject);

}  // namespace objectLogic
