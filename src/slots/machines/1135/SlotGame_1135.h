// Potion Cellar: bulbs, and free spins that begin as soon as a bottle has been drunk.
#pragma once

#include "engine/motion/Routine.h"
#include "slots/machines/common/BulbMachine.h"

class SlotGame_1135 : public BulbMachine {
  void OnFreeSpinsStart(int number, bool fromStart) override;
  Routine SpinOnceSeen();

  BOOST_DESCRIBE_CLASS(SlotGame_1135, (BulbMachine), (), (), ())
};
