/*
 * Fills in the endpoint and body of the tournament's HTTP requests, and wraps the status request
 * in a job that hands the answer to the service. Join and status send the bare request, while the
 * player request adds a group id, which must be given through WithGroupId before it is executed.
 */
#include "features/survivor/TournamentRoyalRequests.h"

#include "features/survivor/TournamentRoyalService.h"
#include "network/NobodyWaits.h"
#include "network/httpAPICommand.h"

namespace Vora::TournamentRoyal {

REGISTER_RECORD(TournamentRoyalRequest, LeftOutWhenAbsent("TR_group_id"));

std::string HttpTournamentRoyalJoinCommand::EndPoint() const {
  return httpAPICommand::TOURNAMENT_ROYAL_JOIN;
}

std::string HttpTournamentRoyalStatusCommand::EndPoint() const {
  return httpAPICommand::TOURNAMENT_ROYAL_STATUS;
}

std::string HttpTournamentRoyalPlayerCommand::EndPoint() const {
  return httpAPICommand::TOURNAMENT_ROYAL_STATUS;
}

void HttpTournamentRoyalJoinCommand::ModifyHttpRequest(const Request& request) {
  request->SetData(std::make_shared<TournamentRoyalRequest>());
}

void HttpTournamentRoyalStatusCommand::ModifyHttpRequest(const Request& request) {
  request->SetData(std::make_shared<TournamentRoyalRequest>());
}

HttpTournamentRoyalPlayerCommand& HttpTournamentRoyalPlayerCommand::WithGroupId(std::string groupId) {
  _groupId = std::move(groupId);
  return *this;
}

void HttpTournamentRoyalPlayerCommand::ModifyHttpRequest(const Request& request) {
  auto body = std::make_shared<TournamentRoyalRequest>();
  // Assigning makes the field present even if the id is empty, so the caller has to check for that
  // first.
  body->TR_group_id = _groupId;
  request->SetData(body);
}

Job InitializeTournamentRoyalCommand::InternalExecute() {
  NobodyWaits unseen;
  auto start = [this](const std::shared_ptr<TournamentRoyalStatus>& status) {
    // The service takes the status before the job completes, so whoever waits for the job finds
    // the model updated.
    Guard("starting the survivor tournament", [&] { Service().Initialize(status); });
    _job.Complete();
  };
  New<HttpTournamentRoyalStatusCommand>()
      ->WithResponseHandler({this, start})
      .WithErrorHandler({this, [this] { _job.Kill(); }})
      .Execute();
  return _job;
}

}  // namespace Vora::TournamentRoyal
