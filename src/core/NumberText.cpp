/*
 * Turns numbers into the short texts that players read and holds small helpers for ranks, messages
 * and ranges. Coin amounts go through FormatNumberToString, which looks up the magnitude, divides
 * by it, rounds, trims zeros and adds the letter. BigNumbersFormatter goes its own way, with
 * floats and its own suffixes: thousands are "K" in one and "k" in the other, and from 10^15 on
 * "Q" stands against "Qa".
 */
#include "core/NumberText.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"

namespace Utils {
namespace {

// Must run from the largest down, since the lookup takes the first row that fits. The last row
// catches everything from 0 up to a thousand.
constexpr std::pair<std::int64_t, std::string_view> NumberMagnitudeDic[] = {{1'000'000'000'000'000'000, "E"},
                                                                            {1'000'000'000'000'000, "Q"},
                                                                            {1'000'000'000'000, "T"},
                                                                            {1'000'000'000, "B"},
                                                                            {1'000'000, "M"},
                                                                            {1'000, "K"},
                                                                            {0, ""}};

// One for each three digits.
constexpr const char* BigNumberMagnitudeDic[] = {"", "K", "M", "B", "T", "Q", "E", "S"};
constexpr const char* BigNumberSuffixes[] = {"", "k", "M", "B", "T", "Qa", "Qi", "Sx", "Sp", "Oc", "No", "Dc"};

// The order counts: GetSpinMessage takes its index as a place in this list.
constexpr std::array spinTextsOptions{HERE_WE_GO, SPINNING, GOOD_LUCK, ROUND_WE_GO, SPIN_SPIN_SPIN, LETS_GO};

// Scales up, rounds to a whole number and scales back: 1.234567 with two digits becomes 123.4567,
// floored 123, then 1.23. Closest takes a tie to the even neighbour, so 1.25 with one digit gives
// 1.2.
Decimal RoundTo(int digits, const Decimal& value, RoundingType rounding) {
  Decimal unit = 1;
  for (int i = 0; i < digits; ++i) unit *= 10;
  switch (rounding) {
    case RoundingType::Floor:
      return (value * unit).Floor() / unit;
    case RoundingType::Closest:
      return (value * unit).Round() / unit;
    case RoundingType::Ceil:
      return (value * unit).Ceil() / unit;
  }
  return value;
}

std::string Sized(std::string_view text, float percentage) {
  return percentage == 100 ? std::string(text) : Format("<size={0}%>{1}</size>", percentage, text);
}

}  // namespace

// For 1234567 with two digits, rounded down, the magnitude is 10^6, the quotient 1.234567 and the
// text "1.23", to which "M" is added. A negative number of digits asks for the plain number.
std::string FormatNumberToString(const Decimal& num, int digits, float percentageFontSize, RoundingType rounding,
                                 bool skipLetter) {
  if (digits < 0 || num <= 0) return num.ToText();
  auto [magnitude, letter] = GetOrderOfMagnitudeForNumber(num);
  // The rounding asked for plays no part here: 999.6 is shown as "1,000", without a letter, even
  // with Floor.
  if (magnitude == 0) return ToText(num, "N0");

  digits = std::min(digits, 9);
  // The letter is chosen before rounding and not looked up again, so 999,999,999 rounded to the
  // closest is "1,000M" and not "1B".
  std::string text = ToText(RoundTo(digits, num / magnitude, rounding), fmt::format("N{}", digits));
  // Zeros may go only behind a point; without this check the "10" of ten million would shrink to
  // "1".
  if (text.find('.') != text.npos) {
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
  }
  return skipLetter ? text : text + Sized(letter, percentageFontSize);
}

std::pair<std::int64_t, std::string_view> GetOrderOfMagnitudeForNumber(const Decimal& num) {
  for (const auto& row : NumberMagnitudeDic)
    if (num >= row.first) return row;
  // A magnitude of 0 and an empty letter, for negative numbers. Whoever divides by the magnitude
  // has to check for 0 first.
  return {};
}

std::string GetOrderOfMagnitudeForBigNumber(const Decimal& num) {
  // 1000 has four characters, and (4 - 1) / 3 is 1, the place of "K"; 999 gives 0. Longer numbers
  // than the list provides for keep its last letter.
  size_t thousands = (num.ToText().size() - 1) / 3;
  return BigNumberMagnitudeDic[std::min(thousands, std::size(BigNumberMagnitudeDic) - 1)];
}

// Rounded down, as all that may promise something.
std::string BigNumbersFormatter(float value) {
  // Written as a negation so that NaN, for which every comparison is false, takes this way too.
  if (!(value >= 10'000)) return ToText(value);
  double scaled = value / 1000.0;
  size_t suffix = 1;
  for (; scaled >= 1000; ++suffix) {
    // Infinity ends here, as no division brings it below 1000.
    if (suffix + 1 == std::size(BigNumberSuffixes)) return "";
    scaled /= 1000;
  }
  // Cuts to tenths before formatting: 999,980 becomes 999.98, then 999.9. Left to the formatter,
  // it could be rounded up to 1000.0.
  return ToText(std::floor(scaled * 10) / 10, "N1") + BigNumberSuffixes[suffix];
}

// Divides down to the two leading digits and lets the second decide: 16,000 gives 16 with a unit
// of 1000, then 1 + 1 = 2, times 1000 and 10, so 20,000. With 15,000 the 5 adds nothing and the
// result is 10,000.
std::int64_t roundJackpotNumber(double bet) {
  constexpr double Largest = 9e18;  // the next step is beyond 64 bits
  if (!(bet >= 10 && bet < Largest)) {
    log::Warning("Round jackpot error: {0} can't be rounded to its first digit", bet);
    // Converting NaN or a double beyond 64 bits to an integer is undefined, hence the 0 and the
    // clamp. Numbers below 10 merely lose their fraction.
    return std::isnan(bet) ? 0 : static_cast<std::int64_t>(std::clamp(bet, -Largest, Largest));
  }
  std::int64_t unit = 1, leading = static_cast<std::int64_t>(bet);
  for (; leading >= 100; leading /= 10) unit *= 10;
  return (leading / 10 + (leading % 10 > 5 ? 1 : 0)) * unit * 10;
}

std::string GetRankText(int index, bool returnWithRank, int rankPercentageFontSize) {
  return std::to_string(index) + (returnWithRank ? GetOnlyRankText(index, rankPercentageFontSize) : "");
}

std::string GetOnlyRankText(int number, int rankPercentageFontSize) {
  // 11, 12 and 13 take "th" in every hundred, so 111 does as well, but 101 and 121 are "st".
  bool isTeen = number % 100 >= 11 && number % 100 <= 13;
  // The remainder of a negative number is negative or 0 and matches none of the special endings,
  // so -1 gets "th".
  int last = isTeen ? 0 : number % 10;
  const char* ending = last == 1 ? "st" : last == 2 ? "nd" : last == 3 ? "rd" : "th";
  return Sized(ending, static_cast<float>(rankPercentageFontSize));
}

std::string GetSpinMessage(int index) {
  if (index < 0) return Random::Pick(spinTextsOptions);
  return spinTextsOptions[std::min(static_cast<size_t>(index), spinTextsOptions.size() - 1)];
}

std::string getClubStringByClubID(int clubID) {
  switch (clubID) {
    case 1:
      return "Millionaire";
    case 2:
      return "Billionaire";
    case 3:
      return "Trillionaire";
    default:
      return "None";
  }
}

std::string TrimSpaces(std::string_view inputString) {
  auto first = inputString.find_first_not_of(' ');
  if (first == inputString.npos) return "";
  // Only blanks at the ends go; a tab stops the trimming and stays, with whatever blanks lie
  // before it.
  return std::string(inputString.substr(first, inputString.find_last_not_of(' ') - first + 1));
}

// Asks for no more than an "@" and a "." somewhere in the text, in either order.
bool IsEmailValid(std::string_view emailAddress) {
  return emailAddress.find('@') != emailAddress.npos && emailAddress.find('.') != emailAddress.npos;
}

// Linear, without clamping. fromMin and fromMax must differ, as their difference is the divisor.
float Map(float value, float fromMin, float fromMax, float toMin, float toMax) {
  return (value - fromMin) / (fromMax - fromMin) * (toMax - toMin) + toMin;
}

}  // namespace Utils
