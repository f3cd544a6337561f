// What can be bought for money: the products of the platform's store, and the items that the server is asked about.
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct ActiveStoreCoupon;
struct ActiveStoreVoucher;
struct AvailablePrizesData;
struct EnvelopePackage;
struct PiggyBank;
struct StoreCoupon;
struct Voucher;

// The kinds of items. Their names travel.
BOOST_DEFINE_ENUM_CLASS(StoreType, buyCoins, popup, buyPiggy, buyScratchCard, scratchCardCrossSale, buyMegaWheel,
                        voraPass, swapChallenges, buyStorePrize, buyEnvelopes, None, endlessSale, scratchCardRedesign)

// A product. The platform's prices are written into the very record that the screens hold.
struct IAP {
  std::string ProductID;
  std::string IAPProductID;  // as the offers of features name it
  std::string appleID, androidID;
  std::string localizedPriceString;  // as the platform writes it
  Decimal priceAtCurrency;
  Decimal price, priceUSD;  // as the server sends them
  std::string currency;
  int id = 0;
  bool Available = false;  // the platform has confirmed it
  BOOST_DESCRIBE_CLASS(IAP, (),
                       (ProductID, IAPProductID, appleID, androidID, localizedPriceString, priceAtCurrency, price,
                        priceUSD, currency, id, Available),
                       (), ())
};

// The section of the design document: what is registered with the platform.
struct ManagerIAP {
  bool googleAPIenable = false, skipValidation = false;
  std::vector<Shared<IAP>> IAPlist;
  BOOST_DESCRIBE_CLASS(ManagerIAP, (), (googleAPIenable, skipValidation, IAPlist), (), ())
};

// What a purchase names to the server before anything is paid.
struct GeneralItem : convertableObjects {
  explicit GeneralItem(StoreType kind = StoreType::None);
  void TakePriceOf(const ::objectLogic::IAP& product);

  std::string type;  // the name of a StoreType
  Decimal priceAtCurrency;
  std::string currency;
  int id = 0;
  Shared<::objectLogic::IAP> IAP;
  std::string uniqID;
  BOOST_DESCRIBE_CLASS(GeneralItem, (convertableObjects), (type, priceAtCurrency, currency, id, IAP, uniqID), (), ())
};

// An item that tells the server where it was bought.
struct ItemOfMachines : GeneralItem {
  using GeneralItem::GeneralItem;
  std::optional<int> slotsID;  // none: in the lobby
  BOOST_DESCRIBE_CLASS(ItemOfMachines, (GeneralItem), (slotsID), (), ())
};

struct CoinsPackage : ItemOfMachines {
  explicit CoinsPackage(StoreType kind = StoreType::buyCoins) : ItemOfMachines(kind) {}

  bool skipvalidation = true;
  std::string localizedPriceString;
  int index = 0;
  Decimal VIPpoints;
  std::string voraCoinsStr;     // what is shown
  std::string voraCoinsWasStr;  // before the present offer
  std::int64_t voraCoins = 0, voraCoinsTotalCalculated = 0;
  std::string displayCurrency, currencySymbol;
  std::optional<bool> scratchCardPackage;
  Shared<StoreCoupon> storeCoupon;
  Shared<ActiveStoreCoupon> activeStoreCoupon;
  Shared<Voucher> vouchers;
  Shared<ActiveStoreVoucher> activeStoreVoucher;
  std::vector<Shared<AvailablePrizesData>> availablePrizesData;  // what comes with the coins
  BOOST_DESCRIBE_CLASS(CoinsPackage, (ItemOfMachines),
                       (skipvalidation, localizedPriceString, index, VIPpoints, voraCoinsStr, voraCoinsWasStr,
                        voraCoins, voraCoinsTotalCalculated, displayCurrency, currencySymbol, scratchCardPackage,
                        storeCoupon, activeStoreCoupon, vouchers, activeStoreVoucher, availablePrizesData),
                       (), ())
};

// Envelopes for sale.
struct EnvelopePriceList : ItemOfMachines {
  explicit EnvelopePriceList(StoreType kind = StoreType::buyEnvelopes) : ItemOfMachines(kind) {}

  int envelopePackgeId = 0;
  std::string img;
  int coinsMultiple = 0;
  std::int64_t voraCoins = 0;
  Shared<EnvelopePackage> envelopePackage;
  BOOST_DESCRIBE_CLASS(EnvelopePriceList, (ItemOfMachines),
                       (envelopePackgeId, img, coinsMultiple, voraCoins, envelopePackage), (), ())
};

struct piggyItem : ItemOfMachines {
  explicit piggyItem(StoreType kind = StoreType::buyPiggy) : ItemOfMachines(kind) {}

  Shared<PiggyBank> store_object;
  float price = 0;
  std::int64_t amount = 0;
  BOOST_DESCRIBE_CLASS(piggyItem, (ItemOfMachines), (store_object, price, amount), (), ())
};

// A wheel that multiplies a big win.
struct WheelOfFortune : ItemOfMachines {
  using ItemOfMachines::ItemOfMachines;
  int WofType = 0;
  std::string name;
  BOOST_DESCRIBE_CLASS(WheelOfFortune, (ItemOfMachines), (WofType, name), (), ())
};

// A mystery box.
struct MystBoxItem : ItemOfMachines {
  using ItemOfMachines::ItemOfMachines;
  bool enabled = false;
  int imgIndex = 0;      // its design, 1 to 3
  int coinsPackage = 0;  // places among the coin packages of the store
  std::optional<int> coinsAndScratchPackage;
  int scratchNum = 0;
  std::vector<int> prizes, winningProbability;
  bool isUnity = false;  // it is handed over ready to open
  std::int64_t winAmount = 0;
  bool isReadyToUse = false;  // it opens without a purchase
  BOOST_DESCRIBE_CLASS(MystBoxItem, (ItemOfMachines),
                       (enabled, imgIndex, coinsPackage, coinsAndScratchPackage, scratchNum, prizes, winningProbability,
                        isUnity, winAmount, isReadyToUse),
                       (), ())
};

}  // namespace objectLogic

using objectLogic::StoreType;
