// Fills in the places of a text that a designer wrote: "Reach Round {value}".
#pragma once

#include <string>
#include <string_view>

#include "engine/basics/Letters.h"

// Wherever the place stands.
inline std::string Replaced(std::string text, std::string_view place, std::string_view words) {
  const std::string value = engine::Apart(std::string(words));
  for (auto at = text.find(place); at != text.npos; at = text.find(place, at + value.size()))
    text.replace(at, place.size(), value);
  return text;
}
