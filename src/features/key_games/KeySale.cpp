#include "features/key_games/KeySale.h"

#include "core/log.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace Features::MiniGame {
namespace {

bool Show(const SalePtr& sale, const Action<>& onClosed) {
  if (GameManager::iAPManager) GameManager::iAPManager->FillPopupWithPriceAfterInit(*sale);
  PopupPtr request;
  DynamicPopupManager::ValidatePopup(sale, [&](SaleValidatorFinishedTypes result, SalePtr valid) {
    if (result == SaleValidatorFinishedTypes::SUCCESS)
      request = DynamicPopupManager::RequestShowDynamicPopup(valid, PopupManagerType::General,
                                                             SHOW_POPUP_STATE::OPEN_IMMEDIATELY);
  });
  if (!request || !PopupManager::CheckForPopupCountByName(request->PopupName)) return false;
  request->OnDestroyedAction.AddListener(onClosed);
  return true;
}

}  // namespace

void ShowKeySale(const std::string& popupKey, const std::string& location, Action<> onEnded) {
  if (popupKey.empty()) return onEnded();
  SaleService::Instance().GetSale(popupKey, location, [=](SalePtr sale) {
    if (!sale) log::logMsg(LogLevel::Log, location + " - The list of popups from the server is null or empty");
    if (!sale || !Show(sale, onEnded)) onEnded();
  });
}

}  // namespace Features::MiniGame
