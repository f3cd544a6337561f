// The typefaces of the game, by the names that code, templates and the server use for them: content/fonts.xml.
#pragma once

#include <optional>
#include <string_view>

#include "engine/text/Text.h"

typedef struct _PangoContext PangoContext;

namespace engine {

class Fonts {
 public:
  struct Face {
    PangoContext* context;  // shapes letters at a size of ShapingSize pixels
    float capHeight;        // of "H", in shares of the size
  };
  static constexpr int ShapingSize = 64;

  // Names are compared ignoring case, with or without their folder "Fonts/".
  static const Face& Find(std::string_view name);  // the game's own when there is none
  static bool Has(std::string_view name);
  static bool IsInCapitals(std::string_view name);  // whatever case a text is written in
  static std::optional<TextGradient> FindGradient(std::string_view name);
};

}  // namespace engine
