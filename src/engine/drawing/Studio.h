// Threads that draw pictures beside the game: an SVG can take milliseconds, and a new screen has many.
#pragma once

#include <condition_variable>
#include <deque>
#include <future>
#include <thread>
#include <vector>

#include "engine/drawing/Texture.h"

namespace engine {

class Studio {
 public:
  // The texture has to live until the drawing is there, or the studio is gone.
  std::future<CardPixels> Order(const Texture& texture, int width, int height);
  void Discard(CardPixels pixels);  // giving a large block back to the system takes time, too

 private:
  std::future<CardPixels> Add(std::packaged_task<CardPixels()> order);
  void Work(std::stop_token stop);

  std::mutex _mutex;
  std::condition_variable_any _ordered;
  std::deque<std::packaged_task<CardPixels()>> _orders;
  std::vector<std::jthread> _workers;  // the last member: they end before what they use
};

}  // namespace engine
