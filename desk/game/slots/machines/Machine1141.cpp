// Pirate Plunder: few free spins, with many more coins.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {
namespace {

struct PiratePlunder : HoldAndSpin {
  PiratePlunder()
      : HoldAndSpin({.id = 1141,
                     .title = "Pirate Plunder",
                     .unlockLevel = 27,
                     .symbols = UsualSymbols({UsualCoins}),
                     .payPercent = 78,
                     .bigWinFrom = 4,
                     .freeSpins = {{5}}}) {}

  void Arrange(Round& round) const override { AddCoins(round, 7); }
};
REGISTER_MACHINE(PiratePlunder);

}  // namespace
}  // namespace desk::slots
