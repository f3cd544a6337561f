#include "slots/machines/1145/SlotGame_1145.h"

#include "engine/content/Describe.h"
#include "records/slots/MachineFeatureRecords.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(SlotGame_1145);

namespace UIlogic {

REGISTER_COMPONENT(Jackpot_1145);

void Jackpot_1145::OnCreated() {
  if (Slot::instance) Slot::instance->OnJackpotStart();
}

// A bare amount is not counted up: the first press shows it.
void Jackpot_1145::Read(const AnyData& data) {
  CountedJackpot::Read(data);
  AnimateAmountOnStart = !data.As<std::int64_t>() && !data.As<objectLogic::ProgressBar>();
}

}  // namespace UIlogic
