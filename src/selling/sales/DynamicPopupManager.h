// Looks after the pop-up data of the login (GameManager::DynamicPopup): gives each pop-up its record, shows one, and
// keeps a validator for each sale. When they come up is in DynamicPopupTriggers.
//
//   DynamicPopupManager::ValidatePopup(sale, [](auto result, auto valid) {
//     if (valid) DynamicPopupManager::RequestShowDynamicPopup(valid, PopupManagerType::General,
//     SHOW_POPUP_STATE::OPEN);
//   });
#pragma once

#include "core/OfLogin.h"
#include "records/sales/DynamicPopup.h"
#include "records/store/PurchaseRecords.h"
#include "selling/sales/SaleNames.h"
#include "ui/Popup.h"

class DynamicPopupManager {
 public:
  static constexpr const char* PopupName = "COINS_MULTIPLE_POPUP";  // of every sale and general pop-up in the queue

  static void InitDynamicPopup(const Shared<objectLogic::DynamicPopup>& data);
  static inline Event<> OnInitialized;  // after every login
  static inline Shared<objectLogic::PopupObject> lastFoundEndlessSalePopupObjectData, lastFoundRewardPopupObjectData;
  static inline OfLogin<SalePtr> GlobalClubLeft;

  // ---- Showing. The content is a sale or a general pop-up; anything else gives no path and no request.
  static std::string GetDynamicPopupPrefabPath(const AnyData& content);
  static PopupPtr CreateDynamicPopupObject(const AnyData& content, PopupManagerType managerType);  // not queued yet
  static PopupPtr RequestShowDynamicPopup(const AnyData& content, PopupManagerType managerType,
                                          SHOW_POPUP_STATE showState, bool isProgressiveSale = false);
  static bool IsOffered(const SalePtr& sale);  // it waits in the queue, or is up

  // ---- The validators, by SalePopup::PopupKey.
  // Answers within the call, with the same sale; with none when it failed.
  static void ValidatePopup(const SalePtr& sale, Action<SaleValidatorFinishedTypes, SalePtr> finished = {});
  static SaleValidator GetPopupValidator(const std::string& key);
  static SaleValidator GetPopupValidator(int monitorId);
  static void RevalidatePopupData(const std::string& key);
  static void TryUpdateValidatePopup(const SalePtr& sale);  // its prices, from fresher data
  static void UpdateOldSaleToNewProgressive(const std::string& oldKey, const SalePtr& nextSale);

  // ---- Buying. The end is told exactly once.
  static void RequestBuyDynamicPopup(int blockIndex, const SaleValidator& validator, const SalePtr& sale,
                                     Action<PaymentStatus> onEnd = {});
  static void ClearFromPopupsIfOneTimeSale(const SalePtr& sale);
  static void ClearPopupFromListsByID(const std::string& key);

  static inline Event<const SalePtr&> OnPurchaseOneTimeSale;
  static inline Event<const SalePtr&, const SalePtr&> OnProgressiveSaleChanged;  // the old one and the next
  static inline Event<int> OnNewsFeedPopupPurposeEnded;                          // with the id of its monitor
  static void InvokeOnProgressiveSale(const SalePtr& oldSale, const SalePtr& nextSale) {
    OnProgressiveSaleChanged(oldSale, nextSale);
  }
  static void InvokeOnNewsFeedPopupPurposeEnded(int monitorId) { OnNewsFeedPopupPurposeEnded(monitorId); }

 private:
  static void convertPopupJsonToObject(objectLogic::DynamicPopup& data);
  static void convertObject(objectLogic::DynamicPopup& data, const Shared<objectLogic::PopupObject>& envelope);

  static inline OfLogin<std::map<std::string, SaleValidator>> _validators;
};
