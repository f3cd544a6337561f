// An exact decimal number of up to 28 significant digits: money and factors that must not drift.
#pragma once

#include <compare>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// It remembers the decimals it was written with: 1.50 stays "1.50". Results that need more than 28 digits are rounded
// half to even; those that no 28 digits can hold, and a division by zero, throw a std::range_error.
class Decimal {
 public:
  enum class Rounding { HalfToEven, HalfAwayFromZero };

  constexpr Decimal() = default;
  template <std::integral Whole>
  constexpr Decimal(Whole value) : _digits(value < 0 ? -Digits(value) : Digits(value)), _isNegative(value < 0) {}
  explicit Decimal(double value);  // its first 15 significant digits
  explicit Decimal(float value);   // its first 7

  static std::optional<Decimal> Parse(std::string_view text);  // "-12.50", "1.5e3"
  std::string ToText() const;                                  // every stored decimal, no groups
  double ToDouble() const;
  std::int64_t ToInt64() const;  // without the decimals

  Decimal Round(int decimals = 0, Rounding rounding = Rounding::HalfToEven) const;
  Decimal Floor() const;
  Decimal Ceil() const;
  Decimal Truncate() const;

  Decimal operator-() const;
  friend Decimal operator+(const Decimal& a, const Decimal& b);
  friend Decimal operator-(const Decimal& a, const Decimal& b) { return a + -b; }
  friend Decimal operator*(const Decimal& a, const Decimal& b);
  friend Decimal operator/(const Decimal& a, const Decimal& b);
  Decimal& operator+=(const Decimal& other) { return *this = *this + other; }
  Decimal& operator-=(const Decimal& other) { return *this = *this - other; }
  Decimal& operator*=(const Decimal& other) { return *this = *this * other; }
  Decimal& operator/=(const Decimal& other) { return *this = *this / other; }

  friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
  friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

 private:
  __extension__ using Digits = unsigned __int128;
  struct Wide;
  Decimal(bool isNegative, Digits digits, int decimals)
      : _digits(digits), _decimals(static_cast<std::int16_t>(decimals)), _isNegative(isNegative && digits != 0) {}
  static Decimal FromWide(bool isNegative, Wide value, int decimals);
  static Decimal FromText(const std::string& text);

  Digits _digits = 0;
  std::int16_t _decimals = 0;
  bool _isNegative = false;
};

}  // namespace engine
