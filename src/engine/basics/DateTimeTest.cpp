/*
 * Checks DateTime from both sides: which texts Parse takes and how ToText writes them back, then
 * what the parsed dates mean in UTC and local time. The second test puts a TestTime behind the
 * Clock, so its results do not depend on the zone of the machine.
 */
#include "engine/basics/DateTime.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(DateTimeTest, ReadsWhatServersAndHeadersWrite) {
  // Pairs of input and the text expected back. They show that trailing zeros of a fraction go,
  // missing seconds are filled in, and a missing offset stays missing.
  for (auto [text, expected] : {std::pair{"2026-01-05T12:30:00", "2026-01-05T12:30:00"},
                                {"2026-01-05T12:30:00.120Z", "2026-01-05T12:30:00.12Z"},
                                {"2026-01-05T12:30:00.1234567-05:30", "2026-01-05T12:30:00.1234567-05:30"},
                                {"2026-01-05 12:30+0200", "2026-01-05T12:30:00+02:00"},
                                {"2026-01-05", "2026-01-05T00:00:00"},
                                {"01/05/2026 12:30:00 PM", "2026-01-05T12:30:00"},
                                {"1/5/2026 12:05 am", "2026-01-05T00:05:00"},
                                {"Mon, 05 Jan 2026 12:30:00 GMT", "2026-01-05T12:30:00Z"},
                                {"0001-01-01T00:00:00", "0001-01-01T00:00:00"},
                                {"9999-12-31T23:59:59Z", "9999-12-31T23:59:59Z"}}) {
    auto date = DateTime::Parse(text);
    ASSERT_TRUE(date) << text;
    EXPECT_EQ(date->ToText(), expected);
  }
  // Among these are a month and a day that do not exist, an hour too large for a 24-hour or a
  // 12-hour clock, an offset without digits and text left over after the time.
  for (auto text : {"", "soon", "2026", "2026-13-05", "2026-02-30", "2026-01-05T25:00:00", "2026-01-05Tx", "1767614400",
                    "2026-01-05T12:30:00 13:00", "13:30 PM", "2026-01-05T12:30:00+", "32/01/2026",
                    "Mon, 05 Foo 2026 12:30:00 GMT"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
}

TEST(DateTimeTest, KnowsWhatItMeans) {
  auto time = std::make_shared<TestTime>();  // local time is an hour ahead
  Clock::Replace(time);
  auto at = [](const char* text) { return DateTime::Parse(text)->AsWritten(); };
  auto marked = *DateTime::Parse("2026-01-05T12:00:00+03:00");
  auto unmarked = *DateTime::Parse("2026-01-05T12:00:00");
  EXPECT_EQ(marked.Utc(), at("2026-01-05T09:00:00"));
  // 12:00 at three hours ahead is 09:00 UTC, and the test's local time adds one hour.
  EXPECT_EQ(marked.Local(), at("2026-01-05T10:00:00"));
  EXPECT_EQ(unmarked.Utc(), at("2026-01-05T11:00:00"));
  EXPECT_EQ(unmarked.Utc(DateTime::Unmarked::IsUtc), at("2026-01-05T12:00:00"));
  EXPECT_EQ(unmarked.Local(DateTime::Unmarked::IsUtc), at("2026-01-05T13:00:00"));
  EXPECT_EQ(DateTime(Clock::Utc()).Utc(), Clock::Utc());
  // The source is shared by the whole process, so the device's time is put back.
  Clock::Replace(nullptr);

  EXPECT_FALSE(DateTime());
  // Equal to a fresh date only because it has no offset; with a "Z" it would count as a date.
  EXPECT_FALSE(*DateTime::Parse("0001-01-01T00:00:00"));
  EXPECT_LT(DateTime().Utc(), DateTime::Parse("9999-12-31")->Utc());
  EXPECT_GT((DateTime::Parse("9999-12-31")->Utc() - DateTime().Utc()).count(), 0) << "no overflow";
}

}  // namespace
}  // namespace engine
