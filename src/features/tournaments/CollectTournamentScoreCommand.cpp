/*
 * Claims the score of one tournament, named by its id, through the shared Collect helper. The
 * outcome goes to the caller's callbacks, and the log texts for each kind of failure are prepared
 * up front.
 */
#include "features/tournaments/CollectTournamentScoreCommand.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "kit/Collect.h"
#include "network/httpAPICommand.h"
#include "records/sales/PrizePopups.h"

void CollectTournamentScoreCommand::InternalExecute() {
  std::string name = "CollectTournamentScoreCommand: ", endpoint = httpAPICommand::COLLECT_TOURNANET_SCORE;
  // An empty id names no tournament, so the command fails at once and sends nothing.
  if (_uniqID.empty()) {
    log::Error(name + Format("Error on command type {0}, 'uniqID' is NULL or EMPTY!", endpoint));
    return _onError();
  }
  Collect<objectLogic::VoraCoinsWin>(
      {.endpoint = endpoint,
       .body = std::make_shared<objectLogic::UniqueIdData>(_uniqID),
       .untilPaid = true,
       .isTappedFor = true,
       .pay = _onResponse,
       .onFailed = _onError,
       .failureTexts = {name + Format("HTTP Error on command type {0} uniqId  = {1}! ex -> ", endpoint, _uniqID),
                        name + "NULL response " + endpoint, name + "Error in response " + endpoint + ", ex -> "}});
}
