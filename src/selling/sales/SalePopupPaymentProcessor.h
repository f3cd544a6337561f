// Turns a tap on a block of a sale into a purchase, and sees to what follows it.
#pragma once

#include "records/store/PurchaseRecords.h"
#include "selling/sales/SaleNames.h"

namespace DynamicPopups::SalePopup::General {

class SalePopupPaymentProcessor {
 public:
  // The end is told exactly once, also when there is no such block.
  static void RequestBuy(int blockIndex, const SaleValidator& validator, const SalePtr& sale,
                         Action<PaymentStatus> onEnd);
  // Makes the row the item of a purchase of this block. False when the block has no product, price or coins.
  static bool PrepareItem(const PriceRow& row, int blockIndex, const SalePtr& sale, Decimal vipFactor);

 private:
  static void OnBought(const SalePtr& sale);
};

}  // namespace DynamicPopups::SalePopup::General
