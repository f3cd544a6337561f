/*
 * Checks the texts that formats give, from single numbers to whole patterns and dates. Numbers and
 * dates go through ToText in tables of cases, patterns through Format. The test of the warning
 * compares the log's count before and after, so it relies on its pattern not having been logged
 * earlier in the same process.
 */
#include "engine/basics/Format.h"

#include <gtest/gtest.h>

#include "engine/basics/Console.h"

namespace engine {
namespace {

TEST(FormatTest, WritesNumbersByTheirFormats) {
  struct Case {
    Shown value;
    const char *format, *text;
  };
  // This is 2^53 + 1, which a double can't hold: a detour through floating point would end in 992.
  const std::int64_t large = 9007199254740993;
  for (auto [value, format, text] : {
           // The rows look for carries (999.6 to 1,000), ties (0.5 to 1), a minus that must vanish
           // (-0.4), binary noise (2.675) and exponents (1e21, 1e-7). Text and an empty optional
           // ignore the format.
           Case{1234567, "N0", "1,234,567"},
           {large, "n0", "9,007,199,254,740,993"},
           {-1234, "N0", "-1,234"},
           {123, "N0", "123"},
           {999.6, "N0", "1,000"},
           {0.5, "N0", "1"},
           {-0.4, "N0", "0"},
           {2.675, "N2", "2.68"},
           {1234.5f, "f1", "1234.5"},
           {99.96f, "F1", "100.0"},
           {7, "D2", "07"},
           {-7, "D2", "-07"},
           {123, "D2", "123"},
           {*Decimal::Parse("1234.565"), "N2", "1,234.57"},
           {12, "N", "12.00"},
           {1e21, "N0", "1,000,000,000,000,000,000,000"},
           {0.5, "0.00", "0.50"},
           {0.5, "0.##", "0.5"},
           {2.0, "0.##", "2"},
           {0.126, "0.##", "0.13"},
           {5, "00", "05"},
           {1234567, "#,##0", "1,234,567"},
           {0, "#,##0", "0"},
           {1e-7, "0.00", "0.00"},
           {80.0f, "", "80"},
           {0.1f, "", "0.1"},
           {9999.5, "", "9999.5"},
           {1e20, "", "1E+20"},
           {123456789.0, "", "123456789"},
           {*Decimal::Parse("1.50"), "", "1.50"},
           {true, "", "True"},
           {"text", "N0", "text"},
           {std::optional<int>(), "N0", ""},
       }) {
    EXPECT_EQ(ToText(value, format), text) << format;
  }
}

TEST(FormatTest, FillsPatterns) {
  EXPECT_EQ(Format("{0:D2} of {1:N0}", 7, 12000), "07 of 12,000");
  EXPECT_EQ(Format("{1}{0}{1} {{x}} {0,4}|{0,-3}|", 1, std::string("a")), "a1a {x}    1|1  |");
  EXPECT_EQ(Format("{0:N0}<size=60%>%", 5.0), "5<size=60%>%");
}

TEST(FormatTest, ABrokenPlaceStaysAndIsLoggedOnce) {
  Console::SetPrinting(false);
  int before = Console::Count(LogLevel::Warning);
  // Three rounds must log once. The plain {0} is filled; a name, a second value that isn't given,
  // an unknown format and an open brace all stay as written.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(Format("{name} has {0} of {1} {0:Q} {", 5), "{name} has 5 of {1} {0:Q} {");
  EXPECT_EQ(Console::Count(LogLevel::Warning), before + 1);
  // Comes after the count, as this format is logged as well.
  EXPECT_EQ(ToText(5, "Z9"), "5");
}

TEST(FormatTest, WritesDates) {
  auto time = DateTime::Parse("2026-01-05T13:05:09Z")->AsWritten();
  for (auto [format, text] : {std::pair{"D", "Monday, January 5, 2026"},
                              {"d", "1/5/2026"},
                              {"t", "1:05 PM"},
                              {"g", "1/5/2026 1:05 PM"},
                              {"", "1/5/2026 1:05:09 PM"},
                              {"dd/MM/yyyy", "05/01/2026"},
                              {"MM/dd/yyyy", "01/05/2026"},
                              {"hh:mm tt", "01:05 PM"},
                              {"ddd d MMM yy HH:mm", "Mon 5 Jan 26 13:05"}}) {
    EXPECT_EQ(ToText(time, format), text);
  }
  // The format has a colon of its own, and the hour 0 must read 12.
  EXPECT_EQ(Format("{0:hh:mm tt}", DateTime::Parse("2026-01-05T00:05:00").value()), "12:05 AM");
}

}  // namespace
}  // namespace engine
