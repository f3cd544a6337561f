// What may follow a purchase.
#pragma once

#include "core/BasicCommand.h"
#include "selling/sales/SaleNames.h"

namespace objectLogic {

// Fetches the next stage of the sale that was bought, or its up-sale.
class CheckForNextSaleCommand : public BasicCommand<> {
 public:
  CheckForNextSaleCommand& With(SalePtr sale);

 private:
  void InternalExecute() override;
  SalePtr _sale;
};

// Queues a sale ahead of all other sales, if it is valid.
class ShowSaleCommand : public BasicCommand<> {
 public:
  ShowSaleCommand& With(SalePtr sale);

 private:
  void InternalExecute() override;
  SalePtr _sale;
};

}  // namespace objectLogic

namespace Vora::Features {

// Offers the wheel of payments to a player who has one coming.
class CheckForWheelOfPaymentsCommand : public BasicCommand<> {
  void InternalExecute() override;
};

}  // namespace Vora::Features

using objectLogic::CheckForNextSaleCommand;
using objectLogic::ShowSaleCommand;
using Vora::Features::CheckForWheelOfPaymentsCommand;
