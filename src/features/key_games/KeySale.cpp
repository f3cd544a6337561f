/*
 * Fetches pop-ups by their key from SaleService and shows them for a key game. ShowKeySale opens a
 * sale at once through Show, which validates it, and ties the caller's onEnded to its closing.
 * ShowTaskPopup has nobody waiting for an end, so it queues its pop-up and merely logs an error.
 */
#include "features/key_games/KeySale.h"

#include "core/ComesByItself.h"
#include "core/log.h"
#include "features/key_games/KeyEvent.h"
#include "kit/PlayerWaits.h"
#include "network/ConnectionWarnings.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupManager.h"
#include "selling/sales/SaleService.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace Features::MiniGame {
namespace {

// None: it is not valid, or has ended already.
PopupPtr Show(const SalePtr& sale, SHOW_POPUP_STATE state) {
  if (GameManager::iAPManager) GameManager::iAPManager->FillPopupWithPriceAfterInit(*sale);
  PopupPtr request;
  // The callback writes to a local by reference and the result is read right below, so this
  // depends on ValidatePopup calling back before it returns.
  DynamicPopupManager::ValidatePopup(sale, [&](SaleValidatorFinishedTypes result, SalePtr valid) {
    if (result == SaleValidatorFinishedTypes::SUCCESS)
      request = DynamicPopupManager::RequestShowDynamicPopup(valid, PopupManagerType::General, state);
  });
  // A request counts only if its pop-up is with the manager by now. Otherwise the caller would
  // wait for the closing of something that never came up.
  return request && PopupManager::CheckForPopupCountByName(request->PopupName) > 0 ? request : nullptr;
}

// Nobody can use keys after it. Who is paying already gets what was promised.
void CloseWithEvent(const Ref<PopupBase>& sale) {
  if (!sale) return;
  OnEventEnd(sale.Get(), [sale] {
    // Closes the sale just while it is the manager's popupGO. With something else there, it is
    // left as it is.
    if (PopupManager::popupGO == Ref<Object>(sale->GetObject())) sale->ClosePopup();
  });
}

}  // namespace

void ShowKeySale(const std::string& popupKey, const KeySeller& seller, Action<> onEnded, Action<> onNone) {
  // Shared by all calls. A key stays in it from the request to the answer, and asking for it again
  // meanwhile returns without telling either callback.
  static std::set<std::string> underWay;
  auto endWithNone = [=] {
    onNone();
    onEnded();
  };
  if (popupKey.empty()) return endWithNone();
  if (!underWay.insert(popupKey).second) return;  // one tap's sale is enough for the next
  auto wait = onEnded ? std::optional<PlayerWaits>(std::in_place) : std::nullopt;  // a sale stage shows nothing else
  // The wait travels in the callback's captures, so it is let go together with the callback and
  // needs no line to end it. The page is noted now, to be compared when the answer comes.
  auto show = [=, wait = std::move(wait), page = PopupManager::currentShownPopup](SaleService::Answer answer,
                                                                                  SaleService::Failure error) {
    underWay.erase(popupKey);
    // Skipped when no page was up at the start. Here onNone is not told, though the end is.
    if (page && page != PopupManager::currentShownPopup) return onEnded();  // the player has left it, and plays on
    auto sale = answer ? answer->GetResponse<objectLogic::SalePopup>(0) : nullptr;
    if (error)
      log::Error(seller.failed, seller.name, error->ToString());
    else if (!sale)
      log::logMsg(LogLevel::Log, seller.foundNone);
    // A caller with onEnded goes on past the error, so that its end is still told below.
    if (error && !onEnded) return http::TellOfLostConnection();  // the player has only asked for keys
    // Lives until the callback returns and so covers Show. It is true for a caller that waits for
    // the end, false for a player who asked for keys.
    ComesByItself unlessKeysAreWanted{bool(onEnded)};
    auto request = sale ? Show(sale, SHOW_POPUP_STATE::OPEN_IMMEDIATELY) : nullptr;
    if (!request) return endWithNone();
    // From here the end hangs on the pop-up's destruction, whether the player or the end of the
    // event closes it.
    request->OnDestroyedAction.AddListener(onEnded);
    CloseWithEvent(request->script);
  };
  SaleService::Instance().GetMultiPopup(objectLogic::GetMultiPopupRequest({popupKey}, seller.location), show);
}

void ShowTaskPopup(const std::string& popupKey) {
  if (popupKey.empty()) return;
  auto show = [](SaleService::Answer answer, SaleService::Failure error) {
    if (error) return log::Error("{0}: popup error - {1}", "MiniGameWidgetSlot", error->ToString());
    if (!answer || answer->popups.empty()) return;
    // A pop-up with this field is read as a sale and has to pass the validation in Show. Any other
    // is requested directly as a general one.
    if (!answer->popups[0]["coinsMultiplePrice"].IsNull())
      Show(answer->GetResponse<objectLogic::SalePopup>(0), SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
    else
      DynamicPopupManager::RequestShowDynamicPopup(answer->GetResponse<objectLogic::GeneralPopupObject>(0),
                                                   PopupManagerType::General, SHOW_POPUP_STATE::ADD_GLOBAL_POPUP);
  };
  SaleService::Instance().GetMultiPopup(objectLogic::GetMultiPopupRequest({popupKey}, GetPopupKeyRequest::MiniGame),
                                        show);
}

}  // namespace Features::MiniGame
