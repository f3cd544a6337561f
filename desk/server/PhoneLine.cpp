/*
 * Draws delays from a seeded generator, so the same seed and calls give the same delays; without a
 * generator nothing waits.
 */
#include "desk/server/PhoneLine.h"

#include <cstdlib>

namespace desk {

using engine::Random;

PhoneLine::PhoneLine(std::uint64_t seed, Quality quality) : _chance(seed * 7919 + 17), _quality(quality) {}

PhoneLine PhoneLine::OfTests() {
  const char* seed = std::getenv("DESK_LINE");
  return PhoneLine(seed ? std::strtoull(seed, nullptr, 10) : 1, std::getenv("DESK_LINE_SLOW") ? Slow : Usual);
}

double PhoneLine::NextDelay() {
  if (IsInstant()) return 0;
  bool isSlow = Random::Int(0, _quality.slowOneIn, *_chance) == 0;
  return isSlow ? Random::Float(1, 3, *_chance) : Random::Float(0.06f, 0.25f, *_chance);
}

size_t PhoneLine::Arrived(size_t bytes, double seconds) const {
  // The first byte is there at 0 s: with Usual, 0.5 s brings 1,000,001 bytes. Comparing before the
  // cast keeps too large values out of size_t.
  double arrived = 1 + seconds * _quality.bytesPerSecond;
  return IsInstant() || arrived > static_cast<double>(bytes) ? bytes : static_cast<size_t>(arrived);
}

}  // namespace desk
