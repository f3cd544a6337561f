/*
 * Keeps the current sale's key and its side button, opens the sale popup and carries its requests
 * to the server. Initialize takes the sale from the user's record and has to run before the
 * popup's summary can be fetched. Looking at the sale and collecting a stage both go through Send,
 * which stores a good answer as the shared latest one before the caller hears of it. Purchases are
 * described from that stored answer, so they need an earlier request.
 */
#include "features/offers/endless/EndlessSaleService.h"

#include "core/TimeLeft.h"
#include "core/log.h"
#include "features/offers/endless/EndlessSalePopup.h"
#include "network/ConnectionWarnings.h"
#include "network/httpAPICommand.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "selling/sales/SaleService.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupTurns.h"

namespace Features::EndlessSale {

REGISTER_COMPONENT(EndlessSaleSideButton);

namespace {

constexpr const char* ServiceName = "EndlessSaleService";

LoadFailureTexts LoadFailures(const std::string& templateName) {
  return {Format("{0}: Couldn't find prefab named '{1}' in asset bundle!", ServiceName, templateName),
          Format("{0}: Failed To Download Bundle", ServiceName)};
}

// Endpoints other than GET_ENDLESS_POPUP are named Collect in the log.
FailureTexts RequestFailures(std::string_view endpoint) {
  return {Format("{0} - Error getting response from {1} request. ", ServiceName,
                 endpoint == httpAPICommand::GET_ENDLESS_POPUP ? "GET" : "Collect"),
          Format("{0} - Error: null object received.", ServiceName),
          Format("{0} - Error response received: ", ServiceName)};
}

}  // namespace

// ---- The side button

void EndlessSaleService::Initialize() {
  auto sale = GameState::user ? GameState::user->endlessSale : nullptr;
  if (!sale) return log::Warning("{0} - No endless data received!", ServiceName);
  if (sale->endlessSalePopupId.empty()) return;
  // exchange returns the former key. If that differs, the remembered summary belongs to another
  // sale and is dropped, so ShowPopup fetches a new one.
  if (std::exchange(POPUP_KEY, sale->endlessSalePopupId) != sale->endlessSalePopupId)
    _endlessSalePopupObjectData = nullptr;
  // GetEndlessPopupData refuses until this is set.
  _hasSale = true;
  SetupSideButton(MillisecondsUntil(sale->endDate));
}

void EndlessSaleService::SetupSideButton(std::int64_t left) {
  // A negative time means that the sale has ended, so no button is made.
  if (left < 0 || !SideButtonsManager::Instance) return;
  _buttonInstance = SideButtonsManager::Instance->CreateEndlessSaleButton();
  if (!_buttonInstance) return;
  _buttonInstance->ToggleTimer(true);
  auto remove = [] { SideButtonsManager::Instance->RemoveButton(SideButtonType::EndlessSale); };
  _buttonInstance->SetTimer(left, {.onTimerEnd = remove, .includeDays = true, .amountOfTimeParams = 2});
}

void EndlessSaleService::UpdateSideButtonNotification() {
  auto button = _buttonInstance ? _buttonInstance->Get<EndlessSaleSideButton>() : nullptr;
  // Send stores the answer right before it calls this, so the data is set.
  auto& sale = *CurrentUserEndlessSaleData;
  // Index 0 is marked whatever its type; at index 3 the mark depends on whether the front stage is
  // one to collect.
  if (button)
    button->ToggleNotification(!sale.stages.empty() && (sale.stageIndex == 0 || sale.stages.front()->type == COLLECT));
}

// ---- Opening

void EndlessSaleService::ShowPopup(const Shared<EndlessSalePopupObject>& summary, PopupOpener::Wait wait) {
  if (summary) _endlessSalePopupObjectData = summary;
  const Shared<EndlessSalePopupObject>& known = _endlessSalePopupObjectData;
  // The fetch calls ShowPopup again, but only with a summary, so it cannot come back here.
  if (!known) return GetEndlessPopupData();
  OpenPopupFromPackage(
      {.package = AssetBundleControllerType::ENDLESS_SALE,
       .templateName = ENDLESS_SALE_PREFAB_NAME,
       .request = Passing(
           Popup::New()->WithName("ENDLESS_SALE_POPUP")->WithData(known)->WithNotification(PopupShowNotification::All)),
       .wait = wait,
       .failureTexts = LoadFailures(ENDLESS_SALE_PREFAB_NAME)});
}

void EndlessSaleService::ShowPopupInside(const Ref<Object>& page, const Shared<EndlessSalePopupObject>& summary,
                                         Action<> onEnded) {
  auto place = [page, summary, onEnded](Ref<Object> loaded) {
    // The page may have closed while the bundle was loading.
    if (!page) return;
    auto popup = Object::Copy(loaded, page)->Get<EndlessSalePopup>();
    // Added before StartPopup, since a null summary makes that destroy the popup at once.
    popup->OnPopupEnd.Add(popup.Get(), [onEnded](auto&, auto&) { onEnded(); });
    popup->StartPopup(summary, EndlessSalePopup::CloseButton::Removed);
  };
  LoadTemplateFromPackage(AssetBundleControllerType::ENDLESS_SALE, ENDLESS_SALE_PREFAB_NAME, place, onEnded,
                          LoadFailures(ENDLESS_SALE_PREFAB_NAME));
}

void EndlessSaleService::GetEndlessPopupData() {
  if (!_hasSale) return UIlogic::TellOfRefusal();
  auto request = Shared<objectLogic::PopupObject>::New();
  request->object = Json::Object{{"popupKey", POPUP_KEY}};
  // Both callbacks below check the same wait, so a late result neither opens a popup nor shows a
  // message once the wait is over.
  PlayerWaits wait;
  auto show = [this, wait](const SaleService::Popups& fetched) {
    if (wait.IsOver()) return;
    // One key was asked for, so the first entry is taken; an empty list becomes a refusal.
    auto summary = fetched.empty() ? nullptr : fetched.front()->As<EndlessSalePopupObject>();
    summary ? ShowPopup(summary) : UIlogic::TellOfRefusal();
  };
  SaleService::Instance().GetPopupObjectList(SaleService::Popups{request}, show, [wait] {
    if (!wait.IsOver()) http::TellOfLostConnection();
  });
}

// ---- The server

void EndlessSaleService::SendGetRequest(Action<Answer> onAnswer, Action<> onError) {
  Send(httpAPICommand::GET_ENDLESS_POPUP, std::move(onAnswer), std::move(onError));
}

void EndlessSaleService::SendCollectRequest(Action<Answer> onAnswer, Action<> onError) {
  auto take = [onAnswer](Answer answer) {
    // Done here and not in the popup, so the button also goes when the popup has closed before the
    // answer.
    if (answer->userEndlessSale->type == FINISH && SideButtonsManager::Instance)
      SideButtonsManager::Instance->RemoveButton(SideButtonType::EndlessSale);
    onAnswer(answer);
  };
  Send(httpAPICommand::COLLECT_ENDLESS_POPUP_STAGE, take, std::move(onError));
}

void EndlessSaleService::Send(const char* endpoint, Action<Answer> onAnswer, Action<> onError) {
  auto body = std::make_shared<EndlessSaleRequestObject>();
  body->popupKey = POPUP_KEY;
  HttpProvider::PostData<EndlessSaleBaseDataObject>(endpoint, body, http::requestType::Cached)
      ->onResult([=, this](Answer answer, std::shared_ptr<objectLogic::HttpAPIError> error) {
        // An answer without userEndlessSale counts as a failure, which lets the receivers read it
        // without a test.
        if (!IsGoodAnswer(endpoint, answer.get(), error.get(), RequestFailures(endpoint)) || !answer->userEndlessSale)
          return onError();
        // Has to come first: both the side button's mark and the popup's cards are drawn from
        // this. A failed request leaves the former data in place.
        CurrentUserEndlessSaleData = answer->userEndlessSale;
        UpdateSideButtonNotification();
        onAnswer(answer);
      })
      ->Send();
}

// ---- Buying

Shared<EndlessSaleStoreObject> EndlessSaleService::DescribePurchase() const {
  auto& sale = CurrentUserEndlessSaleData;
  auto offer = sale && !sale->stages.empty() ? sale->stages.front()->storeItem : nullptr;
  // Null stands for nothing to buy: no answer yet, no stages left, or a front stage without a
  // product ID.
  if (!offer || offer->IAPProductID.empty()) return nullptr;
  auto item = Shared<EndlessSaleStoreObject>::New();
  item->pupupID = POPUP_KEY;
  item->storeItemName = offer->storeItemName;
  item->voraCoinsStr = offer->voraCoinsStr;
  item->IAPProductID = offer->IAPProductID;
  item->isDynamicPrice = offer->isDynamicPrice;
  item->priceAtCurrency = offer->priceAtCurrency;
  item->currency = offer->currency;
  item->id = offer->storeItemId;
  item->endlessSaleId = sale->endlessSaleId;
  item->pathId = sale->pathId;
  item->stageIndex = sale->stageIndex;
  return item;
}

void EndlessSaleService::VerifyEndlessSaleItem(Action<PaymentStatus> onEnd) {
  // The purchase is described now and not when start runs, so an answer in between does not change
  // which stage is bought.
  auto start = [item = DescribePurchase()](IAPManager& store) {
    if (!item) return false;
    item->IAP = store.GetIAP(item->IAPProductID);
    store.SetProductId(-1, item->IAPProductID);
    return store.verifyPurchase(item);
  };
  Buy({.start = start,
       .isSoldOnce = true,
       .onBought = [onEnd](const IAPManager::Answer&) { onEnd(PaymentStatus::succeded); },
       .onFailed = [onEnd] { onEnd(PaymentStatus::failed); }});
}

}  // namespace Features::EndlessSale
