/*
 * Fills the places of a pattern and writes single values by a format. FormatShown copies the
 * pattern sign by sign and hands what stands between braces to FillPlace, which picks the value
 * and asks Shown::ToText for its text. There a number with a format first becomes plain digits
 * without an exponent and then passes through Digits, while a date goes to WriteDate. An empty
 * optional means that the format can't be used; it travels back up, where FormatShown leaves the
 * place as it stands, ToText falls back to the empty format, and TellOnce logs it.
 */
#include "engine/basics/Format.h"

#include <charconv>
#include <span>

#include "engine/basics/Console.h"
#include "engine/basics/Letters.h"

namespace engine {
namespace {

// A number digit by digit, so that every kind of number is rounded and grouped by the same few lines.
struct Digits {
  bool isNegative = false;
  std::string whole;     // without leading zeros; empty for none
  std::string decimals;  // as many as there are

  // Takes an optional minus, digits and at most one point; an exponent would end up among the
  // digits. "-0.50" gives a minus, an empty whole and "50".
  static Digits Of(std::string_view plain) {
    Digits digits;
    digits.isNegative = plain.starts_with('-');
    if (digits.isNegative) plain.remove_prefix(1);
    auto point = std::min(plain.find('.'), plain.size());
    auto first = std::min(plain.find_first_not_of('0'), point);
    digits.whole = plain.substr(first, point - first);
    if (point < plain.size()) digits.decimals = plain.substr(point + 1);
    return digits;
  }

