/*
 * Draws repeatable numbers from a 64-bit state and fits them into a range. Int and Float both feed
 * on Next, so the order of calls on a generator decides what each one gets.
 */
#include "engine/basics/Random.h"

#include <random>

namespace engine {

std::uint64_t Random::Generator::Next() {
  std::uint64_t mixed = _state += 0x9E3779B97F4A7C15;
  mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
  mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EB;
  return mixed ^ mixed >> 31;
}

Random::Generator& Random::Shared() {
  static Generator generator(std::uint64_t{std::random_device()()} << 32 | std::random_device()());
  return generator;
}

std::int64_t Random::Int(std::int64_t from, std::int64_t below, Generator& generator) {
  if (below <= from) return from;
  // Unsigned, because the distance between far ends can overflow a signed number.
  std::uint64_t range = static_cast<std::uint64_t>(below) - static_cast<std::uint64_t>(from);
  // Whole turns of the range only, so that no number is likelier than another.
  std::uint64_t surplus = (0 - range) % range;
  // For a range of 5 the surplus is 1: only a 0 is drawn again, and the numbers left divide evenly
  // by 5.
  std::uint64_t drawn = generator.Next();
  while (drawn < surplus) drawn = generator.Next();
  return static_cast<std::int64_t>(static_cast<std::uint64_t>(from) + drawn % range);
}

float Random::Float(float from, float to, Generator& generator) {
  // The top 53 bits, as many as a double holds, give a share from 0 to just below 1. Rounding to
  // float can still yield the upper end itself.
  auto share = static_cast<double>(generator.Next() >> 11) * 0x1p-53;
  return static_cast<float>(from + (static_cast<double>(to) - from) * share);
}

}  // namespace engine
