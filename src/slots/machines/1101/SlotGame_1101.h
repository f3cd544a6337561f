// Sapphire Lamp: the reels that win the bonus give way to the lamp.
#pragma once

#include "engine/motion/Animator.h"
#include "slots/engine/SlotCallbacks.h"

class SlotGame_1101 : public SlotCallbacks {
  void OnSlotReady() override;
  void OnAnimatingBonusSymbol() override;
  void ShowLamp(int reelKey, bool isShown);

  std::vector<Ref<Animator>> SymbolBonusAnim;  // one for each reel

  BOOST_DESCRIBE_CLASS(SlotGame_1101, (SlotCallbacks), (), (), (SymbolBonusAnim))
};
