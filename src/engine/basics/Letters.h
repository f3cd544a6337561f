// Texts in UTF-8 that a stranger has written, or a disk has damaged.
#pragma once

#include <string>
#include <string_view>

namespace engine {

size_t LetterBytes(std::string_view text);        // of its first letter; 0 when that is none
std::string WholeLetters(std::string_view text);  // a sign for each byte that belongs to no letter

// For a place within a sentence: a Hebrew name, or one with signs that turn the line, leaves the words and sums beside
// it as they are. `Format` and `Replaced` see to it themselves.
std::string Apart(std::string text);

}  // namespace engine
