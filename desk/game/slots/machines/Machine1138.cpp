// Sugar Peaks: free spins double every win, that of the bonus too.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {
namespace {

struct SugarPeaks : HoldAndSpin {
  SugarPeaks()
      : HoldAndSpin({.id = 1138,
                     .title = "Sugar Peaks",
                     .unlockLevel = 22,
                     .lines = 25,
                     .symbols = UsualSymbols({UsualCoins}),
                     .payPercent = 81,
                     .bigWinFrom = 4,
                     .freeSpins = {{8, 2}}}) {}
};
REGISTER_MACHINE(SugarPeaks);

}  // namespace
}  // namespace desk::slots
