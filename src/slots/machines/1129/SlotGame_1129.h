// Elf Workshop: a wheel gives jackpots or free spins, some of them with a wild reel.
#pragma once

#include "slots/machines/common/BigWildMachine.h"

class SlotGame_1129 : public WildReelMachine {
 public:
  SlotGame_1129() : WildReelMachine({.reels = 1, .dropsTo = -9, .notRemoveOnSpin = true}) {}

  BOOST_DESCRIBE_CLASS(SlotGame_1129, (BigWildMachine), (), (), ())
};
