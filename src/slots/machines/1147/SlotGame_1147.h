// Star Voyage: it greets with its own signals, and has huge symbols in its free spins.
#pragma once

#include "slots/machines/respin_bonus/ReSpinMachine.h"

class SlotGame_1147 : public ReSpinMachine {
  void OnPlayIntroSounds() override;
  void OnShowFreeSpinsSymbolsWin() override;

  BOOST_DESCRIBE_CLASS(SlotGame_1147, (ReSpinMachine), (), (), ())
};
