/*
 * Registers the records of the running tournament and of the hall that lists them all.
 */
#include "records/tournaments/TournamentRecords.h"

namespace objectLogic {

REGISTER_RECORD(TournamentInitRequest);
REGISTER_RECORD(TournamentPlayer);
REGISTER_RECORD(TournamentPlayerPrize);
REGISTER_RECORD(TournamentResponse);
REGISTER_RECORD(GameID);
REGISTER_RECORD(TournamentsHall);
REGISTER_RECORD(TournamentsHallResponse);

}  // namespace objectLogic
