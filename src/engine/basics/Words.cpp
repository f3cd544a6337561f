/*
 * Lowers and compares names by the letters A to Z alone: other bytes, those of longer UTF-8
 * letters among them, stay as they are, whatever the language of the device.
 */
#include "engine/basics/Words.h"

#include <algorithm>

namespace engine {
namespace {

char Small(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
}

}  // namespace

std::string SmallLetters(std::string_view text) {
  std::string small(text);
  std::ranges::transform(small, small.begin(), Small);
  return small;
}

bool IsSameWord(std::string_view one, std::string_view other) {
  return std::ranges::equal(one, other, {}, Small, Small);
}

}  // namespace engine
