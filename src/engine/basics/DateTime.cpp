/*
 * Reads the date forms of servers and HTTP headers, writes them back as ISO text and converts them
 * to UTC or local time. Parse lets a Scanner walk once over the text and fill Parts, day first,
 * then time, then offset; faults are only noted on the way and judged together at the end. The
 * digits are stored as written with the offset beside them, so the conversion happens only when
 * Utc or Local is called.
 */
#include "engine/basics/DateTime.h"

namespace engine {
namespace {

using namespace std::chrono;

constexpr std::string_view MonthNames[] = {"jan", "feb", "mar", "apr", "may", "jun",
                                           "jul", "aug", "sep", "oct", "nov", "dec"};

// Takes a text apart from its start. Whatever does not fit makes it fail, and a failed one stays so.
class Scanner {
 public:
  explicit Scanner(std::string_view text) : _rest(text) {}

  bool IsSound() const { return _isSound; }
  bool IsAtEnd() const { return _rest.empty(); }
  bool IsAtDigit() const { return !_rest.empty() && IsDigit(_rest.front()); }
  bool Skip(char sign) {
    if (!_rest.starts_with(sign)) return false;
    _rest.remove_prefix(1);
    return true;
  }
  void SkipBlanks() {
    while (Skip(' ')) {
    }
  }
  void Want(char sign) {
    if (!Skip(sign)) _isSound = false;
  }

  // Takes at most the given number of digits and leaves the rest for the next step; too few mark
  // the scan as failed. The limit also keeps the value far from overflow.
  int Number(size_t fewest, size_t most) {
    size_t count = 0;
    int value = 0;
    for (; count < most && IsAtDigit(); ++count) {
      value = value * 10 + (_rest.front() - '0');
      _rest.remove_prefix(1);
    }
    if (count < fewest) _isSound = false;
    return value;
  }
  // The digits after a point, in ten millionths.
  int Fraction() {
    int value = 0;
    // The unit reaches zero after seven digits, so further ones are consumed but add nothing. "12"
    // gives 1,200,000.
    for (int unit = 1'000'000; IsAtDigit(); unit /= 10, _rest.remove_prefix(1)) value += (_rest.front() - '0') * unit;
    return value;
  }
  std::string Word() {
    std::string word;
    for (; !_rest.empty() && std::isalpha(static_cast<unsigned char>(_rest.front())); _rest.remove_prefix(1)) {
      word += static_cast<char>(std::tolower(static_cast<unsigned char>(_rest.front())));
    }
    return word;
  }

