// The last that the server has said about the league, for players of the new protocol.
#pragma once

#include "core/VoraSingleton.h"
#include "records/league/LeagueRecords.h"

class LeagueOfStarsModel : public VoraSingleton<LeagueOfStarsModel> {
 public:
  using Challenges = Shared<objectLogic::LeagueChallengesData>;
  using Rankings = std::vector<Shared<objectLogic::LeagueOfStarsRanking>>;

  static bool UsesNewAPI();
  // The error text of a record. That no league runs is none.
  static std::string ErrorOf(const convertableObjects* record);

  void UpdateLeagueOfStarsData(const objectLogic::LeagueOfStarsData& data);
  void UpdateLeagueChallengesData(Challenges challenges) { _leagueChallengesData = std::move(challenges); }

  const Challenges& LeagueChallengesData() const { return _leagueChallengesData; }
  const Rankings& PlayerRankings() const { return _playerRankings; }
  int GetLeagueCounter() const;                // -1 without data
  std::int64_t GetLeagueDurationTime() const;  // milliseconds until its end; -1 without data
  bool IsLeagueActive() const { return GetLeagueDurationTime() > 0; }

 private:
  Challenges _leagueChallengesData;
  Rankings _playerRankings;
};
