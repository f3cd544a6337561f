#include "features/rewards/ResultPopups.h"
#include "features/rewards/WelcomeBackPopupController.h"
#include "records/sales/PrizePopups.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/Neighbours.h"
#include "shell/startup/Neighbours.h"

void PlugRewards() {
  ResultPopups::AddKindsOfLobby();
  DynamicPopupManager::OnInitialized.Add(&ResultPopups::ListenToPushes);
  neighbours::queueWelcomeBack.Plug(&WelcomeBackPopupController::QueueIfDue);
  neighbours::welcomeGift.Plug([](std::int64_t coins) -> AnyData {
    return std::make_shared<objectLogic::GeneralPopup>(coins, objectLogic::COLLECT_COINS_POPUP_TYPE::WELCOME_POPUP);
  });
}
