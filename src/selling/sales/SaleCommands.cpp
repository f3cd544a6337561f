/*
 * Three commands that put further offers before the player. The first fetches the sale that
 * follows the bought one and hands it to ShowSaleCommand, which has it validated and places it in
 * the pop-up queue; the third loads the wheel of payments and shows it by itself. With has to be
 * called before Execute, because the first command uses its sale unchecked.
 */
#include "selling/sales/SaleCommands.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "kit/AskUntilAnswered.h"
#include "kit/OpenPopupCommand.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/slots/FortuneWheelRecords.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "ui/PopupManager.h"

CheckForNextSaleCommand& CheckForNextSaleCommand::With(SalePtr sale) {
  _sale = std::move(sale);
  return *this;
}

void CheckForNextSaleCommand::InternalExecute() {
  // The next stage goes before the up-sale, which is asked for when there is no such stage. With
  // neither key there is nothing to fetch.
  const std::string& key = _sale->progressiveSale.empty() ? _sale->upSalePopupKey : _sale->progressiveSale;
  if (key.empty()) return;
  auto ask = [request = GetMultiPopupRequest({key}, _sale->Location())](Action<> onFailed) {
    auto show = [onFailed](SaleService::Answer answer, SaleService::Failure error) {
      if (error) {
        log::Error("{0}: error - {1}", "CheckForNextSaleCommand", error->ToString());
        return onFailed();
      }
      // An answer without pop-ups is still an answer: onFailed is left for errors, and nothing is
      // shown.
      if (answer && !answer->popups.empty()) New<ShowSaleCommand>()->With(answer->GetResponse<SalePopup>(0)).Execute();
    };
    SaleService::Instance().GetMultiPopup(request, show);
  };
  AskUntilAnswered({PresentLogin::Get(), ask});
}

ShowSaleCommand& ShowSaleCommand::With(SalePtr sale) {
  _sale = std::move(sale);
  return *this;
}

void ShowSaleCommand::InternalExecute() {
  if (!_sale) return log::Error("null sale popup in ShowSaleCommand");
  DynamicPopupManager::ValidatePopup(_sale, [](SaleValidatorFinishedTypes, SalePtr valid) {
    if (!valid) return;
    auto& queue = PopupManager::PopupQueue();
    // With A, sale 1 and sale 2 waiting, the new one goes between A and sale 1. Without a waiting
    // sale the search gives the end, and it goes last.
    auto firstSale = std::ranges::find_if(
        queue, [](auto& waiting) { return waiting && waiting->PopupName == DynamicPopupManager::PopupName; });
    queue.insert(firstSale, DynamicPopupManager::CreateDynamicPopupObject(valid, PopupManagerType::General));
  });
}

void CheckForWheelOfPaymentsCommand::InternalExecute() {
  auto& user = GameState::user;
  if (!user || !user->WOP) return;
  // Runs once the prefab is loaded, so the wheel's data is what the user has at that time, not at
  // the start.
  auto show = [](Ref<Object> wheel) {
    PopupManager::showPopups(Popup::New()
                                 ->WithName("WHEEL_OF_PAYMENTS")
                                 ->WithPrefab(wheel)
                                 ->WithBundleType(AssetBundleControllerType::WHEEL_OF_PAYMENTS)
                                 ->WithData(GameState::user->wheelOfFortune)
                                 ->WithPriority(SlotsPopupPriority::BigWin)
                                 ->WithNotification(PopupShowNotification::All)
                                 ->WithBlackBackground(true));
  };
  LoadTemplateFromPackage(AssetBundleControllerType::WHEEL_OF_PAYMENTS, "WheelOfPayments", show, {},
                          {.missing = "DynamicPopup: Couldn't load prefab named WheelOfPayments from AssetBundle!"});
}
