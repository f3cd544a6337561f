/*
 * Registers the records of a visit to a machine, from the opening request to the bets, pays and
 * scripted spins.
 */
#include "records/slots/GameDataRecords.h"

namespace objectLogic {

REGISTER_RECORD(SlotsInitGameRequest);
REGISTER_RECORD(PayList);
REGISTER_RECORD(PayTableList);
REGISTER_RECORD(WheelWedge);
REGISTER_RECORD(BetOption);
REGISTER_RECORD(SpecialBetOptions);
REGISTER_RECORD(SlotsChangeBetRequest);
REGISTER_RECORD(ScriptedSpin);
REGISTER_RECORD(adminScriptedSpins);
REGISTER_RECORD(adminScriptedSpinsReq);
REGISTER_RECORD(SlotsInitGameResponse);

}  // namespace objectLogic
