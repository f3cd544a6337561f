/*
 * Runs a purchase from locking the buttons to telling its end, and words prices for labels. With
 * or without a store, the same end handler hears the outcome.
 */
#include "selling/purchase/Buy.h"

#include "kit/Collect.h"
#include "selling/purchase/PurchasePopup.h"
#include "shell/startup/GameManager.h"

void Buy(PurchaseRequest request) {
  auto end = [request](const IAPManager::Answer& bought) {
    // Freed before onFailed, so that handler has the last word on the buttons.
    if (!bought) SetButtonsInteractable(request.buttons, true);
    Guard("telling the end of a purchase", [&] { bought ? request.onBought(bought) : request.onFailed(); });
    if (!bought && PurchasePopup::TellsToWait()) request.onWaiting();
  };
  // Locked before the attempt: if that failed at once, locking afterwards would leave the buttons
  // dead.
  SetButtonsInteractable(request.buttons, false);
  auto store = GameManager::iAPManager;
  store ? store->Attempt(request.start, request.isSoldOnce, end) : end(nullptr);
}

std::string PriceOf(const Shared<objectLogic::IAP>& product) {
  return product && !product->localizedPriceString.empty() ? product->localizedPriceString : "NOT AVAILABLE";
}

void ShowPriceOf(const Shared<objectLogic::IAP>& product, const Ref<Text>& label) {
  auto show = [product, label] {
    if (auto& store = GameManager::iAPManager; store && product && !product->Available) store->FillPrice(product);
    label->Set(PriceOf(product));
  };
  // Shown now and again when prices become known, so "NOT AVAILABLE" can still turn into a price.
  show();
  IAPManager::OnPricesKnown.AddOnly(label.Get(), show);
}
