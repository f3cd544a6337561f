/*
 * Keeps the latest league state that the server sent under the new protocol, and answers from it.
 * An update replaces challenge data and rankings together; counter and remaining time are then
 * read from the challenge data, which may be null.
 */
#include "features/league/LeagueOfStarsModel.h"

#include "core/log.h"
#include "records/GameState.h"
#include "records/User.h"

bool LeagueOfStarsModel::UsesNewAPI() {
  auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->leagueOfStarsNewServerAPI;
}

std::string LeagueOfStarsModel::ErrorOf(const convertableObjects* record) {
  // An absent error differs from this text too, and value_or makes it empty.
  return record && record->error != "no active league challenges" ? record->error.value_or("") : "";
}

void LeagueOfStarsModel::UpdateLeagueOfStarsData(const objectLogic::LeagueOfStarsData& data) {
  UpdateLeagueChallengesData(data.leagueChallengesData);
  _playerRankings = data.ranking;
}

int LeagueOfStarsModel::GetLeagueCounter() const {
  if (_leagueChallengesData) return _leagueChallengesData->leagueCounter;
  log::Error("LeagueOfStarsModel: Error getting 'leagueCounter' since 'leagueChallengesData' is NULL!");
  return -1;
}

std::int64_t LeagueOfStarsModel::GetLeagueDurationTime() const {
  if (!_leagueChallengesData) return -1;
  // Negative once the end has passed, which IsLeagueActive relies on.
  return (_leagueChallengesData->endDate.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc()) / std::chrono::milliseconds(1);
}
