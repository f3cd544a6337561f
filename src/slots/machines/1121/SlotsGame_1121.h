// Totem Thunder: the long symbols that the server marks turn wild when the reels have stopped.
#pragma once

#include "slots/engine/SlotCallbacks.h"

namespace objectLogic {
struct LongSymbol;
}

class SlotsGame_1121 : public SlotCallbacks {
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) override;
  bool TurnWild(int reelKey, const objectLogic::LongSymbol& pole);
  void PlayWildSound();

  int lastSound = 0;

  BOOST_DESCRIBE_CLASS(SlotsGame_1121, (SlotCallbacks), (), (), ())
};
