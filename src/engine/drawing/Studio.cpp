#include "engine/drawing/Studio.h"

namespace engine {

std::future<CardPixels> Studio::Order(const Texture& texture, int width, int height) {
  return Add(std::packaged_task<CardPixels()>([&texture, width, height] { return texture.Render(width, height); }));
}

void Studio::Discard(CardPixels pixels) {
  Add(std::packaged_task<CardPixels()>([pixels = std::move(pixels)]() mutable {
    pixels = {};
    return CardPixels{};
  }));
}

std::future<CardPixels> Studio::Add(std::packaged_task<CardPixels()> order) {
  static const size_t mostWorkers = std::clamp(std::thread::hardware_concurrency(), 2u, 4u) - 1;
  std::lock_guard lock(_mutex);
  auto drawing = _orders.emplace_back(std::move(order)).get_future();
  if (_workers.size() < mostWorkers) _workers.emplace_back([this](std::stop_token stop) { Work(stop); });
  _ordered.notify_one();
  return drawing;
}

void Studio::Work(std::stop_token stop) {
  std::unique_lock lock(_mutex);
  while (_ordered.wait(lock, stop, [&] { return !_orders.empty(); }) && !stop.stop_requested()) {
    auto order = std::move(_orders.front());
    _orders.pop_front();
    lock.unlock();
    order();
    lock.lock();
  }
}

}  // namespace engine
