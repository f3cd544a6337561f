// Collects the prize of a tournament that has ended. One of the two handlers is called; the first shows the balance.
#pragma once

#include "core/BasicCommand.h"
#include "records/player/BalanceRecords.h"

namespace objectLogic {
struct HttpAPIError;
}

class CollectTournamentScoreCommand : public BasicCommand<> {
 public:
  using Win = std::shared_ptr<objectLogic::VoraCoinsWin>;

  CollectTournamentScoreCommand& With(std::string uniqID) { return _uniqID = std::move(uniqID), *this; }
  CollectTournamentScoreCommand& WithResponseHandler(Action<Win> handler) { return _onResponse = handler, *this; }
  CollectTournamentScoreCommand& WithErrorHandler(Action<> handler) { return _onError = handler, *this; }

 private:
  void InternalExecute() override;
  void OnAnswer(Win win, std::shared_ptr<objectLogic::HttpAPIError> error);
  void Fail(const std::string& reason);

  std::string _uniqID;
  Action<Win> _onResponse;
  Action<> _onError;
};
