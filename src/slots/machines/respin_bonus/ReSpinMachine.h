// The base of the machines whose bonus is the ReSpinJackpotBonus.
#pragma once

#include "slots/engine/SlotCallbacks.h"

class ReSpinMachine : public SlotCallbacks {
 protected:
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;

  BOOST_DESCRIBE_CLASS(ReSpinMachine, (SlotCallbacks), (), (), ())
};
