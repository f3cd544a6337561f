/*
 * Sends the request that joins a machine's tournament. The static entry takes the id from the open
 * machine and runs the command, which posts the id and handles nothing but an error.
 */
#include "features/tournaments/RequestTournamentUpdateCommand.h"

#include "core/log.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/slots/GameDataRecords.h"
#include "records/tournaments/TournamentRecords.h"
#include "slots/engine/Slot.h"

namespace Vora::Tournaments {

// Does nothing when no machine is open or its settings aren't there yet, so a timer may call it at
// any moment.
void RequestTournamentUpdateCommand::ForOpenMachine() {
  if (auto machine = Slot::instance; machine && machine->Settings)
    New<RequestTournamentUpdateCommand>()->With(machine->Settings->tournamentGameId).Execute();
}

void RequestTournamentUpdateCommand::InternalExecute() {
  // 0 is the value the id has until With is called.
  if (tournamentGameId == 0) return log::Error("No game Id provided for RequestTournamentUpdateCommand");
  constexpr bool CanBeSentTwice = true;  // the one that is under way may be for the machine before
  HttpProvider::PostData<convertableObjects>(httpAPICommand::JOIN_SLOTS_TOURNAMENT,
                                             std::make_shared<objectLogic::TournamentInitRequest>(tournamentGameId),
                                             http::requestType::Regular, CanBeSentTwice)
      ->disableRetry()
      ->disableNetworkPopup()
      ->onResult([](std::shared_ptr<convertableObjects>, std::shared_ptr<objectLogic::HttpAPIError> error) {
        // A failure is only logged; with retry and network pop-up turned off, the player isn't
        // disturbed by it.
        if (error) log::logMsg(LogLevel::Error, error->ToString(), "HTTP_getTournamentData: ");
      })
      ->Send();
}

}  // namespace Vora::Tournaments
