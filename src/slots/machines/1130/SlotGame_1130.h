// Storm Titan: during the first free spin, lightning strikes diamonds into every reel.
#pragma once

#include <array>

#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "slots/engine/SlotCallbacks.h"

class SlotGame_1130 : public SlotCallbacks {
  static constexpr std::array diamonds{100, 150, 200};

  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnFreeSpinsEnd() override;
  // The slot's waitingForAnimations stays raised until the last strike is over.
  Routine StrikeReels();

  Ref<Object> FreeSpinsWrapper, Lightning;
  Ref<Graphic> AddedBg, LightningBg;
  Ref<Text> AddedDiamondsCounter;
  // Chosen when free spins start and read at the next spin. It is not cleared afterwards, so the
  // waiting flag is what prevents a repeat.
  int diamondsToAdd = 0;

  BOOST_DESCRIBE_CLASS(SlotGame_1130, (SlotCallbacks), (), (),
                       (FreeSpinsWrapper, Lightning, AddedBg, LightningBg, AddedDiamondsCounter))
};
