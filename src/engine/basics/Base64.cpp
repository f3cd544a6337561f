/*
 * Turns bytes into Base64 letters and back, three bytes to four letters, through a 24-bit group.
 * Both directions share one alphabet, from which the reverse table is built at compile time.
 * Decoding ends with a check of what is left over, as a text may stop within a group.
 */
#include "engine/basics/Base64.h"

namespace engine {
namespace {

constexpr std::string_view Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr auto ValueOfLetter = [] {
  std::array<int, 256> values{};
  values.fill(-1);
  for (size_t i = 0; i < Letters.size(); ++i) values[static_cast<unsigned char>(Letters[i])] = static_cast<int>(i);
  return values;
}();

}  // namespace

std::string ToBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    size_t count = std::min<size_t>(3, bytes.size() - i);
    unsigned group = 0;
    for (size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0u);
    // One byte gives two letters and two gives three; "=" fills the rest. "M" (77) becomes 19, 16:
    // "TQ==".
    for (size_t k = 0; k < 4; ++k) text += k <= count ? Letters[group >> (18 - 6 * k) & 63] : '=';
  }
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  unsigned group = 0;
  size_t letters = 0, closing = 0;
  for (char letter : text) {
    if (letter == ' ' || letter == '\n' || letter == '\r' || letter == '\t') continue;
    if (letter == '=') {
      ++closing;
      continue;
    }
    int value = ValueOfLetter[static_cast<unsigned char>(letter)];
    if (value < 0 || closing) return {};
    group = group << 6 | static_cast<unsigned>(value);
    if (++letters % 4 == 0) {
      for (int shift : {16, 8, 0}) bytes += static_cast<char>(group >> shift & 255);
      group = 0;
    }
  }
  size_t rest = letters % 4;
  // One spare letter holds six bits, too few for a byte. Any "=" must fill the last group to
  // exactly four, so "TQ=" fails while "TQ" passes.
  if (rest == 1 || closing > 2 || (closing && (rest + closing) != 4)) return {};
  // Two letters carry 12 bits, three carry 18; the shifts drop the 4 or 2 bits that pad the last
  // letter.
  if (rest == 2) bytes += static_cast<char>(group >> 4 & 255);
  if (rest == 3) {
    bytes += static_cast<char>(group >> 10 & 255);
    bytes += static_cast<char>(group >> 2 & 255);
  }
  return bytes;
}

}  // namespace engine
