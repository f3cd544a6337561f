#include "features/tournaments/CollectTournamentScoreCommand.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "network/HttpProvider.h"
#include "network/httpAPICommand.h"
#include "records/sales/PrizePopups.h"

namespace {

constexpr const char* _httpCommandType = httpAPICommand::COLLECT_TOURNANET_SCORE;
using CollectTournamentScoreData = objectLogic::UniqueIdData;

}  // namespace

void CollectTournamentScoreCommand::InternalExecute() {
  if (_uniqID.empty()) return Fail(Format("Error on command type {0}, 'uniqID' is NULL or EMPTY!", _httpCommandType));
  auto request = HttpProvider::PostData<objectLogic::VoraCoinsWin>(
      _httpCommandType, std::make_shared<CollectTournamentScoreData>(_uniqID), http::requestType::Cached);
  if (request->retryRequests > 0) return Fail("the command was already invoked!");
  request->onResult({this, &CollectTournamentScoreCommand::OnAnswer})->Send();
}

void CollectTournamentScoreCommand::OnAnswer(Win win, std::shared_ptr<objectLogic::HttpAPIError> error) {
  if (error)
    return Fail(Format("HTTP Error on command type {0} uniqId  = {1}! ex -> {2}", _httpCommandType, _uniqID,
                       error->ToString()));
  if (!win) return Fail(Format("NULL response {0}", _httpCommandType));
  if (!win->error.value_or("").empty())
    return Fail(Format("Error in response {0}, ex -> {1}", _httpCommandType, *win->error));
  _onResponse(win);
}

void CollectTournamentScoreCommand::Fail(const std::string& reason) {
  log::Error("CollectTournamentScoreCommand: " + reason);
  _onError();
}
