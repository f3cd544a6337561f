// A picture as the bytes of a JPEG file, which Texture::FromBytes reads again.
#pragma once

#include <string>

#include "engine/drawing/Texture.h"

namespace engine {

std::string ToJpeg(const Pixels& pixels);  // without its transparency; empty when it can't be written

}  // namespace engine
