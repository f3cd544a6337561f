// Lotus Pond: a plain machine with a pond of flowers to pick from.
#pragma once

#include "slots/engine/SlotCallbacks.h"

class SlotGame_1143 : public SlotCallbacks {
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;

  BOOST_DESCRIBE_CLASS(SlotGame_1143, (SlotCallbacks), (), (), ())
};
