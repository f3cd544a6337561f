// A sale: what it sells, to whom, how it looks, and what follows it.
#pragma once

#include "records/sales/PopupMonitor.h"
#include "records/sales/PopupObject.h"
#include "records/sales/SaleDesign.h"
#include "records/sales/SalePrice.h"

namespace engine {
// Declared only, since SetPopupPrice takes a reference to a vector of it; code that builds or
// reads such a vector needs the full type.
struct StoreProduct;
}
namespace Features::RapidSale {
// Named here just as the target of a Shared pointer. Whoever follows that pointer has to include
// the full definition.
struct RapidSalePopupData;
}

namespace objectLogic {

// The platform's price of one block.
struct coinsMultiplePriceItem {
  std::string localizedPriceString, currency;
  Decimal priceAtCurrency;
  // PriceOf fills the other fields from the store's product but leaves currencySymbol empty, so
  // show localizedPriceString where a finished price text is needed.
  std::string currencySymbol, ProductID;
  BOOST_DESCRIBE_CLASS(coinsMultiplePriceItem, (),
                       (localizedPriceString, currency, priceAtCurrency, currencySymbol, ProductID), (), ())
};

struct promo : convertableObjects {
  int type = 0;  // one of PROMO_TYPE
  std::string id, name;
  int totalMissingGuaranteedStamps = 0, totalGuaranteedStamps = 0;
  // With a rate of 3, three purchases earn one gift. The default is 0, so rule that out before
  // dividing by it.
  int giftRate = 0;  // purchases for each gift
  int giftLimit = 0;
  // Optional, so that a list left out can be told from one that is there but empty.
  std::optional<std::vector<std::string>> popupByPromoIndicator;
  BOOST_DESCRIBE_CLASS(promo, (convertableObjects),
                       (type, id, name, totalMissingGuaranteedStamps, totalGuaranteedStamps, giftRate, giftLimit,
                        popupByPromoIndicator),
                       (), ())
};

// Which envelope comes with a purchase, by the player's segment.
struct AlbumSetting {
  std::string segmentValue;
  int envelopeId = 0, envelopeIcon = 0;
  float ENPFrom = 0, ENPTo = 0;
  std::string image;
  int priceIndex = 0, envelopePackgeId = 0;
  BOOST_DESCRIBE_CLASS(AlbumSetting, (),
                       (segmentValue, envelopeId, envelopeIcon, ENPFrom, ENPTo, image, priceIndex, envelopePackgeId),
                       (), ())
};

// ---- The older layout, for sales without a design

struct OldVoucherIndication {
  std::string text;
  bool visible = false;
  float top = 0, left = 0;
  BOOST_DESCRIBE_CLASS(OldVoucherIndication, (), (text, visible, top, left), (), ())
};

struct StoreIndication : OldVoucherIndication {
  // A second flag beside the inherited visible, for the case in which the voucher indication is
  // there too. Its spelling is the name that reflection reports.
  bool visiableWithVoucherIndication = false;
  BOOST_DESCRIBE_CLASS(StoreIndication, (OldVoucherIndication), (visiableWithVoucherIndication), (), ())
};

struct DefaultStyleEnvelope {
  // Plain numbers without the flags of GameObjectBasicData, so a 0 that was sent looks the same as
  // a value left out.
  float top = 0, left = 0, width = 0, height = 0, rotation = 0;
  std::string src;
  bool enable = false;
  BOOST_DESCRIBE_CLASS(DefaultStyleEnvelope, (), (top, left, width, height, rotation, src, enable), (), ())
};

// The check mark of one purchase towards a gift.
struct BuyXGetY {
  std::string spriteName;
  float rotation = 0, width = 0, height = 0;
  std::string src;
  // Kept as raw JSON, so its shape is not fixed by this record and has to be checked by whoever
  // reads it.
  Json MyProperty;
  // A list and not a vector type of fixed size: nothing here ensures how many numbers it holds, so
  // check its size before indexing.
  std::vector<float> vPos;
  BOOST_DESCRIBE_CLASS(BuyXGetY, (), (spriteName, rotation, width, height, src, MyProperty, vPos), (), ())
};

// Adds no field. It is a type of its own so that it can be registered under its own name, while
// the placement and its flags come through the base.
struct GuaranteedStampsPosition : DynamicPopups::GameObjectBasicData {
  BOOST_DESCRIBE_CLASS(GuaranteedStampsPosition, (DynamicPopups::GameObjectBasicData), (), (), ())
};

// SalePopup derives from this, so these fields stand directly on the sale, whereas the newer look
// is a record of its own behind popupDesign.
struct OlderSaleLayout {
  Shared<PopupBackgroundImage> image;
  std::vector<Shared<GeneralText>> texts;
  std::vector<Shared<BuyButton>> buttonAction;
  Shared<GeneralText> buttonClose;
  Shared<CoinsMultiPopupTimer> onTimeSale;
  Shared<OldVoucherIndication> voucherIndication;
  Shared<StoreIndication> storeIndication;
  Shared<GuaranteedStampsPosition> guaranteedStampsPosition;
  // The member has the same name as its type. The leading :: keeps the type meant here, because
  // the bare name would change its meaning within the struct.
  std::vector<Shared<::objectLogic::BuyXGetY>> BuyXGetY;
  Shared<DefaultStyleEnvelope> defaultStyleEnvelope;
  // A list beside the single envelope above; the two are separate fields, and filling one does not
  // fill the other.
  std::vector<Shared<DefaultStyleEnvelope>> defaultStyleEnvelopeList;
  BOOST_DESCRIBE_CLASS(OlderSaleLayout, (),
                       (image, texts, buttonAction, buttonClose, onTimeSale, voucherIndication, storeIndication,
                        guaranteedStampsPosition, BuyXGetY, defaultStyleEnvelope, defaultStyleEnvelopeList),
                       (), ())
};

// ---- The sale

struct SalePopup : PopupObject, OlderSaleLayout {
  // The kind handed to PopupObject is fixed, whereas the field type below is a separate value that
  // starts as general. Neither follows the other.
  SalePopup() : PopupObject(objectLogic::PopupType::coinsMultiple) {}

