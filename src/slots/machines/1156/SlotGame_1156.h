// Moonlit Panda: in free spins every win sticks, and the other cells turn again.
#pragma once

#include "slots/machines/common/StickyMachine.h"

class SlotGame_1156 : public StickyMachine {
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;

  BOOST_DESCRIBE_CLASS(SlotGame_1156, (StickyMachine), (), (), ())
};
