// Collects the prize of a tournament that has ended. The first handler pays it, which may be some time after a failure.
#pragma once

#include "core/BasicCommand.h"
#include "records/player/BalanceRecords.h"

class CollectTournamentScoreCommand : public BasicCommand<> {
 public:
  using Win = std::shared_ptr<objectLogic::VoraCoinsWin>;

  CollectTournamentScoreCommand& With(std::string uniqID) { return _uniqID = std::move(uniqID), *this; }
  CollectTournamentScoreCommand& WithResponseHandler(Action<Win> handler) { return _onResponse = handler, *this; }
  CollectTournamentScoreCommand& WithErrorHandler(Action<> handler) { return _onError = handler, *this; }

 private:
  void InternalExecute() override;

  std::string _uniqID;
  Action<Win> _onResponse;
  Action<> _onError;
};
