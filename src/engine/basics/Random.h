// Chance: everything that only has to look random. What a player wins is the server's to decide.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <utility>

namespace engine {

class Random {
 public:
  // A row of numbers of its own; the same seed gives the same row on every device.
  class Generator {
   public:
    explicit Generator(std::uint64_t seed) : _state(seed) {}
    std::uint64_t Next();

   private:
    std::uint64_t _state;
  };

  // The one that everybody shares; tests seed it.
  static Generator& Shared();
  static void Seed(std::uint64_t seed) { Shared() = Generator(seed); }

  // From the first up to, not including, the second. An empty range gives the first.
  static std::int64_t Int(std::int64_t from, std::int64_t below, Generator& generator = Shared());
  static float Float(float from, float to, Generator& generator = Shared());

  // An element of the list, each as likely as the others. An empty list throws.
  template <class List>
  static auto& Pick(List& list, Generator& generator = Shared()) {
    if (list.empty()) throw std::out_of_range("Nothing can be picked from an empty list");
    return list[static_cast<std::size_t>(Int(0, static_cast<std::int64_t>(list.size()), generator))];
  }
  template <class List>
  static void Shuffle(List& list, Generator& generator = Shared()) {
    using std::swap;
    for (auto left = static_cast<std::int64_t>(list.size()); left > 1; --left) {
      swap(list[static_cast<std::size_t>(left - 1)], list[static_cast<std::size_t>(Int(0, left, generator))]);
    }
  }
};

}  // namespace engine
