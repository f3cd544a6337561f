// Bytes as letters that travel in any text.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
// Passes over blanks and line breaks, and takes a text without its closing "="; none when anything else is wrong.
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace engine
