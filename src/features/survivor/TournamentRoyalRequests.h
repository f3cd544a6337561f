// What the game asks of the survivor tournament's host.
#pragma once

#include "network/HttpCommand.h"
#include "records/survivor/TournamentRoyalRecords.h"

namespace Vora::TournamentRoyal {

struct TournamentRoyalRequest : convertableObjects {
  std::string tournamentId = "tournamentRoyal";
  std::optional<std::string> TR_group_id;
  BOOST_DESCRIBE_CLASS(TournamentRoyalRequest, (convertableObjects), (tournamentId, TR_group_id), (), ())
};

class HttpTournamentRoyalJoinCommand : public HttpCommand<TournamentRoyalStatus> {
  std::string EndPoint() const override;
  http::requestType RequestType() const override { return http::requestType::Cached; }
  void ModifyHttpRequest(const Request& request) override;
};

class HttpTournamentRoyalStatusCommand : public HttpCommand<TournamentRoyalStatus> {
  std::string EndPoint() const override;
  bool DisableNetworkPopup() const override { return true; }
  void ModifyHttpRequest(const Request& request) override;
};

// The same endpoint tells only the players when it is given their group.
class HttpTournamentRoyalPlayerCommand : public HttpCommand<TournamentRoyalPlayerStatus> {
 public:
  HttpTournamentRoyalPlayerCommand& WithGroupId(std::string groupId);

 private:
  std::string EndPoint() const override;
  bool DisableNetworkPopup() const override { return true; }
  void ModifyHttpRequest(const Request& request) override;

  std::string _groupId;
};

// Starts the service with a fresh status.
class InitializeTournamentRoyalCommand : public JobCommand {
  Job InternalExecute() override;  // done with the answer, killed without one
};

}  // namespace Vora::TournamentRoyal
