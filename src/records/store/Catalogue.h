// All that the store sells to this player, and how its screens lay that out. It comes with each login.
#pragma once

#include "records/design/PopupDesign.h"
#include "records/store/Products.h"

namespace objectLogic {

// ---- Entries

struct IAPStoreItem {
  // In the catalogue's buyStorePrize list this equals the storeItemId of a feature's offer, which
  // is how the two are paired.
  int id = 0;
  std::string storeItemName;
  // The member has the same name as its type, so the type is written with its namespace. A plain
  // IAP would mean two things within the struct, which C++ forbids.
  Shared<::objectLogic::IAP> IAP;
  // Only the members listed here are visible to code that walks the description, so a new field
  // has to be added to the list as well.
  BOOST_DESCRIBE_CLASS(IAPStoreItem, (), (id, storeItemName, IAP), (), ())
};
struct MystBoxPrice {
  int id = 0;  // of the box
  Shared<::objectLogic::IAP> IAP;
  BOOST_DESCRIBE_CLASS(MystBoxPrice, (), (id, IAP), (), ())
};
struct VoraPass {
  int id = 0;  // of the group, from 1
  Shared<::objectLogic::IAP> IAP;
  BOOST_DESCRIBE_CLASS(VoraPass, (), (id, IAP), (), ())
};
struct seasonPrice {
  // A plain IAP will do here, because no member of this struct is called IAP.
  Shared<IAP> swapToken;
  std::vector<Shared<VoraPass>> voraPass;
  BOOST_DESCRIBE_CLASS(seasonPrice, (), (swapToken, voraPass), (), ())
};

// ---- Tabs

BOOST_DEFINE_ENUM_CLASS(OfferType, NONE, Highlighted, CoinOffer, NoneCoinOffer, HighRollers)

struct UIConfig {
  OfferType offerType = OfferType::NONE;
  BOOST_DESCRIBE_CLASS(UIConfig, (), (offerType), (), ())
};
struct SpriteRef {
  int imageIndex = 0;    // among the screen's own
  std::string imageURL;  // goes before it
  BOOST_DESCRIBE_CLASS(SpriteRef, (), (imageIndex, imageURL), (), ())
};
struct PackageDesign {
  // Each is null until it is set, so check them separately: a design may have an icon and no
  // ribbon.
  Shared<SpriteRef> ribbon, packageIcon;
  BOOST_DESCRIBE_CLASS(PackageDesign, (), (ribbon, packageIcon), (), ())
};
struct DesignCoinsPackage {
  int packageIndex = 0;
  // These three stay 0 for a package that promises no stamps. The answer to a receipt carries
  // fields of the same names.
  int minimumStampsAmount = 0, bestStampType = 0, minimumBestStampTypeAmount = 0;  // what envelopes hold for sure
  Shared<PackageDesign> packageDesign;
  BOOST_DESCRIBE_CLASS(DesignCoinsPackage, (),
                       (packageIndex, minimumStampsAmount, bestStampType, minimumBestStampTypeAmount, packageDesign),
                       (), ())
};
struct StoreTabs {
  // Within StoreTabs this hides objectLogic::StoreType, the kinds of items for purchase. Code
  // outside has to write StoreTabs::StoreType to get this one.
  enum class StoreType { coinsPackage = 0, envelopes = 1 };
  // An enum declared inside a class needs this separate macro; BOOST_DEFINE_ENUM_CLASS works only
  // at namespace scope.
  BOOST_DESCRIBE_NESTED_ENUM(StoreType, coinsPackage, envelopes)

