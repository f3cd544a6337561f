// Texts with tags in them, as "<size=80%>x</size> <color=#FFD700>5": read once into plain letters and their looks.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Geometry.h"

namespace engine {

struct TextStyle {
  std::optional<Color> color;  // none: the text's own
  float size = 1;              // share of the text's own size
  float rise = 0;              // above the line, in shares of the text's own size
  float letterWidth = 0;       // the same room for each letter, likewise; 0: what each needs
  bool isBold = false, isUnderlined = false;
  int link = -1;
  bool operator==(const TextStyle&) const = default;
};

struct RichText {
  struct Span {
    std::size_t begin;  // in bytes; it ends where the next one begins
    TextStyle style;
  };
  std::string letters;
  std::vector<Span> spans;  // the first one begins at 0
  std::vector<std::string> links;

  // Each kind of tag has a stack of its own, so tags may cross, stay open and close what was never opened. Tags that
  // are unknown or make no sense are left out; what is no tag at all, as "a < b", stays.
  static RichText Parse(std::string_view text);
  static RichText Plain(std::string text);
};

}  // namespace engine
