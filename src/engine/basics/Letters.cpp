#include "engine/basics/Letters.h"

#include <algorithm>

namespace engine {

size_t LetterBytes(std::string_view text) {
  auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(0);
  if (first < 0x80) return text.empty() ? 0 : 1;
  size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  unsigned letter = first & (0x7Fu >> length);
  for (size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xC0) != 0x80) return 0;
    letter = letter << 6 | (byte(i) & 0x3F);
  }
  constexpr unsigned Smallest[] = {0, 0, 0x80, 0x800, 0x10000};
  bool isHalfPair = letter >= 0xD800 && letter < 0xE000;
  return first < 0xC0 || first >= 0xF8 || letter < Smallest[length] || letter > 0x10FFFF || isHalfPair ? 0 : length;
}

std::string WholeLetters(std::string_view text) {
  std::string whole;
  while (!text.empty()) {
    size_t length = LetterBytes(text);
    whole += length > 0 ? text.substr(0, length) : std::string_view("\uFFFD");
    text.remove_prefix(std::max<size_t>(length, 1));
  }
  return whole;
}

}  // namespace engine
