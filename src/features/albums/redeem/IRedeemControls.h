// What the parts of the redeem pop-up know of the whole.
#pragma once

#include "engine/scene/Ref.h"

namespace Vora::Albums {

class StampDuplicatePodium;

class IRedeemControls {
 public:
  virtual ~IRedeemControls() = default;
  virtual int FirstClawTicketRequirement() const = 0;
  virtual int SecondClawTicketRequirement() const = 0;
  virtual int ThirdClawTicketRequirement() const = 0;
  virtual int TicketsCollected() const = 0;  // of the duplicates that are selected
  virtual int TicketsAvailable() const = 0;  // of all
  virtual const std::vector<engine::Ref<StampDuplicatePodium>>& Podiums() const = 0;
};

}  // namespace Vora::Albums
