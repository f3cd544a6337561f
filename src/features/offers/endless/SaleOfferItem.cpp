/*
 * Draws one stage of the sale as a card and reports presses on its button through two callbacks,
 * one for collecting and one for buying. The popup must set the stage data first, as the lock
 * state and the button both read it, and may set it again to refresh the card. A press switches
 * the button off, and the popup decides whether it comes on again or the card is animated away.
 */
#include "features/offers/endless/SaleOfferItem.h"

#include "player/prizes/PrizeCell.h"
#include "selling/purchase/Buy.h"
#include "ui/Utils.h"

namespace Features::EndlessSale {

REGISTER_COMPONENT(SaleOfferItem);

namespace {
constexpr const char* LOCKED_TRIGGER = "Locked";
constexpr const char* UNLOCK_TRIGGER = "Unlock";
constexpr const char* UNLOCKED_TRIGGER = "Unlocked";
constexpr const char* COLLECT_TRIGGER = "Collect";
constexpr const char* ENDLESSOFFER_COLLECT = "EndlessOffer_Collect";
constexpr const char* ENDLESSOFFER_UNLOCK = "EndlessOffer_Unlocking";
}  // namespace

void SaleOfferItem::SetSaleOfferItemData(const Shared<Stages>& stage, Action<> onCollect, Action<> onPurchase) {
  _itemData = stage;
  _onCollectItemCallback = std::move(onCollect);
  _onPurchaseItemCallback = std::move(onPurchase);
  GetObject().name = Format("stage {0}", stage->stageIndex);
  ribbonParent->SetActive(stage->type == PURCHASE && stage->salePercentage > 0);
  // A sale of 30 gives "30<size=70%>%", a number followed by a smaller percent sign.
  _ribbonPercentageText->Set(Format("{0}<size=70%>%", stage->salePercentage));
  _finishObject->SetActive(stage->type == FINISH);
  card->SetSprite(stage->type == FINISH ? _lastLook : stage->type == PURCHASE ? _soldLook : _freeLook);
  Guard("showing a stage of the endless sale", [this] {
    ShowButton();
    ShowPrizes();
  });
}

void SaleOfferItem::ShowPrizes() {
  auto cells = GetObject().GetAllInChildren<PrizeCell>(true);
  for (size_t i = 0; i < cells.size(); ++i) {
    // Cells beyond the list are passed null: with two prizes and four cells, the last two get it.
    auto prize = i < _itemData->availablePrizes.size() ? _itemData->availablePrizes[i] : nullptr;
    // An amount of 3 is shown as x3 with the prize's picture; below 1 the cell is given the prize
    // itself.
    if (prize && prize->amountOfItems >= 1)
      cells[i]->Show(AvailablePrizesUtils::TextAndSprite{Format("x{0}", prize->amountOfItems),
                                                         AvailablePrizesUtils::GetAvailablePrizeSprite(prize)});
    else
      cells[i]->Show(prize);
  }
}

void SaleOfferItem::ShowButton() {
  bool isPaid = _itemData->type == PURCHASE, isFree = _itemData->type == COLLECT;
  _greenButton->GetObject().SetActive(isPaid || isFree);
  // The popup refreshes a card repeatedly, so the handler must not pile up.
  _greenButton->OnPress.AddOnly(this, &SaleOfferItem::OnPress);
  _buttonFreeObject->SetActive(isFree);
  _buttonPriceText->GetObject().SetActive(isPaid);
  auto& offer = _itemData->storeItem;
  // Without a store product the text falls back to the stage's own price.
  if (!isPaid || !offer || offer->IAPProductID.empty()) return _buttonPriceText->Set(_itemData->priceMobile);
  auto product = Shared<objectLogic::IAP>::New();
  product->ProductID = product->IAPProductID = offer->IAPProductID;
  ShowPriceOf(product, _buttonPriceText);
}

void SaleOfferItem::OnPress() {
  // Off before the callback, so a second tap cannot send another request.
  SetButtonInteractableState(false);
  if (_itemData->type == COLLECT) return _onCollectItemCallback();
  if (auto offer = _itemData->storeItem) {
    // The card shares this object with the stage list it was given, so DescribePurchase reads the
    // changed values unless a newer answer has replaced that list.
    offer->storeItemId = -1;
    offer->storeItemName = offer->IAPProductID;
  }
  _onPurchaseItemCallback();
}

void SaleOfferItem::SetItemLockState(bool isLocked) {
  Get<Animator>()->SetTrigger(isLocked ? LOCKED_TRIGGER : UNLOCKED_TRIGGER);
  // A finish card is locked without showing a lock.
  _lock->SetActive(isLocked && _itemData->type != FINISH);
  SetButtonInteractableState(!isLocked);
}

void SaleOfferItem::CollectItem(Action<> onDone) {
  Get<Animator>()->SetTrigger(COLLECT_TRIGGER);
  After(Utils::GetAnimationDuration(Get<Animator>(), ENDLESSOFFER_COLLECT), this, std::move(onDone));
}

// The offer can be pressed a second before its clip has settled.
void SaleOfferItem::UnlockItem(Action<> onDone) {
  Get<Animator>()->SetTrigger(UNLOCK_TRIGGER);
  // A clip of 1.5 seconds gives 0.5; one of 0.6 gives 0 instead of a negative delay.
  After(std::max(Utils::GetAnimationDuration(Get<Animator>(), ENDLESSOFFER_UNLOCK) - 1, 0.f), this, std::move(onDone));
}

}  // namespace Features::EndlessSale
