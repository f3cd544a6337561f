/*
 * Reads one full command line and checks what it sets, then a row of bad ones that must each
 * throw.
 */
#include "app/Options.h"

#include <gtest/gtest.h>

TEST(Options, AreReadOrRefusedWithAReason) {
  Options options =
      Options::Read({"--size", "1560x720", "--no-window", "--developer", "--picture", "a.png", "--after", "0.5"});
  EXPECT_EQ(options.windowSize, (engine::Vec2{1560, 720}));
  EXPECT_FALSE(options.hasWindow);
  EXPECT_TRUE(options.isDeveloper);
  EXPECT_EQ(options.picture, "a.png");
  EXPECT_EQ(options.after, 0.5);
  // No --line was given above, so this is the default.
  EXPECT_TRUE(options.line.IsInstant());
  EXPECT_FALSE(Options::Read({"--line", "slow"}).line.IsInstant());
  // In turn: no x, an empty height, no value at all, a negative number, an unknown option, an
  // unknown kind.
  for (std::vector<std::string> wrong : {std::vector<std::string>{"--size", "big"},
                                         {"--size", "5x"},
                                         {"--size"},
                                         {"--after", "-1"},
                                         {"--fly"},
                                         {"--line", "none"}})
    EXPECT_THROW(Options::Read(wrong), std::invalid_argument) << wrong.front();
}
