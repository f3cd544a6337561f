/*
 * Draws textures on worker threads and works out their opacity there too.
 */
#include "engine/drawing/Studio.h"

namespace engine {

// With 8 hardware threads this gives 3; if the number is unknown, and so 0, it gives 1.
Studio::Studio() : _workers(std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1) {}

Studio::Drawing Studio::Draw(const Texture& texture, int width, int height) {
  Drawing drawing{texture.Render(width, height), {}};
  drawing.opacity = Opacity::Of(drawing.pixels);
  return drawing;
}

std::future<Studio::Drawing> Studio::Order(const Texture& texture, int width, int height) {
  return _workers.Do([&texture, width, height] { return Draw(texture, width, height); });
}

void Studio::Discard(CardPixels pixels) {
  // The pixels move into the job, so their memory is freed on a worker.
  _workers.Do([pixels = std::move(pixels)]() mutable { pixels = {}; });
}

}  // namespace engine