  const std::string& PopupKey() const;  // under which its validator is filed
  // Reads the monitor's location and not the field of the same name below, so a sale without a
  // monitor yields an empty string even if that field is set.
  std::string Location() const { return monitor ? monitor->location : ""; }
  // One item for each block, none where the store lacks the product; no items at all when it has none of a row's.
  void SetPopupPrice(const std::vector<engine::StoreProduct>& products);

  objectLogic::PopupType type = objectLogic::PopupType::general;
  std::string popupKey, popupClientTitle, location;
  Shared<Monitor> monitor;
  int gameId = 0, clubID = 0;
  std::int64_t showFormatter = 0;

  // Who sees it, and how often.
  std::int64_t minVoraCoins = 0, showIfVoraCoinsIsLessThen = 0;
  int showOnClub = 0;
  bool isDropClubPopup = false;
  bool isOneTimeSale = false;
  // A fraction is possible: 1.5 is ninety minutes. The default 0 leaves the sale without this
  // limit.
  float limitedSaleHours = 0;  // above 0: it is over once bought, too
  std::string localStorageKey;
  // A value of 1440 is one day.
  std::int64_t localStorageKeyTTL = 0;  // minutes

  // What it sells.
  std::vector<Shared<::objectLogic::coinsMultiplePrice>> coinsMultiplePrice;  // one row is the player's
  // SetPopupPrice does not touch these two lists or the row that follows; it works on the rows of
  // coinsMultiplePrice alone.
  std::vector<Shared<IAP>> DiscountUnityIAP, OrginalUnityIAPBeforeDiscount;
  Shared<::objectLogic::coinsMultiplePrice> OrginalCoinsMultiplePriceBeforeDiscount;
  // The rows of coinsMultiplePrice carry the same four flags as plain bools. Here they are
  // optional, so a flag left out is not the same as false.
  std::optional<bool> isMaxENPSale, isFallbackENPLogic, isReducedENPLogic, isBENPSale;
  // Test whether the list is there and not whether it is empty, since it is the missing list that
  // stands for all segments.
  std::optional<std::vector<std::string>> isReducedENPLogicForSegmentsOnly;  // none: all
  Shared<::objectLogic::promo> promo;
  std::vector<Shared<AlbumSetting>> albumSetting;
  // May be null, and its type is only declared in this header.
  Shared<Features::RapidSale::RapidSalePopupData> rapidSalePopupData;

  // How it looks.
  Shared<DynamicPopups::SalePopupDesign> popupDesign;
  std::vector<std::string> percentageImages;
  bool isExtras = false;

  // What follows.
  std::string upSalePopupKey, progressiveSale;
  // Both can be left out, so decide what a missing value means before using them as plain bools.
  std::optional<bool> shouldGoToNewsFeedIfClosed, isFromNewsFeed;

  // Both bases are named, which is how the fields of the older layout get into the description of
  // a sale. A field added above must be added here as well.
  BOOST_DESCRIBE_CLASS(SalePopup, (PopupObject, OlderSaleLayout),
                       (type, popupKey, popupClientTitle, location, monitor, gameId, clubID, showFormatter,
                        minVoraCoins, showIfVoraCoinsIsLessThen, showOnClub, isDropClubPopup, isOneTimeSale,
                        limitedSaleHours, localStorageKey, localStorageKeyTTL, coinsMultiplePrice, DiscountUnityIAP,
                        OrginalUnityIAPBeforeDiscount, OrginalCoinsMultiplePriceBeforeDiscount, isMaxENPSale,
                        isFallbackENPLogic, isReducedENPLogic, isBENPSale, isReducedENPLogicForSegmentsOnly, promo,
                        albumSetting, rapidSalePopupData, popupDesign, percentageImages, isExtras, upSalePopupKey,
                        progressiveSale, shouldGoToNewsFeedIfClosed, isFromNewsFeed),
                       (), ())
};

}  // namespace objectLogic

using SalePtr = Shared<objectLogic::SalePopup>;
using PriceRow = Shared<objectLogic::coinsMultiplePrice>;