 private:
  static bool IsDigit(char sign) { return sign >= '0' && sign <= '9'; }
  std::string_view _rest;
  bool _isSound = true;
};

struct Parts {
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, fraction = 0;
  std::optional<minutes> offset;
};

void ReadDay(Scanner& scan, Parts& parts) {
  if (!scan.IsAtDigit()) {  // "Mon, 05 Jan 2026"
    scan.Word();
    scan.Want(',');
    scan.SkipBlanks();
    parts.day = scan.Number(1, 2);
    scan.Want(' ');
    // An unknown name finds the end of the table and becomes month 13, which Parse refuses.
    auto month = std::find(std::begin(MonthNames), std::end(MonthNames), scan.Word());
    parts.month = static_cast<int>(month - std::begin(MonthNames)) + 1;
    scan.Want(' ');
    parts.year = scan.Number(4, 4);
    return;
  }
  int first = scan.Number(1, 4);
  // The sign after the first number decides: a slash means that it was the month, otherwise it has
  // to be the year.
  if (scan.Skip('/')) {  // "01/05/2026"
    parts.month = first;
    parts.day = scan.Number(1, 2);
    scan.Want('/');
    parts.year = scan.Number(4, 4);
  } else {
    parts.year = first;
    scan.Want('-');
    parts.month = scan.Number(1, 2);
    scan.Want('-');
    parts.day = scan.Number(1, 2);
  }
}

void ReadTime(Scanner& scan, Parts& parts) {
  parts.hour = scan.Number(1, 2);
  scan.Want(':');
  parts.minute = scan.Number(2, 2);
  if (scan.Skip(':')) parts.second = scan.Number(2, 2);
  if (scan.Skip('.')) parts.fraction = scan.Fraction();
  scan.SkipBlanks();
}

// What follows the time: the half of the day, the offset, or both.
std::optional<minutes> ReadOffset(Scanner& scan, Parts& parts) {
  auto word = scan.Word();
  if (word == "am" || word == "pm") {
    // No NUL is expected here: wanting one is how the scan is made to fail, as for "13:30 PM".
    if (parts.hour < 1 || parts.hour > 12) scan.Want('\0');
    // Twelve counts as zero before the half is added: 12:05 am is 0:05, 12:30 pm stays 12:30.
    parts.hour = parts.hour % 12 + (word == "pm" ? 12 : 0);
    scan.SkipBlanks();
    word = scan.Word();
  }
  if (word == "z" || word == "gmt" || word == "utc") return minutes(0);
  if (!word.empty()) scan.Want('\0');
  bool isBehind = scan.Skip('-');
  if (!isBehind && !scan.Skip('+')) return {};
  int hour = scan.Number(2, 2);
  scan.Skip(':');
  int minute = scan.IsAtEnd() ? 0 : scan.Number(2, 2);
  // The sign covers hours and minutes together: "-05:30" is -330 minutes.
  return minutes((hour * 60 + minute) * (isBehind ? -1 : 1));
}

}  // namespace

// Offset zero marks the date as UTC. What is finer than a tick of 100 nanoseconds is lost.
DateTime::DateTime(UtcTime utc) : _written(time_point_cast<Ticks>(utc)), _offset(0) {}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
  Scanner scan(text);
  Parts parts;
  scan.SkipBlanks();
  ReadDay(scan, parts);
  if (!scan.IsAtEnd()) {
    if (!scan.Skip('T')) scan.Want(' ');
    scan.SkipBlanks();
    if (!scan.IsAtEnd()) {
      ReadTime(scan, parts);
      parts.offset = ReadOffset(scan, parts);
      scan.SkipBlanks();
    }
  }
  auto day = year(parts.year) / parts.month / parts.day;
  // Second 60, a leap second, is let through and runs over into the next minute in the sum below.
  bool isTime = parts.hour < 24 && parts.minute < 60 && parts.second < 61;
  if (!scan.IsSound() || !scan.IsAtEnd() || !day.ok() || parts.year < 1 || !isTime) return {};

  DateTime date;
  date._written =
      sys_days(day) + hours(parts.hour) + minutes(parts.minute) + seconds(parts.second) + Ticks(parts.fraction);
  date._offset = parts.offset;
  return date;
}

std::string DateTime::ToText() const {
  // Rounds down, not towards zero, so that times before 1970 still get a positive time of day.
  auto day = floor<days>(_written);
  year_month_day date(day);
  hh_mm_ss time(_written - day);
  auto text = fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", int(date.year()), unsigned(date.month()),
                          unsigned(date.day()), time.hours().count(), time.minutes().count(), time.seconds().count());
  if (auto fraction = time.subseconds().count()) {
    text += fmt::format(".{:07}", fraction);
    // The fraction is not zero here, so this stops at a digit and never eats the point: ".1200000"
    // becomes ".12".
    text.erase(text.find_last_not_of('0') + 1);
  }
  if (!_offset) return text;
  if (*_offset == minutes(0)) return text + "Z";
  auto away = abs(*_offset).count();
  return text + fmt::format("{}{:02}:{:02}", *_offset < minutes(0) ? '-' : '+', away / 60, away % 60);
}

UtcTime DateTime::AsWritten() const {
  constexpr WallTime earliest{sys_days(year(1900) / 1 / 1)}, latest{sys_days(year(2190) / 1 / 1)};
  // Clamped while still in Ticks: where the system clock counts nanoseconds in 64 bits, the years
  // 1 and 9999 would overflow in the cast.
  return time_point_cast<UtcTime::duration>(std::clamp(_written, earliest, latest));
}

UtcTime DateTime::Utc(Unmarked unmarked) const {
  auto written = AsWritten();
  // A written offset wins over what the caller assumes: 12:00+03:00 is 09:00 UTC either way.
  if (_offset) return written - *_offset;
  if (unmarked == Unmarked::IsUtc) return written;
  // The offset belongs to the moment that is being looked for, so the first guess is corrected once.
  return written - Clock::LocalOffset(written - Clock::LocalOffset(written));
}

UtcTime DateTime::Local(Unmarked unmarked) const {
  // Returned as it stands, since the way through UTC and back could move a time that a clock
  // change skips.
  if (!_offset && unmarked == Unmarked::IsLocal) return AsWritten();
  auto utc = Utc(unmarked);
  return utc + Clock::LocalOffset(utc);
}

}  // namespace engine
