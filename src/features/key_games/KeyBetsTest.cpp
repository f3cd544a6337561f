/*
 * Pins down the qualification, bar and flaw that both ways of judging a bet give. The first test
 * runs plain lists through IsBetQualifiedBySettings, the second asks IsBetQualifiedByWeight about
 * one round with a closed and an open-ended range.
 */
#include "features/key_games/KeyBets.h"

#include <gtest/gtest.h>

namespace Features::MiniGame {

TEST(KeyBets, TheBarRunsFromTheLeastListedBetToTheHighest) {
  struct Case {
    std::vector<std::int64_t> listed;
    std::int64_t bet;
    bool isQualified;
    float bar;
  };
  // The first list is unsorted on purpose. Its zero is skipped, so 550 gives (550 - 100) / 900 =
  // 0.5. In the third row 1900 gives 1800 / 900 = 2, as nothing caps the bar.
  for (auto& each : std::vector<Case>{{{1000, 0, 500, 100}, 550, true, 0.5f},
                                      {{0, 100, 500, 1000}, 50, false, 0},
                                      {{0, 100, 500, 1000}, 1900, true, 2},
                                      {{200}, 200, true, 1},
                                      {{0}, 10, true, 1}}) {
    auto found = IsBetQualifiedBySettings(each.listed, each.bet);
    EXPECT_EQ(found.isQualified, each.isQualified) << each.bet;
    EXPECT_FLOAT_EQ(found.bar, each.bar) << each.bet;
  }
  EXPECT_EQ(IsBetQualifiedBySettings({}, 100).flaw, BetQualification::Flaw::NoList);
  EXPECT_EQ(IsBetQualifiedBySettings({0}, 100).flaw, BetQualification::Flaw::OnlyZero);
}

TEST(KeyBets, RangesOfTheRoundWeighTheBet) {
  auto fill = [](float from, float to) {
    return Shared<objectLogic::RangeFill>::New(objectLogic::RangeFill{from, to});
  };
  // The -1 leaves the second range open, so 9000 stays at its starting 40 percent. The round's
  // index is 1, which is why asking for 0 finds none.
  std::vector<objectLogic::MiniGameBetsByRange> rounds{
      {1, {{1, 100, 1000, fill(10, 40)}, {1, 1000, -1, fill(40, 100)}}}};
  EXPECT_FLOAT_EQ(IsBetQualifiedByWeight(rounds, 1, 550).bar, 0.25f);
  EXPECT_FLOAT_EQ(IsBetQualifiedByWeight(rounds, 1, 9000).bar, 0.4f);
  EXPECT_FALSE(IsBetQualifiedByWeight(rounds, 1, 50).isQualified);
  EXPECT_EQ(IsBetQualifiedByWeight(rounds, 0, 550).flaw, BetQualification::Flaw::NoRound);
}

}  // namespace Features::MiniGame
