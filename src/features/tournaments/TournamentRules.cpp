/*
 * Turns the server's standings into what the panel shows and says. GetPlayerList joins the top
 * players with a few others around the player, whom FindLocalPlayer looks up, and IsLargeMove
 * weighs a change of rank. These keep nothing between calls. The Commentator does: it compares two
 * entries, holds flags for what it has announced, and so must be given the changes in order.
 */
#include "features/tournaments/TournamentRules.h"

#include "core/log.h"
#include "engine/basics/Random.h"

namespace UIlogic::TournamentRules {
namespace {

using enum TournamentTvStates;

constexpr int NUMBER_OF_PLAYERS_TOP = 3, NUMBER_OF_PLAYERS_BOTTOM = 5;
constexpr int NUMBER_OF_RANKS_ADVANCED_BOTTOM_VALUE = 5, NUMBER_OF_RANKS_ADVANCED_MID_VALUE = 10,
              NUMBER_OF_RANKS_ADVANCED_TOP_VALUE = 20;
constexpr int RANK_VALUE_MID = 50, RANK_VALUE_TOP = 200;
constexpr int RanksNearTheMoney = 10, NoBound = std::numeric_limits<int>::max();

Entry CreateLocalPlayerDataObj(const std::string& ownId) {
  return {.id = ownId, .rank = Entry::Unranked, .score = Entry::Unranked};
}

// In the order of their ranks, the bounds left out.
std::vector<Entry> RankedBetween(std::vector<Entry> players, int above, int below) {
  // Bounds of 3 and 40 keep ranks 4 to 39. The list is a copy, so erasing and sorting don't touch
  // the caller's.
  std::erase_if(players, [&](auto& player) { return player.rank <= above || player.rank >= below; });
  std::ranges::stable_sort(players, {}, &Entry::rank);
  return players;
}

void AppendFirstFew(std::vector<Entry>& list, const std::vector<Entry>& more) {
  // The min keeps the range inside a short list: of three players it takes three, not five.
  list.insert(list.end(), more.begin(), more.begin() + std::min<int>(std::ssize(more), NUMBER_OF_PLAYERS_BOTTOM));
}

void AppendLastFew(std::vector<Entry>& list, const std::vector<Entry>& more) {
  list.insert(list.end(), more.end() - std::min<int>(std::ssize(more), NUMBER_OF_PLAYERS_BOTTOM), more.end());
}

}  // namespace

std::optional<Entry> FindLocalPlayer(const objectLogic::TournamentResponse& answer, const std::string& ownId) {
  // -1 marks a player without a rank. They get a made-up entry, so that the panel still has a row
  // for them.
  if (answer.currPlayerIndex == -1) return CreateLocalPlayerDataObj(ownId);
  // value() throws when the answer has no players, so test for them before calling.
  for (auto* list : {&answer.players.value(), &answer.topPlayers})
    if (auto own = std::ranges::find(*list, ownId, &Entry::id); own != list->end()) return *own;
  return {};
}

std::vector<Entry> GetPlayerList(const objectLogic::TournamentResponse& answer, const std::string& ownId) {
  auto list = answer.topPlayers;
  std::ranges::stable_sort(list, {}, &Entry::rank);
  // Ranks 1 to 3 come from topPlayers alone; left in here, they would be listed twice.
  auto others = RankedBetween(answer.players.value(), NUMBER_OF_PLAYERS_TOP, NoBound);
  auto own = FindLocalPlayer(answer, ownId);
  // The list then holds just the top players.
  if (!own) {
    log::Error("Error on TournamentController > setPlayersLogic(), ex: the player is not listed");
  } else if (answer.currPlayerIndex == -1) {
    // An unranked player stands below the last five: of 100 players, ranks 1 to 3, 96 to 100, then
    // their own row.
    AppendLastFew(list, others);
    list.push_back(*own);
  } else if (std::ranges::count(list, ownId, &Entry::id)) {
    // The player is already among the top ones, so the next five follow: ranks 1 to 8.
    AppendFirstFew(list, others);
  } else {
    // At rank 40 this adds 35 to 39, then the player, then 41 to 45. Fewer neighbours simply make
    // a shorter list.
    AppendLastFew(list, RankedBetween(others, 0, own->rank));
    if (own->rank > NUMBER_OF_PLAYERS_TOP) list.push_back(*own);
    AppendFirstFew(list, RankedBetween(others, own->rank, NoBound));
  }
  return list;
}

bool IsLargeMove(int fromRank, int toRank) {
  // A rank below 1 means none, so entering or leaving the standings is no move.
  if (fromRank < 1 || toRank < 1) return false;
  // The rank reached sets the measure, not the one left. From 60 to 48 is 12 and needs 5; from 60
  // to 51 is 9 but needs 10. Falling counts like rising.
  int least = toRank <= RANK_VALUE_MID   ? NUMBER_OF_RANKS_ADVANCED_BOTTOM_VALUE
              : toRank <= RANK_VALUE_TOP ? NUMBER_OF_RANKS_ADVANCED_MID_VALUE
                                         : NUMBER_OF_RANKS_ADVANCED_TOP_VALUE;
  return std::abs(fromRank - toRank) >= least;
}

Commentator::States Commentator::checkForTvAnimationLogic(const std::optional<Entry>& before, const Entry& now,
                                                          int lastPaidRank) {
  States states;
  // Clears the flags, so that each milestone can be announced again.
  if (now.rank < 1) *this = {};  // the next tournament has begun
  bool hasMoved = before && before->rank >= 1 && now.rank >= 1 && before->rank != now.rank;
  if (hasMoved) CommentOnMove(before->rank, now.rank, states);
  if (HasPoints(now)) CommentOnMoneyZone(now.rank, lastPaidRank, states);
  // Filler for quiet answers: it plays when the rank hasn't moved and no flag is set. Both calls
  // above update the flags, so this must come last.
  if (!hasMoved && !_playerGotInTheMoneyZone && !_playerIsGettingCloseToMoneyZone && !_playerInFirstPlace &&
      !_playerIsInPlacesTwoToFive)
    states.push_back(HasPoints(before) && engine::Random::Int(0, 2) ? USER_DATA : PRIZE_POOL);
  return states;
}

void Commentator::CommentOnMove(int fromRank, int toRank, States& states) {
  _playerInFirstPlace = toRank == 1;
  states.push_back(toRank > fromRank ? PLAYER_DECREASED_RANK
                   : toRank == 1     ? PLAYER_IN_FIRST_PLACE
                                     : PLAYER_INCREASED_RANK);
  // Rank 1 leaves the flag as it was: going from 3 to 1 and back to 2 doesn't announce places two
  // to five again, while falling below 5 allows it.
  if (toRank > 5)
    _playerIsInPlacesTwoToFive = false;
  else if (toRank > 1 && !std::exchange(_playerIsInPlacesTwoToFive, true))
    states.push_back(PLAYER_IS_IN_PLACES_TWO_TO_FIVE);
}

void Commentator::CommentOnMoneyZone(int rank, int lastPaidRank, States& states) {
  // With 20 paid ranks, 20 is in, 21 to 30 are close and 31 is neither. Without paid ranks nobody
  // is close.
  bool isIn = rank <= lastPaidRank, isClose = lastPaidRank > 0 && !isIn && rank - lastPaidRank <= RanksNearTheMoney;
  // The new value is stored each time but announced only when it turns true, so a player who drops
  // out and returns is cheered again.
  if (!std::exchange(_playerGotInTheMoneyZone, isIn) && isIn) states.push_back(PLAYER_GOT_IN_THE_MONEY_ZONE);
  if (!std::exchange(_playerIsGettingCloseToMoneyZone, isClose) && isClose)
    states.push_back(PLAYER_IS_GETTING_CLOSE_TO_MONEY_ZONE);
}

}  // namespace UIlogic::TournamentRules
