/*
 * Builds one offer of the classic store, from a package of coins or of envelopes. Both ways first
 * add tiles for what comes with it, then Offer adds the VIP tile, the price and the purchase
 * handler. ApplyLayoutStyle has to follow, for it picks the layout and the rows by the number of
 * _tiles, and the artwork comes after it because it is set on the chosen layout. An offer can be
 * filled just once, as the layout that is not chosen is destroyed.
 */
#include "features/store/classic/StoreOfferItem.h"

#include "core/NumberText.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/store/StoreWidgets.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/EnvelopeRecords.h"
#include "records/prizes/PrizeRecords.h"
#include "selling/purchase/Buy.h"
#include "selling/purchase/NewStoreItem.h"

REGISTER_COMPONENT(StoreOfferItem);

using objectLogic::CoinsPackage;
using objectLogic::DesignCoinsPackage;
using objectLogic::EnvelopePriceList;

void StoreOfferItem::SetStoreOfferItem(const Shared<CoinsPackage>& package, const DesignCoinsPackage& design) {
  // Has to come before other tiles are added, because AddScratchCards looks whether _tiles is
  // still empty.
  AddScratchCards(*package);
  CheckForSpinOfFortuneWheels(*package);
  if (design.minimumStampsAmount != 0) AddTile(_envelopeWithStarsItem).SetStoreItemWithStars(design);
  Offer(package);
  auto& layout = ApplyLayoutStyle(package->voraCoinsStr, package->voraCoinsWasStr, package->VIPpoints.ToInt64());
  // An offer of coins needs its ribbons here, while PlayRibbonAnimation also allows for an offer
  // without them.
  _ribbons->SetRibbons(*package);
  if (design.packageDesign)
    StoreWidgets::ShowArtwork(design.packageDesign->packageIcon, layout.OfferIcon, DefaultCoinsOfferSprites);
}

void StoreOfferItem::SetNonCoinStoreOfferItem(const Shared<EnvelopePriceList>& package,
                                              const DesignCoinsPackage& design) {
  AddEnvelopes(*package);
  // The coins get a tile of their own here, so with the VIP tile from Offer there are at least two
  // and the layout is the one for several items.
  AddTile(StoreItem).SetStoreItem(IconsManager::Instance->GetVoraCoinsSprite(),
                                  Utils::ToNumberFormatted(package->voraCoins, 1));
  Offer(package);
  auto& layout = ApplyLayoutStyle(ToText(package->voraCoins, "N0"), "", StoreWidgets::VipPointsOf(package->IAP));
  if (!design.packageDesign) return;
  StoreWidgets::ShowArtwork(design.packageDesign->packageIcon, layout.OfferIcon, DefaultEnvelopesOfferSprites);
  StoreWidgets::ShowArtwork(design.packageDesign->ribbon, LeftRibbonImage, DefaultLeftRibbonOfferSprites);
}

void StoreOfferItem::Offer(const Shared<objectLogic::GeneralItem>& package) {
  // Without an IAP the price keeps its former value, and the VIP tile below says +0.
  if (package->IAP) priceUSD = package->IAP->priceUSD;
  AddTile(VipPointsItem)
      .SetStoreItem(IconsManager::Instance->GetVipIcon(), "+" + ToText(StoreWidgets::VipPointsOf(package->IAP), "N0"));
  ShowPriceOf(package->IAP, CurrentPriceText);
  // The handler holds the package itself, so the press can pass it on whenever it comes.
  BuyButton->OnPress.Add([package] { BuyButtonPressed(package); });
}

void StoreOfferItem::ToggleBuyButton(bool isInteractable) {
  BuyButton->SetInteractable(isInteractable);
}

void StoreOfferItem::PlayRibbonAnimation() {
  if (_ribbons) _ribbons->PlayRibbonAnimation();
}

// ---- What comes with it

NewStoreItem& StoreOfferItem::AddTile(const Ref<NewStoreItem>& original) {
  // The copy is placed under the offer for now; ApplyLayoutStyle moves it to its row.
  auto tile = Object::Copy(original, GetObject());
  _tiles.push_back(tile->GetObject());
  return *tile;
}

