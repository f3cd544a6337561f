/*
 * Cuts UTF-8 into letters, mends what is broken, and keeps a text that turns the line from
 * disturbing its neighbours. LetterBytes judges the first letter of a text. WholeLetters and Apart
 * walk along a text with it and step over a single byte where it gives 0, so they get to the end
 * of damaged texts too.
 */
#include "engine/basics/Letters.h"

#include <algorithm>

namespace engine {
namespace {

// Letters that run from right to left, and signs that say so. Bytes of UTF-8 have the order of their letters.
bool MayTurnLine(std::string_view letter) {
  constexpr std::pair<std::string_view, std::string_view> Turning[] = {
      {"\u0590", "\u08FF"}, {"\u200F", "\u200F"},         {"\u202A", "\u202E"},        {"\u2066", "\u2069"},
      {"\uFB1D", "\uFEFE"}, {"\U00010800", "\U00010FFF"}, {"\U0001E800", "\U0001EFFF"}};
  return std::ranges::any_of(Turning, [&](auto& range) { return letter >= range.first && letter <= range.second; });
}

}  // namespace

size_t LetterBytes(std::string_view text) {
  // Past the end this gives 0, which continues no letter, so a letter cut short is refused without
  // reading beyond the text.
  auto byte = [&](size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u; };
  unsigned first = byte(0);
  if (first < 0x80) return text.empty() ? 0 : 1;
  size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  // The mask leaves the letter's own bits of the first byte. For C3 A9 that is 3, and the loop
  // makes it 3 * 64 + 0x29 = 0xE9.
  unsigned letter = first & (0x7Fu >> length);
  for (size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xC0) != 0x80) return 0;
    letter = letter << 6 | (byte(i) & 0x3F);
  }
  // A letter written with more bytes than it needs is refused: C0 AF would give 0x2F, which is
  // below 0x80.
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

// 0xD6 begins U+0590, the lowest letter in the turning ranges, so a text of smaller bytes alone
// returns at once.
std::string Apart(std::string text) {
  // Few texts have a letter beyond these, and a counter is written in every frame.
  if (std::ranges::all_of(text, [](unsigned char byte) { return byte < 0xD6; })) return text;

  constexpr std::string_view Begin = "\u2068", End = "\u2069";
  std::string apart(Begin);
  bool turns = false;
  int open = 0;
  for (std::string_view rest = text; !rest.empty();) {
    std::string_view letter = rest.substr(0, std::max<size_t>(LetterBytes(rest), 1));
    rest.remove_prefix(letter.size());
    turns = turns || MayTurnLine(letter);
    if (letter == End && open == 0) continue;  // it would end ours
    // The three opening signs, U+2066 to U+2068, count up and the closing one counts down.
    open += letter == End ? -1 : letter >= "\u2066" && letter <= Begin;
    apart += letter;
  }
  // Runs once more than there are signs left open, and that last one closes Begin.
  for (; open >= 0; --open) apart += End;
  // Without a turning letter the text returns as it came, broken bytes included.
  return turns ? apart : text;
}

}  // namespace engine
