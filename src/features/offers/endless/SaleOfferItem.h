// One stage of the endless sale: its prizes, and its price or the word that it is free.
#pragma once

#include "engine/content/Designed.h"
#include "records/offers/EndlessSaleRecords.h"

class PrizeCell;

namespace Features::EndlessSale {

class SaleOfferItem : public Designed {
 public:
  void SetSaleOfferItemData(const Shared<Stages>& stage, Action<> onCollect, Action<> onPurchase);
  // Hands out a reference to the member and no copy, so a caller that keeps it must not outlive
  // the item, and will see another stage once the item is given one.
  const Shared<Stages>& GetItemData() const { return _itemData; }
  void SetItemLockState(bool isLocked);
  // Goes straight to the button, so _greenButton has to be bound by then.
  void SetButtonInteractableState(bool isInteractable) { _greenButton->SetInteractable(isInteractable); }
  void CollectItem(Action<> onDone);
  void UnlockItem(Action<> onDone);

 private:
  void ShowPrizes();
  void ShowButton();
  void OnPress();

  Ref<Button> _greenButton;
  Ref<Object> _buttonFreeObject, ribbonParent, _lock, _finishObject;
  Ref<Text> _buttonPriceText, _ribbonPercentageText;
  Ref<Image> card;
  SpritePtr _freeLook, _soldLook, _lastLook;  // of the card
  Shared<Stages> _itemData;
  Action<> _onCollectItemCallback, _onPurchaseItemCallback;
  // The description names the scene references and the three looks. It leaves out _itemData and
  // the two callbacks, so those have to be set from code.
  BOOST_DESCRIBE_CLASS(SaleOfferItem, (Designed), (), (),
                       (_greenButton, _buttonFreeObject, ribbonParent, _lock, _finishObject, _buttonPriceText,
                        _ribbonPercentageText, card, _freeLook, _soldLook, _lastLook))
};

}  // namespace Features::EndlessSale
