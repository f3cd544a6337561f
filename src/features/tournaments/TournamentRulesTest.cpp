/*
 * Checks the rules on made-up standings: who is listed, which moves count as large, and what the
 * TV says. The list and move cases stand alone. The TV case sends one Commentator through a climb
 * and a fall, where each expected result depends on the steps before it, so its rows can't be
 * reordered freely.
 */
#include "features/tournaments/TournamentRules.h"

#include <gtest/gtest.h>

namespace {

using namespace UIlogic::TournamentRules;
using enum UIlogic::TournamentTvStates;

// Of so many players, whose ids are their ranks; the server lists them backwards.
std::string Listed(int players, int ownRank) {
  objectLogic::TournamentResponse answer;
  // The rank can stand in for the index, as the rules only compare it with -1.
  answer.currPlayerIndex = ownRank;
  answer.players.emplace();
  for (int rank = players; rank > 0; --rank) {
    answer.players->push_back({.id = std::to_string(rank), .rank = rank});
    // Ranks 3, 2, 1 go in backwards too, so the expected text also proves that the top players are
    // sorted.
    if (rank <= 3) answer.topPlayers.push_back(answer.players->back());
  }
  std::string ranks;
  for (auto& entry : GetPlayerList(answer, std::to_string(ownRank))) ranks += entry.id + " ";
  return ranks;
}

TEST(TournamentRules, TheStandingsAreTheBestAndThePlayersNeighbours) {
  EXPECT_EQ(Listed(100, -1), "1 2 3 96 97 98 99 100 -1 ");
  EXPECT_EQ(Listed(4, -1), "1 2 3 4 -1 ");
  EXPECT_EQ(Listed(100, 2), "1 2 3 4 5 6 7 8 ");
  EXPECT_EQ(Listed(100, 40), "1 2 3 35 36 37 38 39 40 41 42 43 44 45 ");
  // Short on both sides: only rank 4 lies between the top and the player, and only 6 follows.
  EXPECT_EQ(Listed(6, 5), "1 2 3 4 5 6 ");
}

TEST(TournamentRules, TheLowerTheRankTheLargerTheMoveThatOpensThePanel) {
  // Three pairs sit exactly on their limits: 5 ranks when reaching 50, 10 when reaching 110, 20
  // when reaching 280. The third of the next list misses by one.
  for (auto [from, to] : {std::pair{60, 48}, {55, 50}, {100, 110}, {300, 280}})
    EXPECT_TRUE(IsLargeMove(from, to)) << to;
  for (auto [from, to] : {std::pair{-1, 48}, {20, -1}, {60, 51}, {300, 285}}) EXPECT_FALSE(IsLargeMove(from, to)) << to;
}

TEST(TournamentRules, TheTvCheersEachStepOnce) {
  // Ranks are played against 20 paid ones. Only the first step reaches the filler, and with no
  // entry before it PRIZE_POOL comes without a random draw, so the results are fixed. The second
  // 30 is silent because the close flag is still set.
  const std::pair<int, Commentator::States> climb[] = {
      {40, {PRIZE_POOL}},
      {31, {PLAYER_INCREASED_RANK}},
      {30, {PLAYER_INCREASED_RANK, PLAYER_IS_GETTING_CLOSE_TO_MONEY_ZONE}},
      {30, {}},
      {20, {PLAYER_INCREASED_RANK, PLAYER_GOT_IN_THE_MONEY_ZONE}},
      {8, {PLAYER_INCREASED_RANK}},
      {5, {PLAYER_INCREASED_RANK, PLAYER_IS_IN_PLACES_TWO_TO_FIVE}},
      {1, {PLAYER_IN_FIRST_PLACE}},
      {2, {PLAYER_DECREASED_RANK}},
      {21, {PLAYER_DECREASED_RANK, PLAYER_IS_GETTING_CLOSE_TO_MONEY_ZONE}}};
  Commentator tv;
  std::optional<Entry> before;
  for (auto& [rank, states] : climb) {
    Entry now{.rank = rank, .score = 100};
    EXPECT_EQ(tv.checkForTvAnimationLogic(before, now, 20), states) << rank;
    before = now;
  }
}

}  // namespace
