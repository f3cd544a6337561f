// The endless sale's side button, its way onto the screen, and all that it asks of the server.
#pragma once

#include "core/OfLogin.h"
#include "kit/OpenPopupCommand.h"
#include "player/buttons/SideButtonBase.h"
#include "records/offers/EndlessSaleRecords.h"
#include "records/store/PurchaseRecords.h"

namespace Features::EndlessSale {

// Wears a mark while there is something for free.
class EndlessSaleSideButton : public SideButtonBase {
 public:
  void ToggleNotification(bool isShown) { notificationObject->SetActive(isShown); }

 private:
  Ref<Object> notificationObject;
  BOOST_DESCRIBE_CLASS(EndlessSaleSideButton, (SideButtonBase), (), (), (notificationObject))
};

class EndlessSaleService : public VoraSingleton<EndlessSaleService> {
 public:
  using Answer = std::shared_ptr<EndlessSaleBaseDataObject>;
  static constexpr const char* ENDLESS_SALE_PREFAB_NAME = "EndlessSale_Popup";
  static inline Shared<UserEndlessSaleData> CurrentUserEndlessSaleData;  // of the latest answer

  void Initialize();
  void ShowPopup(const Shared<EndlessSalePopupObject>& summary = nullptr,
                 PopupOpener::Wait wait = PopupOpener::Wait::AfterTap);
  // Of the news feed.
  void ShowPopupInside(const Ref<Object>& page, const Shared<EndlessSalePopupObject>& summary, Action<> onEnded);

  void SendGetRequest(Action<Answer> onAnswer, Action<> onError);
  void SendCollectRequest(Action<Answer> onAnswer, Action<> onError);
  void VerifyEndlessSaleItem(Action<PaymentStatus> onEnd);  // buys the present stage

 private:
  void SetupSideButton(std::int64_t left);
  void UpdateSideButtonNotification();
  void GetEndlessPopupData();
  void Send(const char* endpoint, Action<Answer> onAnswer, Action<> onError);
  Shared<EndlessSaleStoreObject> DescribePurchase() const;

  std::string POPUP_KEY = "popup:420_mobile";
  OfLogin<bool> _hasSale;
  Ref<SideButtonBase> _buttonInstance;
  OfLogin<Shared<EndlessSalePopupObject>> _endlessSalePopupObjectData;
};

}  // namespace Features::EndlessSale
