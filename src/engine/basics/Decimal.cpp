/*
 * Does decimal arithmetic on whole numbers: a value is a sign, digits below 10^28 and the number
 * of those digits that stand after the point. Steps that may outgrow 28 digits work on a Wide, two
 * such numbers side by side, and FromWide brings the result back by rounding off surplus decimals
 * or throwing. Parse is the way in for text and, through FromText, for floating point.
 */
#include "engine/basics/Decimal.h"

#include <charconv>

namespace engine {
namespace {

constexpr int MostDigits = 28;
__extension__ using Digits = unsigned __int128;

constexpr auto PowersOfTen = [] {
  std::array<Digits, MostDigits + 1> powers{1};
  for (size_t i = 1; i < powers.size(); ++i) powers[i] = powers[i - 1] * 10;
  return powers;
}();
constexpr Digits Limit = PowersOfTen[MostDigits];

int CountDigits(Digits digits) {
  // Zero has no digits. The count stops at 29, where the table ends.
  int count = 0;
  while (count <= MostDigits && digits >= PowersOfTen[static_cast<size_t>(count)]) ++count;
  return count;
}
Digits TenTo(int power) {
  return PowersOfTen[static_cast<size_t>(power)];
}

// Whether what was cut off makes the number before it grow by one.
bool GoesUp(Digits kept, Digits cutOff, Digits unit, Decimal::Rounding rounding) {
  // Compares the part cut off with what is missing to a full unit; equal means exactly half. Half
  // to even then leaves 2.5 at 2 and takes 3.5 to 4.
  Digits rest = unit - cutOff;
  if (cutOff != rest) return cutOff > rest;
  return rounding == Decimal::Rounding::HalfAwayFromZero || kept % 2 == 1;
}

[[noreturn]] void ThrowTooLarge() {
  throw std::range_error("A decimal number is too large");
}

}  // namespace

// What a step in between may need: upper * 10^28 + lower.
struct Decimal::Wide {
  Digits upper, lower;

