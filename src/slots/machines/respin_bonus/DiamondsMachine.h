// A machine whose free spins begin with a show of diamonds being added. The reels wait for its end.
#pragma once

#include "engine/text/Text.h"
#include "slots/machines/respin_bonus/ReSpinMachine.h"

class DiamondsMachine : public ReSpinMachine {
 protected:
  void ShowDiamonds(double delay, double countSeconds, Action<> onDone = {});

  Ref<Text> AddedDiamondsCounter;
  Ref<Object> AddedDiamondsSprite, FreeSpinsWrapper;

  BOOST_DESCRIBE_CLASS(DiamondsMachine, (ReSpinMachine), (),
                       (AddedDiamondsCounter, AddedDiamondsSprite, FreeSpinsWrapper), ())
};
