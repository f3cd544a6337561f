#include "features/store/StorePlugs.h"

#include "core/StartState.h"
#include "features/store/CoinStoreService.h"
#include "features/store/StoreCommands.h"
#include "player/balance/Neighbours.h"
#include "records/PrizeRecords.h"
#include "selling/purchase/IAPManager.h"
#include "services/GameUtils.h"
#include "shell/startup/GameManager.h"

namespace {

bool SellsWheel() {
  if (!GameManager::iAPManager) return false;
  auto isWheel = [](auto& prize) { return prize && prize->giftType == AvailablePrizes::WHEEL; };
  return std::ranges::any_of(GameManager::iAPManager->iAPstore->coinsPackage, [&](auto& package) {
    return package && std::ranges::any_of(package->availablePrizesData, isWheel);
  });
}

}  // namespace

void PlugStore() {
  neighbours::openCoinStore.Plug([] { CoinStoreService::Instance().OpenStore(); });
  neighbours::askForStoreScratchBonus.Plug([] { CoinStoreService::Instance().GetStoreScratchCardBonus({}); });
  neighbours::doesStoreSellWheel.Plug(SellsWheel);
  neighbours::openPiggyBank.Plug([] { New<OpenPiggyCommand>()->WithShowLoadingScreen().Execute(); });
  StartState::OnUserLoginComplete += [] { CoinStoreService::Instance().ForgetCardRequests(); };

  GameUtils::SetAction(BtnActionType::OPEN_STORE, [](GameUtils::Data data) {
    New<OpenStoreAtLocationCommand>()->With(data ? data->storeOfferType : std::nullopt).Execute();
  });
}
