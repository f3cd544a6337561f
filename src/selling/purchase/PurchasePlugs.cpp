/*
 * Hangs the purchase code into the hooks of the startup, and lets the header hear when the coins
 * change.
 */
#include "player/balance/header.h"
#include "selling/purchase/IAPManager.h"
#include "selling/purchase/KeptReceipts.h"
#include "shell/startup/Neighbours.h"

void PlugPurchase() {
  neighbours::initStore.Plug(&IAPManager::InitStoreHttp);
  // True after a failed start, too: it says that the attempt is over, not that the store can sell.
  neighbours::hasStoreStarted.Plug([] { return IAPManager::isStoreReady || IAPManager::isStoreInitFailed; });
  neighbours::onGameGivenUp.Add(&KeptReceipts::PassOn);
  IAPManager::voraCoinsChange.Add(&header::VoraCoinsChangeEvent);
}
