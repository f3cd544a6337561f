// How fast reels start, turn and stop: as a developer says, else as the server says, else 1. As a component it shows
// developers how long a spin takes.
#pragma once

#include "core/Names.h"

class SlotSpinSpeedService : public Component {
 public:
  static float GetSlotInitSpinSpeed();
  static float GetSlotMidSpinSpeed();
  static float GetSlotStopSpinSpeed();

 protected:
  void OnStart() override;
  void OnDestroyed() override;

 private:
  Ref<Object> _timer;
  BOOST_DESCRIBE_CLASS(SlotSpinSpeedService, (Component), (), (), ())
};
