/*
 * Pins down the arithmetic of Decimal mostly by comparing texts, since a text also shows how many
 * decimals a result keeps, which == does not. The cases gather at the limits: 28 digits, results
 * too large to hold, ties in rounding, and texts that can't be read. Values that need exact
 * decimals come in as text through D.
 */
#include "engine/basics/Decimal.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

// A text that can't be read fails the test here but yields zero, so that the remaining checks
// still run.
Decimal D(std::string_view text) {
  auto value = Decimal::Parse(text);
  EXPECT_TRUE(value) << text;
  return value.value_or(Decimal());
}

TEST(DecimalTest, CalculatesExactly) {
  EXPECT_EQ((D("0.1") + D("0.2")).ToText(), "0.3");
  EXPECT_EQ((D("1.50") + 1).ToText(), "2.50");
  EXPECT_EQ((D("1") - D("1.25")).ToText(), "-0.25");
  EXPECT_EQ((D("-1.5") * D("2.00")).ToText(), "-3.000");
  // A quotient that never ends is rounded at 28 decimals, so 2/3 closes with a 7; one that ends
  // sooner carries no padding.
  EXPECT_EQ((Decimal(1) / 3).ToText(), "0.3333333333333333333333333333");
  EXPECT_EQ((Decimal(2) / 3).ToText(), "0.6666666666666666666666666667");
  EXPECT_EQ((Decimal(1234567) / 1000000).ToText(), "1.234567");
  EXPECT_EQ((D("9999999999999999999999999999") * D("0.1")).ToText(), "999999999999999999999999999.9");
  // The exact product has 12 decimals, but its 26 whole digits leave room for only two of the 28.
  EXPECT_EQ((D("1234567890123.456789") * D("9876543210987.654321")).ToText(), "12193263113702179522374638.01");
  EXPECT_EQ((D("9999999999999999999999999999") + D("0.4")).ToText(), "9999999999999999999999999999");
  EXPECT_EQ((D("0.0000000000000000000000000001") / 10).ToText(), "0.0000000000000000000000000000");
  EXPECT_EQ(Decimal(std::numeric_limits<std::int64_t>::min()).ToInt64(), std::numeric_limits<std::int64_t>::min());
}

TEST(DecimalTest, WhatDoesNotFitThrows) {
  auto largest = D("9999999999999999999999999999");
  EXPECT_THROW(largest + 1, std::range_error);
  EXPECT_THROW(largest * largest, std::range_error);
  EXPECT_THROW(largest / D("0.1"), std::range_error);
  EXPECT_THROW(largest / 0, std::range_error);
  EXPECT_THROW(largest.ToInt64(), std::range_error);
  EXPECT_THROW(Decimal(std::nan("")), std::range_error);
}

TEST(DecimalTest, Rounds) {
  struct Case {
    const char* value;
    int decimals;
    const char *toEven, *away;
  };
  // Only exact ties tell the two modes apart: 2.5 goes to 2 or 3, while 3.5 goes to 4 in both and
  // 2.51 is no tie. Asking for more decimals than there are adds none.
  for (auto [value, decimals, toEven, away] : {Case{"2.5", 0, "2", "3"},
                                               {"3.5", 0, "4", "4"},
                                               {"-2.5", 0, "-2", "-3"},
                                               {"2.51", 0, "3", "3"},
                                               {"0.125", 2, "0.12", "0.13"},
                                               {"1.5", 3, "1.5", "1.5"},
                                               {"999.5", 0, "1000", "1000"}}) {
    EXPECT_EQ(D(value).Round(decimals).ToText(), toEven) << value;
    EXPECT_EQ(D(value).Round(decimals, Decimal::Rounding::HalfAwayFromZero).ToText(), away) << value;
  }
  EXPECT_EQ(D("-1.2").Floor(), -2);
  EXPECT_EQ(D("-1.2").Ceil(), -1);
  EXPECT_EQ(D("1.2").Ceil(), 2);
  EXPECT_EQ(D("-2.0").Floor(), -2);
}

TEST(DecimalTest, ReadsTextsAndFloats) {
  EXPECT_EQ(D(" -1.5e3 ").ToText(), "-1500");
  EXPECT_EQ(D("15E-4").ToText(), "0.0015");
  EXPECT_EQ(D("0.00").ToText(), "0.00");
  EXPECT_EQ(D("1e-40"), 0);
  // The 29th decimal is a tie after an 8, which is even and so stays; rounding away from zero
  // would end in 9.
  EXPECT_EQ(D("0.12345678901234567890123456785").ToText(), "0.1234567890123456789012345678");
  EXPECT_EQ(D("9999999999999999999999999999.4").ToText(), "9999999999999999999999999999");
  for (auto text :
       {"", "-", ".", "1,5", "1e", "1e99", "0x1", "12345678901234567890123456789", "1.2.3", "1e9999999999"}) {
    EXPECT_FALSE(Decimal::Parse(text)) << text;
  }
  // The double is 0.30000000000000004; the conversion must not carry that noise over.
  EXPECT_EQ(Decimal(0.1 + 0.2).ToText(), "0.3");
  EXPECT_EQ(Decimal(1.1f).ToText(), "1.1");
  EXPECT_EQ(Decimal(1e21).ToText(), "1000000000000000000000");
  EXPECT_EQ(D("4.99").ToDouble(), 4.99);
  EXPECT_LT(D("-2"), D("-1.5"));
  EXPECT_EQ(D("1.50"), D("1.5"));
  EXPECT_GT(Decimal(1), -1);
}

}  // namespace
}  // namespace engine
