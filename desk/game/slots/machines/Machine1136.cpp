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
                     .payPercent = 108,
                     .bigWinFrom = 4,
                     .freeSpins = {{6}},
                     .jackpot = JackpotKind::Personal,
                     .jackpotBets = {5, 12, 50, 250},
                     .leastJackpotBet = 1}) {}

  void Arrange(Round& round) const override { AddCoins(round, 10); }
};
REGISTER_MACHINE(DiamondDig);

}  // namespace
}  // namespace desk::slots
