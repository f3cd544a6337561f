// Diamond Dig: the mole adds a hundred diamonds before the free spins.
#pragma once

#include "slots/machines/respin_bonus/DiamondsMachine.h"

class SlotGame_1136 : public DiamondsMachine {
  void OnFreeSpinsStart(int number, bool fromStart) override;

  BOOST_DESCRIBE_CLASS(SlotGame_1136, (DiamondsMachine), (), (), ())
};