  UIConfig uiConfigs;
  std::string name;
  // Held by value, so the entries themselves can't be null, though the packageDesign of each can.
  std::vector<DesignCoinsPackage> prices;
  // A tab whose type is never set counts as a tab of coin packages.
  StoreType type = StoreType::coinsPackage;
  BOOST_DESCRIBE_CLASS(StoreTabs, (), (uiConfigs, name, prices, type), (), ())
};
struct StoreTabsList {
  std::vector<StoreTabs> ios, android;  // the screens read the second one on every platform
  BOOST_DESCRIBE_CLASS(StoreTabsList, (), (ios, android), (), ())
};

// ---- Looks

struct AnnouncmentSettings {
  // Off until something turns it on, and actionData may be null even then.
  bool enabled = false;
  std::string announcementImageURL;
  Shared<GeneralActionClickData> actionData;
  BOOST_DESCRIBE_CLASS(AnnouncmentSettings, (), (enabled, announcementImageURL, actionData), (), ())
};
struct StoreOfferImage {
  int packageIndex = 0;
  std::string imageURL;
  int imageIndex = 0, ribbonIndex = 0;
  BOOST_DESCRIBE_CLASS(StoreOfferImage, (), (packageIndex, imageURL, imageIndex, ribbonIndex), (), ())
};
struct DesignUnity {
  std::string BackgroundImageURL, MainHeadlineText, SubHeadlineText, TopStoreImageURL;
  std::vector<StoreOfferImage> CoinsOffersImages, EnvelopesOffersImages;
  std::vector<StoreOfferImage> LeftRibbonCoinsOffersImages, LeftRibbonEnvelopesOffersImages;
  // These values stand until something overwrites them: 0.75 for the entrance and 1 for the delay
  // of the ribbons.
  float entranceAnimationDuration = 0.75f, storeOfferRibbonAnimationDelay = 1;
  Shared<AnnouncmentSettings> announcementSettings;
  BOOST_DESCRIBE_CLASS(DesignUnity, (),
                       (BackgroundImageURL, MainHeadlineText, SubHeadlineText, TopStoreImageURL, CoinsOffersImages,
                        EnvelopesOffersImages, LeftRibbonCoinsOffersImages, LeftRibbonEnvelopesOffersImages,
                        entranceAnimationDuration, storeOfferRibbonAnimationDelay, announcementSettings),
                       (), ())
};

// ---- The whole

struct IAPstore : convertableObjects {
  // The order matters: a mystery box names its coin packages by their places in this list, so
  // sorting it or dropping entries would point the box at other packages. Entries may be null.
  std::vector<Shared<CoinsPackage>> coinsPackage;
  std::string vipName;
  std::vector<Shared<WheelOfFortune>> wheelOfFortune;
  // The description uses the identifiers themselves as names, so correcting the spelling of a
  // field also changes the name that readers of the description see.
  Shared<IAP> scratchCardPrice, scratchCardCrossSalePrice, piggyPrice, deilyFortuneWheelPreumium, multiXPPrice;
  std::vector<Shared<MystBoxPrice>> mystBoxPrice;
  std::string storeBgImage;
  std::vector<Shared<EnvelopePriceList>> envelopePriceList;
  std::vector<Shared<IAP>> IAPProductIDArrayForClubs;
  std::vector<Shared<IAPStoreItem>> buyStorePrize, endlessSales, scratchCardRedesign;
  Shared<DesignUnity> storeDesignUnity;
  Shared<StoreTabsList> tabs;
  // Written with its namespace for the same reason as the IAP members: the field is named like its
  // type.
  Shared<::objectLogic::seasonPrice> seasonPrice;

  // Searches coinsPackage alone, so the products of wheels, envelopes, clubs and the piggy bank
  // are not found here. The const covers the catalogue and not the product: the caller gets a
  // record that it can write to.
  Shared<IAP> GetIAP(const std::string& productId) const;  // of a coin package

  BOOST_DESCRIBE_CLASS(IAPstore, (convertableObjects),
                       (coinsPackage, vipName, wheelOfFortune, scratchCardPrice, scratchCardCrossSalePrice, piggyPrice,
                        deilyFortuneWheelPreumium, multiXPPrice, mystBoxPrice, storeBgImage, envelopePriceList,
                        IAPProductIDArrayForClubs, buyStorePrize, endlessSales, scratchCardRedesign, storeDesignUnity,
                        tabs, seasonPrice),
                       (), ())
};

}  // namespace objectLogic
