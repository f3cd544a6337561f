// Stone Idol: in free spins a slab of stone slides over the turning reels, and a large multiplied win shakes the view.
#pragma once

#include "slots/machines/common/BigWildMachine.h"
#include "slots/machines/common/MultiplierZoom.h"

class SlotGame_1133 : public BigWildMachine {
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSuppliedResults() override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnShowWinMultiplier() override;
  void OnShowWinMultiplierComplete() override { _zoom.Return(); }
  void OnDestroySlot() override;

  Tween MoveWild(const Grid<int>& cells, Vec2 target);
  void HoldReels(bool isHeld);

  Ref<Object> BigWildBlackBg;

  std::int64_t winBetRatio = 0;
  MultiplierZoom _zoom;

  BOOST_DESCRIBE_CLASS(SlotGame_1133, (BigWildMachine), (), (), (BigWildBlackBg))
};
