// Reels whose held symbols lie above everything else on the machine.
#pragma once

#include "slots/machines/common/AnticipatingReel.h"

class SlotReel_1164 : public SlotReel {
  void checkForStickySymbols() override;
  void checkForLinkedFeatureStickySymbols() override;
  void LiftCopies();

  BOOST_DESCRIBE_CLASS(SlotReel_1164, (SlotReel), (), (), ())
};

class SlotOverrides_1164 : public ReelFactory {
  Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1164>(); }

  BOOST_DESCRIBE_CLASS(SlotOverrides_1164, (ReelFactory), (), (), ())
};
