// What the server is told of how players treat its sales: seen, clicked, bought, dismissed.
//
//   auto report = std::make_shared<PopupMonitor>(whichMachine, sale->monitor, price);
//   socketProvidor::emitSocket(socketAPIcommand::MONITOR_POP_UP, report, socketDelegateEnum::MONITOR_POP_UP);
#pragma once

#include "records/convertableObjects.h"

namespace objectLogic {

struct coinsMultiplePrice;

BOOST_DEFINE_ENUM_CLASS(PopupMonitorActionID, IMPRESSION, CLICK, BUY, CANCEL)

// The server's own tag on a pop-up. It goes back with the action filled in.
struct Monitor {
  int id = 0;
  std::string name, salesType;
  PopupMonitorActionID action = PopupMonitorActionID::IMPRESSION;
  std::string popupImportance, pricingType, popupKey;
  std::vector<std::string> priceIndexDescription, priceDiscountDescription;  // for each price
  std::string location;                                                      // where the pop-up was asked for
  BOOST_DESCRIBE_CLASS(Monitor, (),
                       (id, name, salesType, action, popupImportance, pricingType, popupKey, priceIndexDescription,
                        priceDiscountDescription, location),
                       (), ())
};

// The machine in which it happened.
struct PopupMonitorMoreData {
  int slotsID = 0;
  std::string slotsFeatureKey;
  BOOST_DESCRIBE_CLASS(PopupMonitorMoreData, (), (slotsID, slotsFeatureKey), (), ())
};

// Coins that were offered, and the product of the store that brings them.
struct actualPrizeData {
  std::string voraCoinsStr, productID;
  BOOST_DESCRIBE_CLASS(actualPrizeData, (), (voraCoinsStr, productID), (), ())
};

struct PopupMonitor : convertableObjects {
  PopupMonitor() = default;
  PopupMonitor(Shared<PopupMonitorMoreData> moreData, Shared<::objectLogic::Monitor> monitor,
               Shared<coinsMultiplePrice> price)
      : MoreData(std::move(moreData)), Monitor(std::move(monitor)), PopupPrice(std::move(price)) {}

  Shared<PopupMonitorMoreData> MoreData;  // none in the lobby
  Shared<::objectLogic::Monitor> Monitor;
  Shared<coinsMultiplePrice> PopupPrice;                            // the chosen one, or else the first
  std::optional<std::vector<actualPrizeData>> actualPrizeDataList;  // only of sales that are put together from modules
  BOOST_DESCRIBE_CLASS(PopupMonitor, (convertableObjects), (MoreData, Monitor, PopupPrice, actualPrizeDataList), (), ())
};

}  // namespace objectLogic