void StoreOfferItem::AddScratchCards(const CoinsPackage& package) {
  auto add = [this](AvailablePrizes type, int id) {
    AddTile(StoreItem).SetStoreItem(IconsManager::Instance->GetScratchCardSprite(type, id), 1);
  };
  for (auto& prize : package.availablePrizesData) {
    // The older kind of card has no id of its own and takes the picture of id 1; the new kind
    // brings its scratchCardId.
    if (prize && prize->giftType == AvailablePrizes::SCRATCHCARD) add(prize->giftType, 1);
    if (prize && prize->giftType == AvailablePrizes::NEW_SCRATCH_CARD) add(prize->giftType, prize->scratchCardId);
  }
  // The package's flag counts just when its list of prizes has given no card, so the same card
  // isn't shown twice.
  if (_tiles.empty() && package.scratchCardPackage.value_or(false)) add(AvailablePrizes::SCRATCHCARD, 1);
}

// One tile for each wheel, the best first.
void StoreOfferItem::CheckForSpinOfFortuneWheels(const CoinsPackage& package) {
  // std::greater puts the highest clientWheelId in front, and that is the order in which the tiles
  // are added.
  std::map<int, AvailablePrizesUtils::Prize, std::greater<>> wheels;
  for (auto& prize : package.availablePrizesData) {
    if (!prize || prize->giftType != AvailablePrizes::WHEEL) continue;
    auto [wheel, isNew] = wheels.try_emplace(prize->clientWheelId, AvailablePrizesUtils::Prize::New(*prize));
    // A further prize for a wheel that is already there adds its amount to the first one instead
    // of a second tile.
    if (!isNew) wheel->second->amountOfItems += prize->amountOfItems;
  }
  for (auto& [id, wheel] : wheels)
    AddTile(StoreItem).SetStoreItem(AvailablePrizesUtils::GetAvailablePrizeSprite(wheel),
                                    AvailablePrizesUtils::GetAvailablePrizeText(wheel));
}

// The album's table of packages may not be there yet, so what the offer itself lists goes first.
void StoreOfferItem::AddEnvelopes(const EnvelopePriceList& package) {
  auto& icons = *IconsManager::Instance;
  if (package.envelopePackage && !package.envelopePackage->envelopeList.empty()) {
    for (auto& some : package.envelopePackage->envelopeList)
      AddTile(StoreItem).SetStoreItem(icons.GetEnvelopeSprite(some.envelopeId, some.envelopeType), some.count);
    return;
  }
  // Pictures and counts belong together by index; at() throws if there are fewer counts than
  // pictures.
  auto [pictures, counts] = icons.GetEnvelopePackageData(package.envelopePackgeId);
  for (size_t i = 0; i < pictures.size(); ++i) AddTile(StoreItem).SetStoreItem(pictures[i], counts.at(i));
}

const StoreOfferItem::StoreItemLayout& StoreOfferItem::ApplyLayoutStyle(const std::string& coins,
                                                                        const std::string& earlier,
                                                                        std::int64_t vipPoints) {
  // Offer has already added the VIP tile, so a single tile means that nothing else comes with the
  // coins.
  bool isSingle = _tiles.size() <= 1;
  auto& layout = isSingle ? SingleItemLayout : MultipleItemsLayout;
  (isSingle ? MultipleItemsLayout : SingleItemLayout).LayoutObject->Destroy();
  layout.LayoutObject->SetActive(true);

  // Four tiles are split 2 and 2 instead of 3 and 1; otherwise the top row takes up to three, so
  // five become 3 and 2.
  size_t onTop = _tiles.size() == 4 ? 2 : 3;
  for (size_t i = 0; i < _tiles.size(); ++i)
    _tiles[i]->SetParent(i < onTop ? layout.TopHorizontalLayoutGroup : layout.BottomHorizontalLayoutGroup,
                         Keep::LocalPlace);
  // The bottom row is optional in a layout, and is hidden when the tiles fit on top: three leave
  // it empty.
  if (layout.BottomHorizontalLayoutGroup) layout.BottomHorizontalLayoutGroup->SetActive(_tiles.size() > onTop);

  StoreWidgets::ShowCoins(layout.CurrentCoinsText, layout.PreviousCoinsText, coins, earlier);
  // Without points the label keeps the text it was designed with.
  if (layout.VipPointsText && vipPoints > 0) layout.VipPointsText->Set(fmt::format("+{0} VIP pts.", vipPoints));
  return layout;
}
