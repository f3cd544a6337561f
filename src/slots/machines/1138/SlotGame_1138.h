// Sugar Peaks: free spins pay double, and the camera leaps at the multiplier.
#pragma once

#include "engine/motion/Tween.h"
#include "slots/machines/respin_bonus/ReSpinMachine.h"

namespace engine {
class Camera;
}

class SlotGame_1138 : public ReSpinMachine {
  void OnFreeSpinsStart(int, bool) override { FreeSpinsWrapper->SetActive(true); }
  void OnFreeSpinsEnd() override { FreeSpinsWrapper->SetActive(false); }
  void OnShowWinMultiplier() override;
  void OnShowWinMultiplierComplete() override;
  void ZoomTo(float size, double seconds);

  Ref<Object> FreeSpinsWrapper;
  Ref<Camera> mainCamera;
  float orignalOrthographicSize = 0;
  Tween _zoom;

  BOOST_DESCRIBE_CLASS(SlotGame_1138, (ReSpinMachine), (), (), (FreeSpinsWrapper))
};
