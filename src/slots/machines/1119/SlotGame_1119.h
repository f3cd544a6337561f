// Frost Crown: it opens with a little show of its own.
#pragma once

#include "slots/engine/SlotCallbacks.h"

class SlotGame_1119 : public SlotCallbacks {
  void OnSceneStart() override;
  void OnPlayIntroSounds() override;

  BOOST_DESCRIBE_CLASS(SlotGame_1119, (SlotCallbacks), (), (), ())
};
