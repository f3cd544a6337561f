/*
 * Turns marked-up text into plain letters and spans of style in one pass from left to right. The
 * parser stops at each "<", lets ReadTag judge what stands up to the next ">", and either applies
 * it to the stacks or copies the piece as letters. After a tag that can change the look, the tops
 * of the stacks make one TextStyle for the letters that follow. Span offsets count bytes of the
 * stripped letters, not of the input.
 */
#include "engine/text/RichText.h"

#include <charconv>

#include "engine/basics/Color.h"

namespace engine {
namespace {

constexpr std::size_t LongestTag = 256;  // a "<" without a ">" near is a letter

struct Tag {
  std::string name;  // in small letters
  std::string_view value;
  bool closes = false;
};

bool IsNameLetter(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-';
}

std::string_view Trim(std::string_view text, std::string_view what) {
  while (!text.empty() && what.find(text.front()) != what.npos) text.remove_prefix(1);
  while (!text.empty() && what.find(text.back()) != what.npos) text.remove_suffix(1);
  return text;
}

// What stands between "<" and ">". None when it can't be a tag.
std::optional<Tag> ReadTag(std::string_view inside) {
  Tag tag;
  // The value keeps its "#", so ReadColor gets the same text from "<#FFD700>" as from
  // "<color=#FFD700>".
  if (inside.starts_with('#')) return Tag{"color", inside};
  if (inside.starts_with('/')) {
    tag.closes = true;
    inside.remove_prefix(1);
  }
  std::size_t length = 0;
  while (length < inside.size() && IsNameLetter(inside[length])) ++length;
  if (length == 0 || inside[0] == '-') return {};
  for (char c : inside.substr(0, length)) tag.name += c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
  inside.remove_prefix(length);
  // "b2" is no tag and stays in the text, while "br/" and "b " are tags.
  if (!inside.empty() && inside[0] != '=' && inside[0] != '/' && inside[0] != ' ') return {};
  // Cutting from both ends independently forgives a missing quote: ="TERMS gives TERMS.
  tag.value = Trim(inside, "=/ \"'");
  return tag;
}

// "80%" or "0.5em", as a share.
std::optional<float> ReadShare(std::string_view text, std::string_view unit, float most) {
  if (!text.ends_with(unit)) return {};
  text.remove_suffix(unit.size());
  if (text.starts_with('+')) text.remove_prefix(1);
  float number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The number must fill the whole text, so "5x" is refused. The negated comparison also turns
  // away NaN, for which "<=" is false.
  if (error != std::errc() || end != text.data() + text.size() || !(std::abs(number) <= most)) return {};
  return number;
}

// Pure green and yellow are hard to read on the game's dark outlines: their names stand for its own tones.
std::optional<Color> ReadColor(std::string_view value) {
  if (value == "green") value = "#7DF04B";
  if (value == "yellow") value = "#FFDF57";
  return ParseColor(value);
}

class Parser {
 public:
  RichText Parse(std::string_view text) {
    _result.spans.push_back({0, {}});
    while (!text.empty()) {
      if (text[0] == '<') {
        // Stopping at another "<" lets "a < b <u>c" keep its first "<" as a letter and still find
        // the tag behind it.
        std::size_t end = text.substr(0, LongestTag).find_first_of("<>\n", 1);
        if (end != text.npos && text[end] == '>') {
          if (auto tag = ReadTag(text.substr(1, end - 1))) {
            Apply(*tag);
            text.remove_prefix(end + 1);
            continue;
          }
        }
      }
      // The search from 1 takes at least one byte, so a "<" that opens no tag is copied and the
      // loop moves on.
      std::size_t next = std::min(text.find('<', 1), text.size());
      _result.letters += text.substr(0, next);
      text.remove_prefix(next);
    }
    return std::move(_result);
  }

 private:
  // A value that makes no sense changes nothing, but its closing tag still finds a partner.
  template <class Value>
  static void Change(std::vector<Value>& stack, bool closes, const Value& value) {
    if (!closes) {
      stack.push_back(value);
    } else if (stack.size() > 1) {
      // The first entry is the default and is never popped, so back() is valid however many
      // closing tags come.
      stack.pop_back();
    }
  }

  // In shares of the size that the letters have at the tag.
  float Em(const Tag& tag, float otherwise) const {
    auto share = ReadShare(tag.value, "em", 100);
    // At a size of 80%, "0.12em" gives 0.12 * 0.8 = 0.096 of the text's own size. Later size tags
    // don't alter it.
    return share ? *share * _sizes.back() : otherwise;
  }

  void Apply(const Tag& tag) {
    if (tag.name == "br") {
      _result.letters += '\n';
      return;
    }
    if (tag.name == "color") {
      auto color = ReadColor(tag.value);
      Change(_colors, tag.closes, color ? color : _colors.back());
    } else if (tag.name == "size") {
      float percent = ReadShare(tag.value, "%", 2000).value_or(0);
      // Percentages count from the text's own size, not from the tag around: 50% inside 80% gives
      // 0.5, not 0.4.
      Change(_sizes, tag.closes, percent > 0 ? percent / 100 : _sizes.back());
    } else if (tag.name == "voffset") {
      Change(_rises, tag.closes, Em(tag, _rises.back()));
    } else if (tag.name == "mspace") {
      Change(_letterWidths, tag.closes, std::max(0.0f, Em(tag, _letterWidths.back())));
    } else if (tag.name == "link") {
      if (!tag.closes) _result.links.emplace_back(tag.value);
      Change(_links, tag.closes, static_cast<int>(_result.links.size()) - 1);
    } else if (tag.name == "b") {
      // Nested "<b>" need only a depth. Holding it at 0 keeps a stray "</b>" from cancelling the
      // next "<b>".
      _bold = std::max(0, _bold + (tag.closes ? -1 : 1));
    } else if (tag.name == "u") {
      _underlined = std::max(0, _underlined + (tag.closes ? -1 : 1));
    } else {
      return;
    }
    BeginSpan();
  }

  void BeginSpan() {
    TextStyle style{_colors.back(), _sizes.back(),   _rises.back(), _letterWidths.back(),
                    _bold > 0,      _underlined > 0, _links.back()};
    auto& spans = _result.spans;
    // Tags without letters between them rewrite one span, so no two spans begin at the same byte.
    // Neighbours may end up alike, as in "a<b></b>c".
    if (spans.back().begin == _result.letters.size()) {
      spans.back().style = style;
    } else if (!(spans.back().style == style)) {
      spans.push_back({_result.letters.size(), style});
    }
  }

  RichText _result;
  std::vector<std::optional<Color>> _colors{std::nullopt};
  std::vector<float> _sizes{1}, _rises{0}, _letterWidths{0};
  std::vector<int> _links{-1};
  int _bold = 0, _underlined = 0;
};

}  // namespace

RichText RichText::Parse(std::string_view text) {
  return Parser().Parse(text);
}

RichText RichText::Plain(std::string text) {
  return {std::move(text), {{0, {}}}, {}};
}

}  // namespace engine
