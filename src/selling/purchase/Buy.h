// Buy, and hear exactly one end of this very purchase. The buttons are locked from now on, and free again after every
// failure: no such product, cancelled, blocked, refused, a silent server, a new login, another purchase under way.
//
//   Buy({.start = [bank](IAPManager& store) { return store.buyPiggy(bank); },
//        .buttons = {_breakButton, _closeButton},
//        .onBought = {this, &PiggyBankPopup::Break}});
//
// What was paid reaches the player also when nobody listens any more, or only at the next start.
#pragma once

#include "engine/widgets/Widgets.h"
#include "selling/purchase/IAPManager.h"

struct PurchaseRequest {
  std::function<bool(IAPManager& store)> start;  // one of its entry points; false: there is nothing to buy
  std::vector<Ref<Button>> buttons;
  Action<const IAPManager::Answer&> onBought;  // the wallet has it; a summary may still be on the screen
  Action<> onFailed;
  Action<> onLeft;  // after either of them, once the pop-up of the purchase has gone
};

void Buy(PurchaseRequest request);
