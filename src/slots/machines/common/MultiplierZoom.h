// The camera's leap at a win multiplier.
#pragma once

#include "engine/motion/Tween.h"

namespace engine {
class Camera;
}

class MultiplierZoom {
 public:
  void Leap();
  void Return();
  void Restore();  // at once: the camera outlives the machine

 private:
  void ZoomTo(float size, double seconds);

  engine::Ref<engine::Camera> mainCamera;
  engine::Tween _zoom;
};
