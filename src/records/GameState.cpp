/*
 * Tells tablets from phones by the screen's pixels, inches and shape.
 */
#include "records/GameState.h"

#include "engine/scene/Canvas.h"

bool GameState::IsTabletOrIpad() {
  Vec2 size = Screen::Size();
  float longer = std::max(size.x, size.y), shorter = std::min(size.x, size.y);
  // 2048 by 1536 at 264 dots per inch passes: 2560 / 264 is about 9.7 inches, and 2048 is below
  // 3072.
  return longer >= 800 && size.Length() / Screen::DotsPerInch() >= 6.5f && longer < 2 * shorter;
}
