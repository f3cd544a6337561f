// Draws the symbols that scroll by on a reel. They are decoration: what it stops on is the server's.
#pragma once

#include "core/Names.h"

class Slot;
class SlotReel;

class ReelFiller {
 public:
  void Prepare(Slot& slot, const SlotReel& reel);
  // "final": next to the result, where nothing long fits.
  int Draw(int stepsLeft, bool final);
  bool IsInsideLongSymbol() const;  // its two empty cells have not both come yet
  void GoOnFrom(int symbolIndex);

 private:
  std::optional<int> FollowUp();
  int DrawAny() const;
  bool Fits(int symbolIndex, int stepsLeft, bool final) const;

  Ref<Slot> _slot;
  Ref<const SlotReel> _reel;
  std::vector<int> cumulativeFrequencyList, cumulativeFrequencyListFreeSpins;
  int lastSelected = -1, lastSelectedTimes = 0;
};
