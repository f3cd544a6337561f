// One offer of the classic store: its coins, small tiles for what comes with them, its ribbons and its price.
#pragma once

#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "records/store/Catalogue.h"

namespace engine {
class Button;
class Text;
}  // namespace engine
class NewStoreItem;
class OfferRibbons;

// One item shows one package, either coins or envelopes, and its two public setters are the ways
// to fill it. The setters take different package types, while the shared last part, Offer, takes
// their common GeneralItem.
class StoreOfferItem : public Designed {
 public:
  // Static, so one event serves every item on screen: a subscriber hears all of them and tells
  // them apart by the package it is handed, not by the sender.
  static inline Event<const Shared<objectLogic::GeneralItem>&> BuyButtonPressed;
  objectLogic::OfferType offerType = objectLogic::OfferType::NONE;

  void SetStoreOfferItem(const Shared<objectLogic::CoinsPackage>& package,
                         const objectLogic::DesignCoinsPackage& design);
  void SetNonCoinStoreOfferItem(const Shared<objectLogic::EnvelopePriceList>& package,
                                const objectLogic::DesignCoinsPackage& design);

  void ToggleBuyButton(bool isInteractable);
  void ToggleENP_PurpleArrow(bool isShown) { PurpleArrowObject->SetActive(isShown); }
  void PlayRibbonAnimation();
  // Rounded to whole dollars, so 4.99 reads as 5. The cents are lost, so use it to sort or compare
  // roughly and not to charge.
  int GetPriceUSD() const { return static_cast<int>(priceUSD.Round().ToInt64()); }

 private:
  // The same set of parts exists twice, once for an offer of a single item and once for several,
  // so code that fills a layout can work on either through one type.
  struct StoreItemLayout {
    Ref<Object> LayoutObject;
    Ref<Image> OfferIcon;
    Ref<Text> PreviousCoinsText, CurrentCoinsText, VipPointsText;
    Ref<Object> TopHorizontalLayoutGroup, BottomHorizontalLayoutGroup;
    BOOST_DESCRIBE_CLASS(StoreItemLayout, (),
                         (LayoutObject, OfferIcon, PreviousCoinsText, CurrentCoinsText, VipPointsText,
                          TopHorizontalLayoutGroup, BottomHorizontalLayoutGroup),
                         (), ())
  };

  NewStoreItem& AddTile(const Ref<NewStoreItem>& original);
  void AddScratchCards(const objectLogic::CoinsPackage& package);
  void CheckForSpinOfFortuneWheels(const objectLogic::CoinsPackage& package);
  void AddEnvelopes(const objectLogic::EnvelopePriceList& package);
  void Offer(const Shared<objectLogic::GeneralItem>& package);  // its VIP points, its price, its button
  // Returns a reference and not a copy, so don't keep it longer than this item lives.
  const StoreItemLayout& ApplyLayoutStyle(const std::string& coins, const std::string& earlier, std::int64_t vipPoints);

  StoreItemLayout SingleItemLayout, MultipleItemsLayout;
  Ref<Button> BuyButton;
  Ref<Text> CurrentPriceText;
  Ref<Object> PurpleArrowObject;
  Ref<OfferRibbons> _ribbons;
  Ref<Image> LeftRibbonImage;
  Ref<NewStoreItem> StoreItem, VipPointsItem, _envelopeWithStarsItem;
  std::vector<SpritePtr> DefaultCoinsOfferSprites, DefaultEnvelopesOfferSprites, DefaultLeftRibbonOfferSprites;

  // This list and the price below are left out of the description at the end: they are working
  // state and not parts set by the design.
  std::vector<Ref<Object>> _tiles;
  Decimal priceUSD;
  // Boost.Describe lists the members by access: public, protected, private. Reflection doesn't see
  // a new member until it is named here.
  BOOST_DESCRIBE_CLASS(StoreOfferItem, (Designed), (offerType), (),
                       (SingleItemLayout, MultipleItemsLayout, BuyButton, CurrentPriceText, PurpleArrowObject, _ribbons,
                        LeftRibbonImage, StoreItem, VipPointsItem, _envelopeWithStarsItem, DefaultCoinsOfferSprites,
                        DefaultEnvelopesOfferSprites, DefaultLeftRibbonOfferSprites))
};
