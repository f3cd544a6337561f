// Numbers and short texts as players read them.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "core/Names.h"
#include "engine/basics/Decimal.h"

namespace Utils {

enum class RoundingType { Floor = 0, Closest = 1, Ceil = 2 };

// What the operations below have in common. Numbers below a thousand are shown whole; 0 and negative ones plainly.
std::string FormatNumberToString(const Decimal& num, int digits, float percentageFontSize, RoundingType rounding,
                                 bool skipLetter);

// A coin amount with the letter of its magnitude, drawn a little smaller: (1234567, 2, 100) is "1.23M".
template <class Number>
std::string ToNumberFormatted(const Number& num, int digits, float percentageFontSize = 80,
                              RoundingType rounding = RoundingType::Floor) {
  return FormatNumberToString(Decimal(num), digits, percentageFontSize, rounding, false);
}
inline std::string ToNumberFormattedLetterless(std::int64_t num, int digits,
                                               RoundingType rounding = RoundingType::Floor) {
  return FormatNumberToString(num, digits, 0, rounding, true);
}

// The largest magnitude that fits, with its letter: 10^6 and "M". 0 and none for small and negative numbers.
std::pair<std::int64_t, std::string_view> GetOrderOfMagnitudeForNumber(const Decimal& num);
// By the length of the number's text, up to "S" for 10^21.
std::string GetOrderOfMagnitudeForBigNumber(const Decimal& num);

std::string BigNumbersFormatter(float value);  // "12.3k" from 10,000 up; empty when there is no suffix for it
std::int64_t roundJackpotNumber(double bet);   // to its first digit; a second one of 5 still rounds down

std::string GetRankText(int index, bool returnWithRank = true, int rankPercentageFontSize = 100);  // "21st"
std::string GetOnlyRankText(int number, int rankPercentageFontSize = 100);                         // "st"

// What the machine says while its reels spin.
inline constexpr const char* HERE_WE_GO = "Here we go!";
inline constexpr const char* SPINNING = "Spinning...";
inline constexpr const char* GOOD_LUCK = "Good Luck!";
inline constexpr const char* ROUND_WE_GO = "Round we go!";
inline constexpr const char* SPIN_SPIN_SPIN = "Spin! Spin! Spin!";
inline constexpr const char* LETS_GO = "Let's Go!";
std::string GetSpinMessage(int index = -1);  // any of them; the last one stands for all higher numbers

std::string getClubStringByClubID(int clubID);
std::string TrimSpaces(std::string_view inputString);  // blanks only
bool IsEmailValid(std::string_view emailAddress);
float Map(float value, float fromMin, float fromMax, float toMin, float toMax);  // goes beyond the ends, too

}  // namespace Utils
