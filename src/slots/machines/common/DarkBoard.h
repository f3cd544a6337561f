// For machines that darken the glass behind the symbols, too, while a win is shown.
#pragma once

#include "slots/engine/Slot.h"
#include "slots/engine/SlotSymbol.h"

namespace DarkBoard {

inline void Lower(Slot& slot) {
  slot.ToggleTintBackgroundMask(true);
  slot.TintAllSymbols(false);
}

inline void Lift(Slot& slot) {
  slot.ToggleTintBackgroundMask(false);
  slot.TintAllSymbols(true);
}

inline void Light(Slot& slot, const SlotWinData& line) {
  for (auto& cell : line.winPositions)
    if (auto symbol = slot.SymbolAt(cell.col, cell.row)) symbol->Tint(true);
}

}  // namespace DarkBoard
