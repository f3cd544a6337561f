// Reels whose glow is made for each anticipation, and goes with it.
#pragma once

#include "slots/machines/common/AnticipatingReel.h"

class SlotReel_1163 : public AnticipatingReel {
  void StopAnticipation() override;
  BOOST_DESCRIBE_CLASS(SlotReel_1163, (AnticipatingReel), (), (), ())
};

class SlotOverrides_1163 : public ReelFactory {
  Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1163>(); }
  BOOST_DESCRIBE_CLASS(SlotOverrides_1163, (ReelFactory), (), (), ())
};