  // Rounds half away from zero, as the sign is kept apart and the first digit cut off decides
  // alone. 99.96 to one place: the 6 goes up, the 9 becomes 0, the carry turns 99 into 00, and the
  // 1 left over goes in front, for 100.0. With fewer decimals than places it fills up with zeros.
  void Round(size_t places) {
    bool goesUp = decimals.size() > places && decimals[places] >= '5';
    decimals.resize(places, '0');
    for (auto* part : {&decimals, &whole}) {
      for (size_t i = part->size(); goesUp && i-- > 0;) {
        goesUp = (*part)[i] == '9';
        (*part)[i] = goesUp ? '0' : static_cast<char>((*part)[i] + 1);
      }
    }
    if (goesUp) whole.insert(0, 1, '1');
  }
  void DropClosingZeros(size_t fewest) {
    while (decimals.size() > fewest && decimals.back() == '0') decimals.pop_back();
  }
  void FillWhole(size_t fewest) {
    if (whole.size() < fewest) whole.insert(0, fewest - whole.size(), '0');
  }
  // Comes last, since Round would take a comma for a digit. It works from the right, so that the
  // places still to come don't shift: 1234567, 1234,567, 1,234,567.
  void Group() {
    for (size_t place = whole.size(); place > 3; place -= 3) whole.insert(place - 3, 1, ',');
  }
  std::string ToText() const {
    // Looked at after rounding, so that -0.4 without decimals is "0" and not "-0".
    bool isZero = (whole + decimals).find_first_of("123456789") == std::string::npos;
    return (isNegative && !isZero ? "-" : "") + whole + (decimals.empty() ? "" : "." + decimals);
  }
};

// Without an exponent, however large or small.
template <class Float>
std::string PlainText(Float value, int significantDigits) {
  // Needs a finite value, since "inf" and "nan" have no exponent to read. Rounding to this many
  // digits also removes binary noise: 2.675 is stored slightly too low, but 15 digits give 2.675
  // again, which then rounds to 2.68.
  auto text = fmt::format("{:.{}e}", value, significantDigits - 1);  // "-1.2345e+03"
  auto mark = text.find('e');
  int exponent = std::stoi(text.substr(mark + 1));
  bool isNegative = text.front() == '-';
  std::string digits = text.substr(isNegative, mark - isNegative);
  if (digits.size() > 1) digits.erase(1, 1);
  // 12345 with exponent -3 becomes 00012345 with the point after the first digit, 0.0012345; with
  // exponent 3 the point stands after the fourth, 1234.5.
  if (exponent < 0) digits.insert(0, static_cast<size_t>(-exponent), '0');
  size_t point = static_cast<size_t>(std::max(exponent, 0)) + 1;
  if (digits.size() < point) digits.resize(point, '0');
  return (isNegative ? "-" : "") + digits.substr(0, point) + "." + digits.substr(point);
}

template <class Float>
std::string ShortestText(Float value) {
  if (std::isnan(value)) return "NaN";
  if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
  if (value == 0) return "0";
  bool isPlain = std::abs(value) >= Float(1e-5) && std::abs(value) < Float(1e15);
  char buffer[64];
  auto end = std::to_chars(buffer, buffer + sizeof buffer, value,
                           isPlain ? std::chars_format::fixed : std::chars_format::scientific);
  std::string text(buffer, end.ptr);
  std::replace(text.begin(), text.end(), 'e', 'E');
  return text;
}

// "N0", "f1", "D2": a letter, and a number that it explains.
std::optional<std::string> WriteByLetter(Digits digits, char letter, std::string_view count) {
  // Without a count, D asks for one whole digit and N and F for two decimals, so "N" writes 12 as
  // 12.00.
  int places = letter == 'D' ? 1 : 2;
  if (!count.empty()) {
    auto [end, error] = std::from_chars(count.data(), count.data() + count.size(), places);
    if (error != std::errc() || end != count.data() + count.size() || places < 0 || places > 99) return {};
  }
  digits.Round(letter == 'D' ? 0 : static_cast<size_t>(places));
  digits.FillWhole(letter == 'D' ? static_cast<size_t>(places) : 1);
  if (letter == 'N') digits.Group();
  return digits.ToText();
}

// "0.00", "0.##", "#,##0": a 0 is always written, a # only when it says something.
std::optional<std::string> WriteByPattern(Digits digits, std::string_view pattern) {
  if (pattern.find_first_not_of("0#,.") != pattern.npos) return {};
  auto point = std::min(pattern.find('.'), pattern.size());
  auto whole = pattern.substr(0, point), decimals = pattern.substr(std::min(point + 1, pattern.size()));
  if (decimals.find_first_of(",.") != decimals.npos) return {};
  digits.Round(decimals.size());
  // Round has left as many decimals as the pattern has signs; those after its last 0 go again if
  // they are zeros. Without a 0, rfind gives npos, and adding 1 wraps to 0: "0.##" writes 2.0 as 2
  // and 0.126 as 0.13.
  digits.DropClosingZeros(decimals.rfind('0') + 1);
  digits.FillWhole(static_cast<size_t>(std::count(whole.begin(), whole.end(), '0')));
  if (whole.find(',') != whole.npos) digits.Group();
  return digits.ToText();
}

// The format must not be empty, as its first sign is read. What is no known letter is tried as a
// pattern, where "Z9" fails.
std::optional<std::string> WriteNumber(std::string_view plain, std::string_view format) {
  auto digits = Digits::Of(plain);
  char letter = static_cast<char>(std::toupper(static_cast<unsigned char>(format.front())));
  if (letter == 'N' || letter == 'F' || letter == 'D') return WriteByLetter(digits, letter, format.substr(1));
  return WriteByPattern(digits, format);
}

constexpr const char* DayNames[] = {"Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday"};
constexpr const char* MonthNames[] = {"January", "February", "March",     "April",   "May",      "June",
                                      "July",    "August",   "September", "October", "November", "December"};

std::string WriteDate(UtcTime time, std::string_view pattern) {
  using namespace std::chrono;
  if (pattern.size() <= 1) {
    char letter = pattern.empty() ? 'G' : pattern.front();
    pattern = letter == 'D'   ? "dddd, MMMM d, yyyy"
              : letter == 'd' ? "M/d/yyyy"
              : letter == 't' ? "h:mm tt"
              : letter == 'T' ? "h:mm:ss tt"
              : letter == 'g' ? "M/d/yyyy h:mm tt"
                              : "M/d/yyyy h:mm:ss tt";
  }
  // Rounds down rather than towards zero, so that a time before 1970 gets its own day and a clock
  // that isn't negative.
  auto day = floor<days>(time);
  year_month_day date(day);
  hh_mm_ss clock(floor<seconds>(time - day));
  auto hour = clock.hours().count();
  std::string_view dayName = DayNames[weekday(day).c_encoding()];
  std::string_view monthName = MonthNames[unsigned(date.month()) - 1];

  std::string text;
  for (size_t i = 0; i < pattern.size();) {
    char letter = pattern[i];
    // A run of the same letter is one field, and its length picks the form: d 5, dd 05, ddd Mon,
    // dddd Monday.
    size_t count = std::min(pattern.find_first_not_of(letter, i), pattern.size()) - i;
    auto number = [&](auto value) { text += fmt::format("{:0{}}", value, std::min<size_t>(count, 2)); };
    auto name = [&](std::string_view whole) { text += count == 3 ? whole.substr(0, 3) : whole; };
    switch (letter) {
      case 'd':
        count > 2 ? name(dayName) : number(unsigned(date.day()));
        break;
      case 'M':
        count > 2 ? name(monthName) : number(unsigned(date.month()));
        break;
      case 'y':
        count > 2 ? void(text += fmt::format("{:04}", int(date.year()))) : number(int(date.year()) % 100);
        break;
      case 'H':
        number(hour);
        break;
      case 'h':
        // Midnight and noon both read 12 here: 0 and 12 give 12, 13 gives 1.
        number(hour % 12 == 0 ? 12 : hour % 12);
        break;
      case 'm':
        number(clock.minutes().count());
        break;
      case 's':
        number(clock.seconds().count());
        break;
      case 't':
        text += std::string_view(hour < 12 ? "AM" : "PM").substr(0, count);
        break;
      default:
        text.append(count, letter);
    }
    i += count;
  }
  return text;
}

void TellOnce(std::string_view pattern) {
  static std::set<std::string, std::less<>> told;
  // Patterns can come from servers, so the set stops growing at 200; after that nothing new is
  // logged.
  if (told.size() >= 200 || !told.emplace(pattern).second) return;
  Console::Warning("The format \"{}\" can't be filled", pattern);
}

// What stands between the braces: which value, how wide, and its format.
std::optional<std::string> FillPlace(std::string_view place, std::span<const Shown> values) {
  // Only the first colon divides, so that a format may hold more of them, as "hh:mm tt" does.
  // "0,-3:N2" is value 0, width -3, format N2.
  auto colon = std::min(place.find(':'), place.size());
  auto format = place.substr(std::min(colon + 1, place.size()));
  size_t index = 0;
  auto [next, error] = std::from_chars(place.data(), place.data() + colon, index);
  if (error != std::errc() || index >= values.size()) return {};
  int width = 0;
  if (next != place.data() + colon) {
    if (*next != ',') return {};
    auto [end, widthError] = std::from_chars(next + 1, place.data() + colon, width);
    if (widthError != std::errc() || end != place.data() + colon || std::abs(width) > 1000) return {};
  }
  auto text = values[index].ToText(format);
  // A negative width pads on the right, a positive one on the left; longer text is never cut.
  if (text && width) text = width < 0 ? fmt::format("{:<{}}", *text, -width) : fmt::format("{:>{}}", *text, width);
  return text;
}

}  // namespace

std::optional<std::string> Shown::ToText(std::string_view format) const {
  return std::visit(
      [&](const auto& value) -> std::optional<std::string> {
        using Value = std::remove_cvref_t<decltype(value)>;
        if constexpr (std::is_same_v<Value, std::string_view>) {
          return std::string(value);
        } else if constexpr (std::is_same_v<Value, bool>) {
          return value ? "True" : "False";
        } else if constexpr (std::is_same_v<Value, UtcTime>) {
          return WriteDate(value, format);
        } else if constexpr (std::is_floating_point_v<Value>) {
          if (format.empty() || !std::isfinite(value)) return ShortestText(value);
          // 15 digits for a double and 7 for a float.
          return WriteNumber(PlainText(value, std::numeric_limits<Value>::digits10 + std::is_same_v<Value, float>),
                             format);
        } else {
          auto plain = [&] {
            if constexpr (std::is_same_v<Value, Decimal>)
              return value.ToText();
            else
              return std::to_string(value);
          }();
          return format.empty() ? plain : WriteNumber(plain, format);
        }
      },
      _value);
}

std::string FormatShown(std::string_view pattern, std::initializer_list<Shown> values) {
  std::string text;
  bool isSound = true;
  for (size_t i = 0; i < pattern.size(); ++i) {
    char sign = pattern[i];
    if (sign != '{' && sign != '}') {
      text += sign;
      continue;
    }
    if (i + 1 < pattern.size() && pattern[i + 1] == sign) {  // "{{" is a brace
      text += sign;
      ++i;
      continue;
    }
    auto end = sign == '{' ? pattern.find('}', i) : pattern.npos;
    auto filled = end == pattern.npos ? std::nullopt
                                      : FillPlace(pattern.substr(i + 1, end - i - 1), {values.begin(), values.size()});
    if (filled) {
      text += Apart(std::move(*filled));
      i = end;
    } else {
      // Only the brace is written here; the loop then copies the rest of the place sign by sign,
      // so {name} comes out unchanged.
      text += sign;
      isSound = false;
    }
  }
  if (!isSound) TellOnce(pattern);
  return text;
}

std::string ToText(const Shown& value, std::string_view format) {
  if (auto text = value.ToText(format)) return *text;
  TellOnce(format);
  // Every kind of value has a text for the empty format, so this optional is never empty.
  return *value.ToText({});
}

}  // namespace engine
