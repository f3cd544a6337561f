#include "features/store/StoreCommands.h"

#include "core/log.h"
#include "features/store/CoinStoreService.h"
#include "player/analytics/ClientEventManager.h"
#include "records/store/PiggyBank.h"

void OpenStoreAtLocationCommand::InternalExecute() {
  auto type = static_cast<CoinStoreService::OfferType>(_storeOfferType.value_or(0));
  if (type < CoinStoreService::OfferType::NONE || type > CoinStoreService::OfferType::HighRollers) {
    log::logMsg(LogLevel::Warning,
                "OpenStoreAtLocationCommand - OpenStore() - OPEN_STORE at location of type - No Such Offer Type");
    type = CoinStoreService::OfferType::NONE;
  }
  CoinStoreService::Instance().OpenStore(type);
}

void OpenPiggyCommand::InternalExecute() {
  OpenWithAnswer<objectLogic::PiggyBank>(
      {.package = AssetBundleControllerType::PIGGYBANK,
       .templateName = "Piggy",
       .request = Popup::New()->WithName("PIGGY_BANK")->WithNotification(PopupShowNotification::All),
       .wait = _wait},
      httpAPICommand::GET_PIGGY_DATA);
}

void OpenPiggyCommand::OnOpened() {
  ClientEventManager::SendEvent(ClientEvents::OPEN_PIGGY_ICON,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
}
