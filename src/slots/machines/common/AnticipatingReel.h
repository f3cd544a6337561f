// A reel with an anticipation frame of its own, so that several can glow at once; and what builds such reels.
//
//   class SlotOverrides_1162 : public ReelFactory {
//     Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1162>(); }
//   };
#pragma once

#include "slots/engine/SlotOverrides.h"
#include "slots/engine/SlotReel.h"

class AnticipatingReel : public SlotReel {
 public:
  static inline Event<int> OnStartAnticipationEvent;  // the reel, from 1

  void ToggleAnticipationObject() { StopAnticipation(); }

 protected:
  Ref<Object> StartAnticipation(bool isJackpot) override;
  void StopAnticipation() override;  // hides the frame and ends its sound

  Ref<Object> _anticipatorObject;  // made when it is needed and absent

  BOOST_DESCRIBE_CLASS(AnticipatingReel, (SlotReel), (), (), ())
};

class ReelFactory : public SlotOverrides {
 public:
  Ref<SlotReel> CreateSlotReel(Slot& slot, int reelIndex) override;
  void SetBG(bool isFreeSpins) override {}

 protected:
  virtual Ref<SlotReel> AddReel(Object& object);  // an AnticipatingReel

  BOOST_DESCRIBE_CLASS(ReelFactory, (SlotOverrides), (), (), ())
};
