/*
 * Registers the jackpot records, so a type added to the header needs a line of its own here.
 */
#include "records/slots/JackpotRecords.h"

namespace objectLogic {

REGISTER_RECORD(personalJackpot);
REGISTER_RECORD(LinkJackpot);
REGISTER_RECORD(JackpotNumWin);
REGISTER_RECORD(personalJackpotClassicWin);
REGISTER_RECORD(JackpotObject);
REGISTER_RECORD(JackPot);
REGISTER_RECORD(JackPotUpdateClient);
REGISTER_RECORD(StaticJackpotsMultiplier);

}  // namespace objectLogic
