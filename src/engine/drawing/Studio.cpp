#include "engine/drawing/Studio.h"

namespace engine {

Studio::Studio() : _workers(std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1) {}

std::future<CardPixels> Studio::Order(const Texture& texture, int width, int height) {
  return _workers.Do([&texture, width, height] { return texture.Render(width, height); });
}

void Studio::Discard(CardPixels pixels) {
  _workers.Do([pixels = std::move(pixels)]() mutable { pixels = {}; });
}

}  // namespace engine
