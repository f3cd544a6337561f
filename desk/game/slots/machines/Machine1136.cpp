// Diamond Dig: its coins are diamonds, and free spins have more of them.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {
namespace {

struct DiamondDig : HoldAndSpin {
  DiamondDig()
      : HoldAndSpin({.id = 1136,
                     .title = "Diamond Dig",
                     .unlockLevel = 9,
                     .lines = 25,
                     .symbols = UsualSymbols({UsualCoins}),
                     .payPercent = 93,
                     .bigWinFrom = 4,
                     .freeSpins = {{6}},
                     .leastJackpotBet = 0.5}) {}

  void Arrange(Round& round) const override { AddCoins(round, 10); }
};
REGISTER_MACHINE(DiamondDig);

}  // namespace
}  // namespace desk::slots
