/*
 * Pins down the texts and roundings of the number, extension and time helpers, mostly as inputs
 * beside the exact text expected. No game is set up: the functions are called directly, and the
 * one test that has to let time pass brings its own clock and takes it out again.
 */
#include "core/NumberText.h"

#include <gtest/gtest.h>

#include "core/Extensions.h"
#include "core/TimeText.h"

using namespace Utils;
using namespace std::chrono_literals;

TEST(NumberText, CoinAmountsCarryTheLetterOfTheirMagnitude) {
  struct Case {
    std::int64_t num;
    int digits;
    RoundingType rounding;
    const char* text;
  };
  for (const Case& each : std::initializer_list<Case>{
           {0, 2, RoundingType::Floor, "0"},
           {-5'000, 2, RoundingType::Floor, "-5000"},
           {999, 2, RoundingType::Floor, "999"},
           {1'000, 2, RoundingType::Floor, "1K"},
           {1'500, -1, RoundingType::Floor, "1500"},
           {4'800'000, 0, RoundingType::Floor, "4M"},
           {1'234'567, 2, RoundingType::Floor, "1.23M"},
           {1'234'567, 2, RoundingType::Closest, "1.23M"},
           {1'234'567, 2, RoundingType::Ceil, "1.24M"},
           {1'250, 1, RoundingType::Closest, "1.2K"},  // to the even neighbour
           {999'999'999, 2, RoundingType::Floor, "999.99M"},
           {999'999'999, 2, RoundingType::Closest, "1,000M"},
           {12'000'000'000, 2, RoundingType::Floor, "12B"},
           {5'000'000'000'000'000'000, 1, RoundingType::Floor, "5E"},
           {9'007'199'254'740'993'000, 9, RoundingType::Floor, "9.007199254E"},
       }) {
    // Asks for a letter size of 100, at which no size tag is written, so the table can hold plain
    // texts.
    EXPECT_EQ(ToNumberFormatted(each.num, each.digits, 100, each.rounding), each.text);
  }
  EXPECT_EQ(ToNumberFormatted(1'234'567, 2), "1.23<size=80%>M</size>");
  // There is no letter above "E" in this list, so the number before it grows instead.
  EXPECT_EQ(ToNumberFormatted(1e21, 2, 100), "1,000E");
  // Below a thousand the number is rounded to a whole one, even though the default is to round
  // down.
  EXPECT_EQ(ToNumberFormatted(999.6, 2), "1,000");
  EXPECT_EQ(ToNumberFormattedLetterless(2'500'000, 1), "2.5");
}

TEST(NumberText, BigNumbersHaveLettersAndSuffixes) {
  EXPECT_EQ(GetOrderOfMagnitudeForBigNumber(999), "");
  EXPECT_EQ(GetOrderOfMagnitudeForBigNumber(1'000), "K");
  // 10^21 has 22 digits, and (22 - 1) / 3 is 7, the last place in the list. The 27 digits of the
  // next case would lead to place 8 and are held at 7.
  EXPECT_EQ(GetOrderOfMagnitudeForBigNumber(Decimal(1e21)), "S");
  EXPECT_EQ(GetOrderOfMagnitudeForBigNumber(Decimal(1e26)), "S");

  // Just under 10,000, so it is neither shortened nor cut to one digit.
  EXPECT_EQ(BigNumbersFormatter(9'999.5f), "9999.5");
  EXPECT_EQ(BigNumbersFormatter(10'000), "10.0k");
  EXPECT_EQ(BigNumbersFormatter(999'400), "999.4k");
  EXPECT_EQ(BigNumbersFormatter(999'980), "999.9k") << "no promise is rounded up";
  EXPECT_EQ(BigNumbersFormatter(INFINITY), "");
}

TEST(NumberText, JackpotsAreRoundedToTheirFirstDigit) {
  EXPECT_EQ(roundJackpotNumber(7), 7);
  // Has no second digit to round by and comes back as it is.
  EXPECT_EQ(roundJackpotNumber(12.5), 10);
  // The pair around the limit: a second digit of 5 rounds down, a 6 rounds up.
  EXPECT_EQ(roundJackpotNumber(15'000), 10'000);
  EXPECT_EQ(roundJackpotNumber(16'000), 20'000);
  // The first digit goes from 9 to 10, which adds a place to the result.
  EXPECT_EQ(roundJackpotNumber(96'000), 100'000);
  EXPECT_EQ(roundJackpotNumber(2'600'000'000), 3'000'000'000);
  // Not rounded to a digit, only cut towards zero.
  EXPECT_EQ(roundJackpotNumber(-20.5), -20);
  EXPECT_EQ(roundJackpotNumber(NAN), 0);
}

TEST(NumberText, RanksEndAsInEnglish) {
  std::string ranks;
  // Has the teens with and without a hundred in front, and a negative rank, which falls back to
  // "th".
  for (int rank : {1, 2, 3, 4, 11, 12, 13, 21, 22, 101, 111, 113, -1}) ranks += GetRankText(rank) + " ";
  EXPECT_EQ(ranks, "1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 101st 111th 113th -1th ");
  EXPECT_EQ(GetRankText(12, true, 60), "12<size=60%>th</size>");
  EXPECT_EQ(GetRankText(12, false), "12");
}

TEST(NumberText, SmallTexts) {
  // There are six messages, so 9 is past the end and gets the last one.
  EXPECT_EQ(GetSpinMessage(9), "Let's Go!");
  EXPECT_EQ(GetSpinMessage(0), "Here we go!");
  // Without an index the choice is random, so no particular text can be expected.
  EXPECT_FALSE(GetSpinMessage().empty());
  EXPECT_EQ(getClubStringByClubID(2), "Billionaire");
  // The tab is kept, and the blank behind it goes.
  EXPECT_EQ(TrimSpaces("  a b\t "), "a b\t");
  EXPECT_EQ(TrimSpaces("   "), "");
  EXPECT_TRUE(IsEmailValid("a@b.c"));
  EXPECT_FALSE(IsEmailValid("a@b"));
  // 15 lies half a range beyond the end and comes out just as far beyond 100.
  EXPECT_FLOAT_EQ(Map(15, 0, 10, 0, 100), 150);

  EXPECT_EQ(StringExtensions::Short3Amount(999), "999");
  EXPECT_EQ(StringExtensions::Short3Amount(-1'500), "-1,500");
  EXPECT_EQ(StringExtensions::Short3Amount(1'999), "1.9K");
  EXPECT_EQ(UriUtils::Combine("http://a//", "/b"), "http://a/b");
  EXPECT_EQ(UriUtils::Combine("a", "b"), "a/b");
  // Nothing is left of the second part, yet the slash between the two is still written.
  EXPECT_EQ(UriUtils::Combine("a", "//"), "a/");
  // An empty list gives a fresh int, which is 0.
  EXPECT_EQ(RandomUtils::GetRandom(std::vector<int>()), 0);
  EXPECT_EQ(RandomUtils::GetRandom(std::array{5, 5}), 5);
}

TEST(TimeText, FollowsTheServersClock) {
  auto time = std::make_shared<TestTime>();
  Clock::Replace(time);
  struct Answer {
    std::optional<UtcTime> ServerResponseDate;
  };
  TimeUtils::UpdateClientServerDifferenceOffset(Answer{Clock::Utc() + 90s});
  // An answer without a date must leave the difference learned from the one before.
  TimeUtils::UpdateClientServerDifferenceOffset(Answer{});
  // The server's time has to move on with the clock; a remembered moment would now be ten seconds
  // behind.
  time->Pass(10);
  EXPECT_EQ(TimeUtils::CurrentServerTime(), Clock::Utc() + 90s);
  // The clock is shared by the process, so the test's own must not stay for those that follow.
  Clock::Replace(nullptr);
}

TEST(TimeText, TellsShortSpans) {
  EXPECT_EQ(TimeUtils::ToTimeString(59s), "59s");
  EXPECT_EQ(TimeUtils::ToTimeString(61s), "1m 1s");
  EXPECT_EQ(TimeUtils::ToTimeString(3661s), "1h 1m 1s");
  // Whole days are left out: of 26 hours only 2 are shown. ToClockString below counts on to 26.
  EXPECT_EQ(TimeUtils::ToTimeString(24h + 2h + 3min + 4s), "2h 3m 4s");
  EXPECT_EQ(TimeUtils::ToTimeString(-5s), "-5s");
}

TEST(TimeText, CountsDaysAndThenSeconds) {
  // From a day up, the hours beyond whole days are dropped; under a day the text turns to hours,
  // minutes and seconds with two digits each.
  EXPECT_EQ(TimeUtils::ToDaysLeftString(25h), "1 DAY LEFT");
  EXPECT_EQ(TimeUtils::ToDaysLeftString(3h + 5min + 9s), "03h 05m 09s");
  EXPECT_EQ(TimeUtils::ToClockString(26h + 3min + 4s), "26:03:04");
  // A span that is over counts as zero here, whereas ToTimeString keeps the minus sign.
  EXPECT_EQ(TimeUtils::ToHoursString("{}H {}M {}S", -5s), "0H 0M 0S");
}
