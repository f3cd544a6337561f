// Moonlit Panda: wins that stick in free spins, and three jackpots.
#include "desk/game/slots/StickyWins.h"

namespace desk::slots {
namespace {

struct MoonlitPanda : StickyWins {
  MoonlitPanda()
      : StickyWins({.id = 1156,
                    .title = "Moonlit Panda",
                    .unlockLevel = 26,
                    .symbols = Symbols(),
                    .payPercent = 49,
                    .bigWinFrom = 4,
                    .freeSpins = {{6}},
                    .jackpot = JackpotKind::Classic,
                    .jackpotBets = {10, 50, 500}},
                   {5}) {}
};
REGISTER_MACHINE(MoonlitPanda);

}  // namespace
}  // namespace desk::slots
