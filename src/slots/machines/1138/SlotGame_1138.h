// Sugar Peaks: free spins pay double, and the camera leaps at the multiplier.
#pragma once

#include "slots/machines/common/MultiplierZoom.h"
#include "slots/machines/respin_bonus/ReSpinMachine.h"

class SlotGame_1138 : public ReSpinMachine {
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override { FreeSpinsWrapper->SetActive(false); }
  void OnShowWinMultiplier() override { _zoom.Leap(); }
  void OnShowWinMultiplierComplete() override { _zoom.Return(); }
  void OnDestroySlot() override;

  Ref<Object> FreeSpinsWrapper;
  MultiplierZoom _zoom;

  BOOST_DESCRIBE_CLASS(SlotGame_1138, (ReSpinMachine), (), (), (FreeSpinsWrapper))
};
