// Joins the tournament of a machine, or asks for it again. Its standings come as a push.
#pragma once

#include "core/BasicCommand.h"

namespace Vora::Tournaments {

class RequestTournamentUpdateCommand : public BasicCommand<> {
 public:
  RequestTournamentUpdateCommand& With(int gameId) { return tournamentGameId = gameId, *this; }
  static void ForOpenMachine();

 private:
  void InternalExecute() override;

  int tournamentGameId = 0;
};

}  // namespace Vora::Tournaments

using Vora::Tournaments::RequestTournamentUpdateCommand;
