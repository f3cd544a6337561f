// On the object of a machine that builds its own reels, keeps its symbols elsewhere or switches its own background.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"

class Slot;
class SlotReel;

namespace UIlogic::Main {

class SlotOverrides : public Designed {
 public:
  bool ShouldScaleSymbolsOnPoolCreation = false;  // by the scale of the reel's parent
  bool ShouldScaleToPoolParent = false;           // pooled symbols keep their local place, not that in the world
  Ref<Object> SymbolPool;                         // none: the machine makes one

  virtual Ref<SlotReel> CreateSlotReel(Slot& slot, int reelIndex) = 0;  // counted from 0
  virtual void SetBG(bool isFreeSpins) = 0;

 private:
  BOOST_DESCRIBE_CLASS(SlotOverrides, (Designed),
                       (ShouldScaleSymbolsOnPoolCreation, ShouldScaleToPoolParent, SymbolPool), (), ())
};

}  // namespace UIlogic::Main

using UIlogic::Main::SlotOverrides;
