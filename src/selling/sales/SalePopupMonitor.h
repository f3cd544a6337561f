// Tells the server how the player treats a sale: seen, clicked, bought, given up.
#pragma once

#include "selling/sales/SaleNames.h"

using objectLogic::PopupMonitorActionID;

namespace DynamicPopups::SalePopup::General {

class SalePopupMonitor {
 public:
  // Without a row, the sale's first one is named.
  static void EmitMonitorPopup(PopupMonitorActionID action, const SalePtr& sale, const PriceRow& row,
                               const SalePrices& prices);
  // The same of a sale that has a monitor and a row, whatever its type.
  static void Emit(PopupMonitorActionID action, const SalePtr& sale, PriceRow row, const SalePrices& prices = {});
};

}  // namespace DynamicPopups::SalePopup::General
