// The reels of Thorn & Rose. Their link bonus keeps its own sticky coins.
#pragma once

#include "slots/machines/common/AnticipatingReel.h"

class SlotReel_1167 : public AnticipatingReel {
  Ref<Object> StartAnticipation(bool isJackpot) override;
  void StopAnticipation() override;
  void checkForStickySymbols() override {}
  void checkForLinkedFeatureStickySymbols() override {}
  void TellAnticipator(std::string_view trigger) const;
};

class SlotOverrides_1167 : public ReelFactory {
  Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1167>(); }

  BOOST_DESCRIBE_CLASS(SlotOverrides_1167, (ReelFactory), (), (), ())
};
