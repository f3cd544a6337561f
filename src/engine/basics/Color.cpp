/*
 * Turns a written colour into a Color. Blanks around the text are dropped; then a text without a
 * leading # is looked up in the name table, while the rest is brought to eight hex digits and read
 * as one number. Both ways end in a 32-bit value with red in the top byte and alpha in the lowest,
 * which FromBytes splits into floats from 0 to 1.
 */
#include "engine/basics/Color.h"

#include <charconv>

namespace engine {
namespace {

struct NamedColor {
  std::string_view name;
  std::uint32_t rgba;
};

constexpr NamedColor NamedColors[] = {
    {"aqua", 0x00FFFFFF},        {"black", 0x000000FF}, {"blue", 0x0000FFFF},     {"brown", 0xA52A2AFF},
    {"clear", 0x00000000},       {"cyan", 0x00FFFFFF},  {"darkblue", 0x0000A0FF}, {"fuchsia", 0xFF00FFFF},
    {"gold", 0xFFD700FF},        {"gray", 0x808080FF},  {"green", 0x008000FF},    {"grey", 0x808080FF},
    {"lightblue", 0xADD8E6FF},   {"lime", 0x00FF00FF},  {"magenta", 0xFF00FFFF},  {"maroon", 0x800000FF},
    {"navy", 0x000080FF},        {"olive", 0x808000FF}, {"orange", 0xFFA500FF},   {"pink", 0xFFC0CBFF},
    {"purple", 0x800080FF},      {"red", 0xFF0000FF},   {"silver", 0xC0C0C0FF},   {"teal", 0x008080FF},
    {"transparent", 0x00000000}, {"white", 0xFFFFFFFF}, {"yellow", 0xFFFF00FF},
};

Color FromBytes(std::uint32_t rgba) {
  auto part = [&](int shift) { return static_cast<float>(rgba >> shift & 255) / 255; };
  return {part(24), part(16), part(8), part(0)};
}

// Only the text is lowered, so the names in the table must be in lower case. Different lengths
// never match.
bool IsSameName(std::string_view text, std::string_view name) {
  return std::equal(text.begin(), text.end(), name.begin(), name.end(),
                    [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; });
}

}  // namespace

std::optional<Color> ParseColor(std::string_view text) {
  while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
  while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
  if (!text.starts_with('#')) {
    for (const auto& [name, rgba] : NamedColors) {
      if (IsSameName(text, name)) return FromBytes(rgba);
    }
    return {};
  }

  std::string digits;
  bool isShort = text.size() <= 5;
  // The # counts in the size, so up to four digits are short and get doubled: "#F80" becomes
  // "FF8800", then "FF8800FF".
  for (char digit : text.substr(1)) digits.append(isShort ? 2 : 1, digit);
  if (digits.size() == 6) digits += "FF";
  std::uint32_t rgba = 0;
  auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), rgba, 16);
  // from_chars stops quietly at the first sign that is no hex digit, hence the look at where it
  // ended.
  if (digits.size() != 8 || error != std::errc() || end != digits.data() + digits.size()) return {};
  return FromBytes(rgba);
}

}  // namespace engine
