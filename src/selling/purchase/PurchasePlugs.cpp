#include "player/balance/header.h"
#include "selling/purchase/IAPManager.h"
#include "shell/startup/Neighbours.h"

void PlugPurchase() {
  neighbours::initStore.Plug(&IAPManager::InitStoreHttp);
  neighbours::hasStoreStarted.Plug([] { return IAPManager::isStoreReady || IAPManager::isStoreInitFailed; });
  IAPManager::voraCoinsChange.Add(&header::VoraCoinsChangeEvent);
}
