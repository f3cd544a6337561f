/*
 * Checks the table of openings by setting one player's level and collecting the features open
 * there. Both tests compare neighbouring levels, one for how many features are added and the other
 * for any that are lost.
 */
#include "desk/game/Openings.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "desk/game/Casino.h"

namespace desk {
namespace {

class OpeningsTest : public testing::Test {
 protected:
  std::set<std::string_view> OpenAt(int level) {
    player["level"] = level;
    std::set<std::string_view> open;
    for (auto& opening : Openings)
      if (level >= OpensFor(player, opening.feature)) open.insert(opening.feature);
    return open;
  }

  Server server{{}};
  Casino casino{server};
  Player& player = casino.GetPlayer();
};

TEST_F(OpeningsTest, NoLevelOpensMoreThanOneFeature) {
  // This first call stores level 1 as the old level, so the player counts as new throughout the
  // loop.
  EXPECT_THAT(OpenAt(1), testing::IsEmpty());
  for (int level = 2; level <= Casino::VeteranLevel; ++level)
    EXPECT_LE(OpenAt(level).size(), OpenAt(level - 1).size() + 1) << "at level " << level;
  EXPECT_THAT(OpenAt(Casino::VeteranLevel), testing::SizeIs(std::size(Openings)));
}

// Also while they go on playing.
TEST_F(OpeningsTest, WhoPlayedBeforeTheLevelsWereSpreadKeepsWhatTheyHad) {
  for (int level = 1; level <= 30; ++level) {
    player.Forget("levelBeforeSpread");
    // The order matters: the first call stores this level as the old one, and the second must find
    // it stored.
    auto then = OpenAt(level), later = OpenAt(level + 1);
    for (auto& opening : Openings) {
      EXPECT_TRUE(level < opening.before || then.contains(opening.feature)) << opening.feature << " at " << level;
      EXPECT_TRUE(!then.contains(opening.feature) || later.contains(opening.feature)) << opening.feature;
    }
  }
}

}  // namespace
}  // namespace desk
