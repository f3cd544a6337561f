// What the tournament's panel makes of the server's standings: whom it lists, what its TV plays, when it opens unasked.
#pragma once

#include "records/tournaments/TournamentRecords.h"

namespace UIlogic {

enum class TournamentTvStates {
  NONE,
  TWO_MINS_LEFT,
  ONE_MINS_LEFT,
  PLAYER_INCREASED_RANK,
  PLAYER_DECREASED_RANK,
  PLAYER_GOT_IN_THE_MONEY_ZONE,
  PLAYER_IS_GETTING_CLOSE_TO_MONEY_ZONE,
  PLAYER_IN_FIRST_PLACE,
  PLAYER_IS_IN_PLACES_TWO_TO_FIVE,
  PRIZE_POOL,
  USER_DATA
};

namespace TournamentRules {

using Entry = objectLogic::TournamentPlayer;

inline bool HasPoints(const std::optional<Entry>& player) {
  return player && player->rank > 0 && player->score > 0;
}

// None when the server calls the player ranked, but doesn't list them.
std::optional<Entry> FindLocalPlayer(const objectLogic::TournamentResponse& answer, const std::string& ownId);
std::vector<Entry> GetPlayerList(const objectLogic::TournamentResponse& answer, const std::string& ownId);
bool IsLargeMove(int fromRank, int toRank);

// Remembers what it has cheered, so as not to say it again.
class Commentator {
 public:
  using States = std::vector<TournamentTvStates>;
  States checkForTvAnimationLogic(const std::optional<Entry>& before, const Entry& now, int lastPaidRank);

 private:
  void CommentOnMove(int fromRank, int toRank, States& states);
  void CommentOnMoneyZone(int rank, int lastPaidRank, States& states);

  bool _playerGotInTheMoneyZone = false, _playerIsGettingCloseToMoneyZone = false;
  bool _playerInFirstPlace = false, _playerIsInPlacesTwoToFive = false;
};

}  // namespace TournamentRules
}  // namespace UIlogic
