// Fetches the server's pop-ups by their keys, one request at a time. Every caller is answered.
//
//   SaleService::Instance().GetSale("chase_sale", "chase", {this, &Chase::Offer});
#pragma once

#include <deque>

#include "core/VoraSingleton.h"
#include "network/HttpRequestWrapper.h"
#include "records/sales/SalePopup.h"
#include "records/sales/SaleRequests.h"

class SaleService : public VoraSingleton<SaleService> {
 public:
  using MultiPopupResponse = objectLogic::MultiPopupResponse;
  using Answer = std::shared_ptr<MultiPopupResponse>;
  using Failure = std::shared_ptr<objectLogic::HttpAPIError>;
  using Callback = Action<Answer, Failure>;
  using Popups = std::vector<Shared<objectLogic::PopupObject>>;

  // A request without keys gets an empty answer.
  void GetMultiPopup(const objectLogic::GetMultiPopupRequest& request, Callback callback);
  // Leaves out the keys that a waiting request of the same location asks for already.
  void GetMultiPopup(const std::string& location, Callback callback, std::vector<std::string> keys);

  // The present data of these pop-ups, typed. Those that can't be read are left out.
  void GetPopupObjectList(const Popups& summaries, Action<const Popups&> FinishLoadSale, Action<> onFailed = {});
  void GetPopupObjectList(const SalePtr& singleSale, Action<const Popups&> FinishLoadSale, Action<> onFailed = {});
  // None when the server has no such sale, or fails.
  void GetSale(const std::string& key, const std::string& location, Action<SalePtr> onSale);

  static void OnProgressiveSaleResponse(const SalePtr& oldSalePopup, const SalePtr& newSalePopup);

 private:
  struct PopupDataObject {
    std::vector<std::string> popupKey;
    std::string location;
    Callback callback;
  };

  bool IsRequestInProgress() const { return _request && !_request->HasEnded(); }
  bool NotInList(const std::string& location, const std::string& key) const;
  void OnResponse(const Failure& error);
  static Callback BuildResponseList(Action<const Popups&> FinishLoadSale, Action<> onFailed);

  std::deque<PopupDataObject> _popupData;
  std::shared_ptr<http::HttpRequestBase> _request;
};
