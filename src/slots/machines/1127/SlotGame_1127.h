// Big Top Lion: in free spins a wild that is two reels wide walks to where the server sends it.
#pragma once

#include "slots/machines/common/BigWildMachine.h"

class SlotGame_1127 : public WildReelMachine {
 public:
  SlotGame_1127() : WildReelMachine({.reels = 2, .dropsTo = -8}) {}

 private:
  void OnSpinBegin(const SlotWinDataPtr& data) override;

  BOOST_DESCRIBE_CLASS(SlotGame_1127, (BigWildMachine), (), (), ())
};
