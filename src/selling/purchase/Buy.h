// Buy, and hear the end of this very purchase. The buttons are locked from now on, and free again after every failure:
// no such product, cancelled, blocked, refused, a silent server, a new login, another purchase under way. When
// something was paid all the same, and the server says so later in this login, onBought follows onFailed.
//
//   Buy({.start = [bank](IAPManager& store) { return store.buyPiggy(bank); },
//        .buttons = {_breakButton, _closeButton},
//        .isSoldOnce = true});
//
// What was paid reaches the player also when nobody listens any more, or only at the next start. So what is owned from
// now on is marked in the model by a listener of IAPManager::OnDelivered, and not by the screen that has sold it; and a
// screen that stops selling then listens to the event of what it sells, which tells of everybody's purchases:
//
//   GameManager::iAPManager->OnBuyPiggyComplete.Add(this, &PiggyBankPopup::Break);
#pragma once

#include "engine/widgets/Widgets.h"
#include "selling/purchase/IAPManager.h"

struct PurchaseRequest {
  std::function<bool(IAPManager& store)> start;  // one of its entry points; false: there is nothing to buy
  std::vector<Ref<Button>> buttons;
  bool isSoldOnce = false;  // the player can have one: it isn't sold again while its payment may yet come
  Action<const IAPManager::Answer&> onBought;  // the wallet has it; a summary may still be on the screen
  Action<> onFailed;                           // it can be tried again, so the offer stays
  Action<> onWaiting;                          // after onFailed: it may yet be paid, and the offer is over
};

void Buy(PurchaseRequest request);

// As a button says it, also without the platform's prices. A label that is shown one follows it: that store may start
// while the screen is open.
std::string PriceOf(const Shared<objectLogic::IAP>& product);
void ShowPriceOf(const Shared<objectLogic::IAP>& product, const Ref<Text>& label);
