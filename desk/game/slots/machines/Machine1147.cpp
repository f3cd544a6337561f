// Star Voyage: coins that stay, and huge symbols in free spins.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {
namespace {

struct StarVoyage : HoldAndSpin {
  StarVoyage()
      : HoldAndSpin({.id = 1147,
                     .title = "Star Voyage",
                     .unlockLevel = 34,
                     .lines = 30,
                     .symbols = UsualSymbols({UsualCoins}),
                     .payPercent = 71,
                     .bigWinFrom = 4,
                     .freeSpins = {{6}}}) {}

  void Arrange(Round& round) const override { DropHugeSymbol(round); }
};
REGISTER_MACHINE(StarVoyage);

}  // namespace
}  // namespace desk::slots
