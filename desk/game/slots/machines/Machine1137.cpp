// Dragon Keep: coins that stay, and huge symbols in free spins.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {
namespace {

// The wild comes first here, and the scatter is 12.
std::vector<Symbol> Symbols() {
  auto symbols = UsualSymbols();
  for (Symbol& symbol : symbols) symbol.number = symbol.kind == SymbolKind::Wild ? 1 : symbol.number + 1;
  symbols.push_back(HoldAndSpin::UsualCoins);
  return symbols;
}

REGISTER_MACHINE(HoldAndSpin,
                 {.id = 1137,
                  .title = "Dragon Keep",
                  .unlockLevel = 17,
                  .ribbon = "ONFIRE",
                  .lines = 25,
                  .symbols = Symbols(),
                  .payPercent = 70,
                  .bigWinFrom = 4,
                  .freeSpins = {{6}}},
                 HoldAndSpin::HugeSymbols);

}  // namespace
}  // namespace desk::slots
