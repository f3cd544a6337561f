// A chain of offers that the player works through, one stage at a time.
#pragma once

#include "records/prizes/PrizeRecords.h"
#include "records/sales/PopupMonitor.h"
#include "records/sales/PopupObject.h"
#include "records/store/FeatureStore.h"

namespace objectLogic {

// Where the player stands in it.
struct EndlessSalePlace {
  int _id = 0;
  std::string endlessSaleId, pathId;
  int stageIndex = 0, roundIndex = 0;
  std::string updatedAt;
  BOOST_DESCRIBE_CLASS(EndlessSalePlace, (), (_id, endlessSaleId, pathId, stageIndex, roundIndex, updatedAt), (), ())
};

// As the login has it.
struct EndlessSale : EndlessSalePlace {
  std::string endlessSalePopupId;  // empty: the player has none
  DateTime endDate;
  BOOST_DESCRIBE_CLASS(EndlessSale, (EndlessSalePlace), (endlessSalePopupId, endDate), (), ())
};

struct IAP;

}  // namespace objectLogic

namespace Features::EndlessSale {

inline constexpr std::string_view PURCHASE = "purchase", COLLECT = "collect", FINISH = "finish";  // types of stages

struct EndlessSalePopupObject : objectLogic::PopupObject {
  EndlessSalePopupObject() : PopupObject(objectLogic::PopupType::endlessSale) {}
  std::string type, popupKey, popupClientTitle;
  Shared<objectLogic::Monitor> monitor;
  BOOST_DESCRIBE_CLASS(EndlessSalePopupObject, (objectLogic::PopupObject), (type, popupKey, popupClientTitle, monitor),
                       (), ())
};

struct Stages {
  std::string type;
  std::string priceMobile;  // shown when the store item names no product
  float salePercentage = 0;
  int stageIndex = 0;
  std::vector<Shared<objectLogic::AvailablePrizesData>> availablePrizes;
  Shared<Vora::FeatureStore::StoreItem> storeItem;
  BOOST_DESCRIBE_CLASS(Stages, (), (type, priceMobile, salePercentage, stageIndex, availablePrizes, storeItem), (), ())
};

struct UserEndlessSaleData : convertableObjects, objectLogic::EndlessSalePlace {
  std::string type;                    // FINISH when it is over
  std::vector<Shared<Stages>> stages;  // the present one first
  BOOST_DESCRIBE_CLASS(UserEndlessSaleData, (convertableObjects, objectLogic::EndlessSalePlace), (type, stages), (), ())
};

struct ClientData {
  std::string webBgImageSrc;
  BOOST_DESCRIBE_CLASS(ClientData, (), (webBgImageSrc), (), ())
};

struct EndlessSaleRequestObject : convertableObjects {
  std::string popupKey;
  BOOST_DESCRIBE_CLASS(EndlessSaleRequestObject, (convertableObjects), (popupKey), (), ())
};

struct EndlessSaleBaseDataObject : convertableObjects {
  Shared<UserEndlessSaleData> userEndlessSale;
  Shared<ClientData> clientData;
  DateTime startDate, endDate;
  BOOST_DESCRIBE_CLASS(EndlessSaleBaseDataObject, (convertableObjects),
                       (userEndlessSale, clientData, startDate, endDate), (), ())
};

// What the purchase of a stage names to the server.
struct EndlessSaleStoreObject : convertableObjects {
  std::string pupupID, sourceType = "store", type = "endlessSale";
  std::string storeItemName, voraCoinsStr, IAPProductID;
  bool isDynamicPrice = false;
  std::string endlessSaleId, pathId;
  Decimal priceAtCurrency;
  std::string currency;
  int id = 0, stageIndex = 0;
  Shared<objectLogic::IAP> IAP;
  std::string uniqID;
  BOOST_DESCRIBE_CLASS(EndlessSaleStoreObject, (convertableObjects),
                       (pupupID, sourceType, type, storeItemName, voraCoinsStr, IAPProductID, isDynamicPrice,
                        endlessSaleId, pathId, priceAtCurrency, currency, id, stageIndex, IAP, uniqID),
                       (), ())
};

}  // namespace Features::EndlessSale
