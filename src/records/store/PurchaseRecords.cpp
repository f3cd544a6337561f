/*
 * Registers the records of a purchase, and derives from the answer to a receipt the money that the
 * player has afterwards.
 */
#include "records/store/PurchaseRecords.h"

#include "records/Money.h"

namespace objectLogic {

REGISTER_RECORD(StoreObjectData);
REGISTER_RECORD(UserFailedPurchase);
REGISTER_RECORD(PaymentResponds);
REGISTER_RECORD(PaymentCloseReceipt);
REGISTER_RECORD(AppleRes);
REGISTER_RECORD(BuyIAPCompleteResponse);

static Money CoinsOf(const BuyIAPCompleteResponse& bought) {
  // The text goes along with the number because a balance can outgrow 64 bits.
  Money money{.total = Balance::Of(bought.voracoins, bought.voraCoinsStr)};
  // A total of 0 adds no entry, so an answer without VIP points doesn't report them as 0.
  if (bought.totalVIPPoints > 0) money.stocks = {{Stock::VipPoints, bought.totalVIPPoints, bought.deltaVIPPoints}};
  return money;
}
REGISTER_MONEY(BuyIAPCompleteResponse, CoinsOf(it));
REGISTER_RECORD(LuckyClawPrizes);
REGISTER_RECORD(PromoPopupRequest);
REGISTER_RECORD(IAPRecipt);

// Only this constructor asks for the real device type; the one that takes just a receipt leaves it
// at IOS.
PaymentCloseReceipt::PaymentCloseReceipt(std::string uniqID, std::string receipt)
    : uniqID(std::move(uniqID)), receipt(std::move(receipt)), deviceType(Utils::GetDeviceType()) {}

}  // namespace objectLogic
