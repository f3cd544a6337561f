// A row of prices of a sale, of which one is chosen for the player. It is also the item of the purchase.
#pragma once

#include "records/store/Products.h"

namespace objectLogic {

struct coinsMultiplePriceItem;

struct coinsMultiplePrice : ItemOfMachines {
  explicit coinsMultiplePrice(StoreType kind = StoreType::popup) : ItemOfMachines(kind) {}

  // One for each block of the sale.
  std::vector<Shared<::objectLogic::IAP>> IAPArray;
  std::vector<std::string> voraCoinsStrArray, voraCoinsStrShortArray;
  std::vector<std::string> voraCoinsStrWasArray, voraCoinsStrWasShortArray;
  std::vector<int> availablePrizeGroupIdAtCurrency, guaranteedStampImageArray;
  std::vector<Shared<coinsMultiplePriceItem>> coinsMultiplePriceItemArray;  // the platform's prices
  Shared<Voucher> activePopupVoucher;

  // Whom it is for.
  std::string userType;
  int daysFromPurchase = 0, daysToPurchase = 0, PPSFrom = 0, PPSTo = 0;
  float TCFrom = 0, TCTo = 0, ENPFrom = 0, ENPTo = 0, DSPCFrom = 0, DSPCTo = 0;
  bool isMaxENPSale = false, isFallbackENPLogic = false, isReducedENPLogic = false, isBENPSale = false;
  std::vector<std::string> isReducedENPLogicForSegmentsOnly;
  bool isDefualtPrice = false;  // for those whom no row fits

  // Set when a block is bought.
  int priceIndex = 0;
  std::string pupupID, voraCoinsStr, voraCoinsStrWas, localizedPriceString, currencySymbol;
  Decimal vipMultiplier = 1;
  Shared<Voucher> vouchers;
  BOOST_DESCRIBE_CLASS(coinsMultiplePrice, (ItemOfMachines),
                       (IAPArray, voraCoinsStrArray, voraCoinsStrShortArray, voraCoinsStrWasArray,
                        voraCoinsStrWasShortArray, availablePrizeGroupIdAtCurrency, guaranteedStampImageArray,
                        coinsMultiplePriceItemArray, activePopupVoucher, userType, daysFromPurchase, daysToPurchase,
                        PPSFrom, PPSTo, TCFrom, TCTo, ENPFrom, ENPTo, DSPCFrom, DSPCTo, isMaxENPSale,
                        isFallbackENPLogic, isReducedENPLogic, isBENPSale, isReducedENPLogicForSegmentsOnly,
                        isDefualtPrice, priceIndex, pupupID, voraCoinsStr, voraCoinsStrWas, localizedPriceString,
                        currencySymbol, vipMultiplier, vouchers),
                       (), ())
};

}  // namespace objectLogic
