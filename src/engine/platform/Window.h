// The window, or what stands in for it where there is no display, with its graphics card.
#pragma once

#include <string>

#include "engine/basics/Geometry.h"

namespace engine {

enum class CardFact { Name, Version, ShaderVersion };

class Window {
 public:
  static bool Open(const std::string& title, Vec2 size, bool isVisible);
  static Vec2 Fit(Vec2 wanted, Vec2 room);  // as large as that, or as a screen has room for
  static void Close();
  static bool IsVisible();
  // Touches and keys go to Input, the rest to Game and World.
  static void HandleEvents();
  static std::string CardName();                       // of the graphics card's driver
  static std::string CardFact(engine::CardFact fact);  // "unknown" where the driver does not tell
  static int LargestTexture();
};

}  // namespace engine
