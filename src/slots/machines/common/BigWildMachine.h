// Machines whose free spins lay one large wild over several cells. The engine lets it dance in place of those.
#pragma once

#include "engine/basics/Grid.h"
#include "slots/engine/SlotCallbacks.h"

struct BigRandomSymbol;

class BigWildMachine : public SlotCallbacks {
 protected:
  BigRandomSymbol* StandingWild() const;  // none while there is none
  // At the height of its template, from where the caller lets it drop.
  Ref<Object> AddWild(float x, Grid<int> cells, bool notRemoveOnSpin);
  void DropWildAway(float toY);

  Ref<Object> BigWildSymbol;  // a template
  BOOST_DESCRIBE_CLASS(BigWildMachine, (SlotCallbacks), (), (BigWildSymbol), ())
};

// Its wild covers whole reels, from the one that the server names, until the first spin after the free ones.
class WildReelMachine : public BigWildMachine {
 protected:
  struct Manner {
    int reels = 1;
    float dropsTo = 0;
    bool notRemoveOnSpin = false;
  };
  explicit WildReelMachine(Manner manner) : _manner(manner) {}

  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void WalkToNamedReel();

 private:
  std::optional<int> NamedReel() const;
  Grid<int> createBigSymbolPositions(int reelKey) const;

  Manner _manner;
};
