/*
 * Builds a report on a sale from its monitor, the row concerned and the machine that is open, and
 * sends it over the socket. EmitMonitorPopup first checks the sale, and logs what is missing
 * instead of sending; Emit is the step behind it and can also be called directly.
 */
#include "selling/sales/SalePopupMonitor.h"

#include "core/log.h"
#include "network/socketProvidor.h"
#include "selling/sales/SalePopupPricesInfoProvider.h"
#include "slots/engine/Slot.h"

namespace DynamicPopups::SalePopup::General {
namespace {

// Empty when it can be reported.
std::string WhatIsMissing(const SalePtr& sale) {
  // The null check has to be first, since the later ones read the sale.
  if (!sale) return "popupData is NULL!";
  if (!sale->monitor) return "monitor: monitor is NULL!";
  if (sale->coinsMultiplePrice.empty()) return "coinsMultiplePrice: coinsMultiplePrice amount = 0";
  if (sale->type != objectLogic::PopupType::coinsMultiple)
    return "coinsMultiplePrice: Popup is not CoinsMultiple type. (" + NameOf(sale->type);
  return {};
}

Shared<objectLogic::PopupMonitorMoreData> OpenMachine() {
  if (!Slot::instance) return nullptr;
  auto machine = Shared<objectLogic::PopupMonitorMoreData>::New();
  *machine = {Slot::instance->gameId, Slot::instance->CheckSlotsFeatureKey()};
  return machine;
}

}  // namespace

void SalePopupMonitor::EmitMonitorPopup(PopupMonitorActionID action, const SalePtr& sale, const PriceRow& row,
                                        const SalePrices& prices) {
  if (auto missing = WhatIsMissing(sale); !missing.empty())
    return log::Error("SalePopupMonitor: Error emitting monitor popup event!, " + missing);
  Emit(action, sale, row, prices);
}

void SalePopupMonitor::Emit(PopupMonitorActionID action, const SalePtr& sale, PriceRow row, const SalePrices& prices) {
  // Without a row the first one is read unchecked, as is the monitor below, so a direct caller
  // must bring a sale that has them.
  if (!row) row = sale->coinsMultiplePrice.front();
  auto tag =
      Shared<objectLogic::Monitor>::New(*sale->monitor);  // a report may wait for the socket while the next is made
  tag->action = action;
  auto report = std::make_shared<objectLogic::PopupMonitor>(OpenMachine(), tag, row);
  if (prices && row) {
    auto& offered = report->actualPrizeDataList.emplace();
    // One entry for each block, in block order: three coin texts give the entries 0, 1 and 2.
    // Without prices the list stays unset.
    for (int block = 0; block < std::ssize(row->voraCoinsStrArray); ++block)
      offered.push_back({prices->GetOriginalVoraCoins(block), prices->getIapProductID(block)});
  }
  socketProvidor::emitSocket(socketAPIcommand::MONITOR_POP_UP, report, socketDelegateEnum::MONITOR_POP_UP);
}

}  // namespace DynamicPopups::SalePopup::General
