// Whether a spin has won a jackpot that gets its pop-up.
#pragma once

#include "records/slots/JackpotRecords.h"
#include "records/slots/SpinRecords.h"

inline bool HasJackpot(const objectLogic::SpinResponse& answer) {
  auto& classic = answer.personalJackpotClassicWin;
  return (answer.isJackpotWin && answer.jackpotWinAmount > 0) ||
         (classic && classic->totalWin > 0 && classic->updateJackpot);
}
