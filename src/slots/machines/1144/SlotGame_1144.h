// Clover Sevens: bulbs and jackpot icons, and a bar of coins that earns a wheel.
#pragma once

#include "slots/machines/common/BulbMachine.h"

class SlotGame_1144 : public SevensMachine {
  BOOST_DESCRIBE_CLASS(SlotGame_1144, (SevensMachine), (), (), ())
};
