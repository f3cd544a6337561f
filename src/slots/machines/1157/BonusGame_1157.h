// Re-spins in which every jackpot symbol sticks. Their number at the end names the jackpot.
#pragma once

#include "engine/content/Designed.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Routine.h"
#include "slots/machines/common/ReSpinRound.h"
#include "slots/machines/common/StickySymbol.h"

class Slot;
class SlotGame_1157;

class BonusGame_1157 : public Designed {
 public:
  // Comes before all else here, as it sets the machine and the slot that the other methods use
  // unchecked.
  void InitBonusGame(Ref<SlotGame_1157> machine);
  // For when the reels of a re-spin stand. It goes by the answer that setResult has stored.
  void OnSpinDone();

 private:
  void Rest();
  void spin();
  Routine SpinInSight();
  void setResult(ReSpinRound::Answer answer);
  bool checkForStickySymbols(const std::vector<objectLogic::Cell>& cells);  // true when any of them counts
  void StickJackpotsOf(const Grid<int>& grid);
  // Does nothing for a cell that has its symbol already.
  void createStickySymbol(objectLogic::Cell cell);
  void updateStickySymbolCountOnLastSymbol();
  // True stops the music, false starts it.
  void toggleBonusGameSound(bool disableSound);
  void showEndFeature();
  Routine OpenSummary();
  void unloadBonus();

  Ref<Object> BonusGameSummryPopup, StickyContainer_TEMPLATE, TextCanvasObject_TEMPLATE;
  SoundClipPtr JackpotReSpin_First, JackpotReSpin_AboveWater, JackpotReSpin_UnderWater, GameAwardSound;
  float minScale = 1, maxScale = 1, duration = 3;  // of the counter's pulse
  int loops = 2;
  Ease easeType = Ease::InOutSine;

  Ref<SlotGame_1157> slotGame_1157;
  Ref<Slot> slot;
  ReSpinRound _round;
  ReSpinRound::Answer results;  // none: the last re-spin has failed
  // By cell, so none counts twice. Its size is the number on the counter.
  std::map<objectLogic::Cell, StickySymbol> stickySlotSymbols;
  // The root of the symbol laid last, and the counter that hangs on it. Both are empty until a
  // first jackpot sticks.
  Ref<Object> _newest, textCanvasObject;

  // Boost.Describe knows only the members named here, so a new field for the designer has to be
  // added to the list.
  BOOST_DESCRIBE_CLASS(BonusGame_1157, (Designed), (), (),
                       (BonusGameSummryPopup, StickyContainer_TEMPLATE, TextCanvasObject_TEMPLATE, JackpotReSpin_First,
                        JackpotReSpin_AboveWater, JackpotReSpin_UnderWater, GameAwardSound, minScale, maxScale,
                        duration, loops, easeType))
};