  // Multiplies by 10^places without overflow by splitting first; places must lie between 0 and 28.
  // With 2 places, 5 * 10^27 is split at 10^26 and gives upper 50, lower 0.
  static Wide Scaled(Digits digits, int places) {
    Digits split = TenTo(MostDigits - places);
    return {digits / split, digits % split * TenTo(places)};
  }
  // Compares upper first, so the order of the fields matters, and lower has to stay below 10^28.
  auto operator<=>(const Wide&) const = default;
};

Decimal Decimal::FromWide(bool isNegative, Wide value, int decimals) {
  // As many digits must go as upper has, or more if over 28 decimals would remain. Only decimals
  // may be cut; losing digits before the point would change the size of the number, so that
  // throws.
  int cut = std::max(CountDigits(value.upper), decimals - MostDigits);
  if (cut > decimals) ThrowTooLarge();
  Digits unit = TenTo(cut);
  Digits kept = value.upper * TenTo(MostDigits - cut) + value.lower / unit;
  if (cut > 0 && GoesUp(kept, value.lower % unit, unit, Rounding::HalfToEven)) ++kept;
  if (kept < Limit) return Decimal(isNegative, kept, decimals - cut);
  if (decimals == cut) ThrowTooLarge();
  // Rounding up 28 nines gives exactly 10^28, one digit too many. Its last digit is a zero, so
  // dropping it costs nothing but a decimal.
  return Decimal(isNegative, kept / 10, decimals - cut - 1);
}

Decimal Decimal::FromText(const std::string& text) {
  auto value = Parse(text);
  if (!value) throw std::range_error("No decimal number can hold " + text);
  return *value;
}
// Goes through text, so that 0.1 becomes exactly 0.1 and not its binary neighbour. NaN and
// infinity do not parse and throw.
Decimal::Decimal(double value) : Decimal(FromText(fmt::format("{:.15g}", value))) {}
Decimal::Decimal(float value) : Decimal(FromText(fmt::format("{:.7g}", value))) {}

// Gathers up to 28 digits as a whole number, with an exponent that tells where the point belongs:
// "-12.50" gives 1250 and -2. Of the digits beyond, only what rounding needs is remembered.
std::optional<Decimal> Decimal::Parse(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  bool isNegative = text.starts_with('-');
  if (isNegative || text.starts_with('+')) text.remove_prefix(1);

  Digits digits = 0, firstCut = 0;
  int exponent = 0;
  bool hasDigit = false, hasPoint = false, isCut = false, hasMoreCut = false;
  size_t i = 0;
  for (; i < text.size(); ++i) {
    if (text[i] == '.' && !hasPoint) {
      hasPoint = true;
      continue;
    }
    if (text[i] < '0' || text[i] > '9') break;
    hasDigit = true;
    auto digit = static_cast<Digits>(text[i] - '0');
    // Once one digit did not fit, none is taken any more, even if a smaller one would fit.
    if (!isCut && digits * 10 + digit < Limit) {
      digits = digits * 10 + digit;
      if (hasPoint) --exponent;
      continue;
    }
    if (!isCut) firstCut = digit;
    if (isCut && digit) hasMoreCut = true;
    isCut = true;
    // A digit cut before the point still counts for the size of the number.
    if (!hasPoint) ++exponent;
  }
  if (!hasDigit) return {};
  if (i < text.size()) {
    if (text[i] != 'e' && text[i] != 'E') return {};
    auto power = text.substr(i + 1);
    if (power.starts_with('+')) power.remove_prefix(1);
    int value = 0;
    auto [end, error] = std::from_chars(power.data(), power.data() + power.size(), value);
    if (error != std::errc() || end != power.data() + power.size() || std::abs(value) > 1000) return {};
    exponent += value;
  }

  if (firstCut > 5 || (firstCut == 5 && (hasMoreCut || digits % 2 == 1))) ++digits;
  // Zero keeps its decimals, so "0.00" stays as written, and it leaves before the loop below,
  // which could not make it grow.
  if (digits == 0) return Decimal(false, 0, std::clamp(-exponent, 0, MostDigits));
  for (; exponent > 0; --exponent) {
    digits *= 10;
    if (digits >= Limit) return {};
  }
  // Rounding up may have reached 10^28; this fits only if a decimal can be given up.
  if (digits == Limit) {
    if (exponent == 0) return {};
    digits /= 10;
    ++exponent;
  }
  int surplus = -exponent - MostDigits;
  // Fewer than 29 digits moved this far right are less than a tenth of the last decimal, so
  // nothing remains.
  if (surplus > MostDigits) return Decimal();
  return surplus > 0 ? FromWide(isNegative, {0, digits}, -exponent) : Decimal(isNegative, digits, -exponent);
}

std::string Decimal::ToText() const {
  std::string text;
  // Built from the last digit to the first and turned round at the end. Zeros fill up to one digit
  // before the point: 5 with two decimals becomes "500", "50.0" and then "0.05".
  for (Digits rest = _digits; rest != 0; rest /= 10) text += static_cast<char>('0' + static_cast<int>(rest % 10));
  while (text.size() <= static_cast<size_t>(_decimals)) text += '0';
  if (_decimals > 0) text.insert(static_cast<size_t>(_decimals), 1, '.');
  if (_isNegative) text += '-';
  return {text.rbegin(), text.rend()};
}

double Decimal::ToDouble() const {
  double value = 0;
  auto text = ToText();
  std::from_chars(text.data(), text.data() + text.size(), value);
  return value;
}

std::int64_t Decimal::ToInt64() const {
  Digits whole = _digits / TenTo(_decimals);
  // The negative side reaches one further. The sign is applied to the unsigned value, as the
  // smallest number has no positive twin.
  Digits largest = Digits(std::numeric_limits<std::int64_t>::max()) + (_isNegative ? 1 : 0);
  if (whole > largest) ThrowTooLarge();
  auto value = static_cast<std::uint64_t>(whole);
  return static_cast<std::int64_t>(_isNegative ? 0 - value : value);
}

Decimal Decimal::Round(int decimals, Rounding rounding) const {
  // Never adds decimals: 1.5 rounded to three stays 1.5.
  if (decimals < 0 || decimals >= _decimals) return *this;
  Digits unit = TenTo(_decimals - decimals);
  Digits kept = _digits / unit;
  if (GoesUp(kept, _digits % unit, unit, rounding)) ++kept;
  return Decimal(_isNegative, kept, decimals);
}
Decimal Decimal::Truncate() const {
  return Decimal(_isNegative, _digits / TenTo(_decimals), 0);
}
Decimal Decimal::Floor() const {
  auto whole = Truncate();
  // Truncate goes towards zero, so a negative number with a fraction needs one less: -1.5 gives
  // -1, then -2. The comparison is by value, so -2.00 stays -2.
  return _isNegative && whole != *this ? whole - 1 : whole;
}
Decimal Decimal::Ceil() const {
  return -(-*this).Floor();
}

Decimal Decimal::operator-() const {
  return Decimal(!_isNegative, _digits, _decimals);
}

Decimal operator+(const Decimal& a, const Decimal& b) {
  int decimals = std::max(a._decimals, b._decimals);
  auto large = Decimal::Wide::Scaled(a._digits, decimals - a._decimals);
  auto small = Decimal::Wide::Scaled(b._digits, decimals - b._decimals);
  bool isNegative = a._isNegative;
  // The larger amount comes first and lends its sign, because the unsigned subtraction below must
  // not go under zero.
  if (large < small) {
    std::swap(large, small);
    isNegative = b._isNegative;
  }
  if (a._isNegative == b._isNegative) {
    large.upper += small.upper;
    large.lower += small.lower;
    if (large.lower >= Limit) large = {large.upper + 1, large.lower - Limit};
  } else {
    // Borrows from upper, which is at least 1 here, since large is not below small.
    if (large.lower < small.lower) large = {large.upper - 1, large.lower + Limit};
    large.upper -= small.upper;
    large.lower -= small.lower;
  }
  return Decimal::FromWide(isNegative, large, decimals);
}

Decimal operator*(const Decimal& a, const Decimal& b) {
  // In halves of 14 digits, since the whole product has up to 56.
  const Digits half = TenTo(MostDigits / 2);
  Digits a1 = a._digits / half, a0 = a._digits % half;
  Digits b1 = b._digits / half, b0 = b._digits % half;
  Digits middle = a1 * b0 + a0 * b1;
  // The middle counts in units of 10^14: its lower half moves up into lower, the rest goes to
  // upper. The sums stay below 2 * 10^28, so nothing overflows.
  Digits lower = a0 * b0 + middle % half * half;
  Decimal::Wide product{a1 * b1 + middle / half + lower / Limit, lower % Limit};
  return Decimal::FromWide(a._isNegative != b._isNegative, product, a._decimals + b._decimals);
}

Decimal operator/(const Decimal& a, const Decimal& b) {
  if (b._digits == 0) throw std::range_error("A decimal number was divided by zero");
  if (a._digits == 0) return {};
  Digits quotient = a._digits / b._digits, rest = a._digits % b._digits;
  int decimals = a._decimals - b._decimals;
  // Long division, one decimal a round: 1 / 8 takes the rests 1, 2 and 4 and ends at 0.125. A
  // divisor with more decimals starts below zero, so 6 / 0.5 needs a round although it comes out
  // even. The quotient's limit leaves room for one more digit.
  while ((rest != 0 || decimals < 0) && quotient < Limit / 10 && decimals < MostDigits) {
    rest *= 10;
    quotient = quotient * 10 + rest / b._digits;
    rest %= b._digits;
    ++decimals;
  }
  if (rest != 0 && GoesUp(quotient, rest, b._digits, Decimal::Rounding::HalfToEven)) ++quotient;
  // The quotient was full before the point was reached, so the result has too many whole digits.
  if (decimals < 0) ThrowTooLarge();
  return Decimal::FromWide(a._isNegative != b._isNegative, {quotient / Limit, quotient % Limit}, decimals);
}

// Compares by value: 1.5 and 1.50 are equal though their texts differ. Zero never carries a minus,
// so different signs settle it; between two negatives the larger amount is the smaller number.
std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
  if (a._isNegative != b._isNegative) return a._isNegative ? std::strong_ordering::less : std::strong_ordering::greater;
  int decimals = std::max(a._decimals, b._decimals);
  auto left = Decimal::Wide::Scaled(a._digits, decimals - a._decimals);
  auto right = Decimal::Wide::Scaled(b._digits, decimals - b._decimals);
  return a._isNegative ? right <=> left : left <=> right;
}

}  // namespace engine
