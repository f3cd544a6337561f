/*
 * Makes sprites from whole textures or from parts of other sprites, and measures them in the
 * texture's pixels.
 */
#include "engine/drawing/Sprite.h"

namespace engine {

Vec2 Sprite::PixelSize() const {
  if (!texture) return {};
  return part.Size() * Vec2{static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
}

SpritePtr Sprite::Make(TexturePtr texture, std::string name) {
  auto sprite = std::make_shared<Sprite>();
  // The texture's name has to be read before the texture is moved.
  sprite->name = name.empty() && texture ? texture->name : std::move(name);
  sprite->texture = std::move(texture);
  return sprite;
}

SpritePtr Sprite::Part(Box share) const {
  auto cut = std::make_shared<Sprite>(*this);
  // The share is of this part, not of the texture: the left half of a part from 0.5 to 1 runs from
  // 0.5 to 0.75.
  cut->part = {part.min + part.Size() * share.min, part.min + part.Size() * share.max};
  cut->borders = {};
  return cut;
}

}  // namespace engine
