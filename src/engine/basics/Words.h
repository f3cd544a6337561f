// Names that the server and the designers write in any letter case.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string SmallLetters(std::string_view text);
bool IsSameWord(std::string_view one, std::string_view other);  // whatever the letter case

}  // namespace engine
