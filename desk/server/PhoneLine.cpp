#include "desk/server/PhoneLine.h"

#include <cstdlib>

namespace desk {

PhoneLine::PhoneLine(std::uint64_t seed, Quality quality) : _chance(seed * 7919 + 17), _quality(quality) {}

PhoneLine PhoneLine::FromEnvironment() {
  const char* seed = std::getenv("DESK_LINE");
  if (!seed) return {};
  Quality quality;
  if (const char* slow = std::getenv("DESK_LINE_SLOW")) quality.slowOneIn = std::atoi(slow);
  return PhoneLine(std::strtoull(seed, nullptr, 10), quality);
}

double PhoneLine::NextDelay() {
  using engine::Random;
  if (!_chance) return 0;
  bool isSlow = _quality.slowOneIn > 0 && Random::Int(0, _quality.slowOneIn, *_chance) == 0;
  return isSlow ? Random::Float(1, 3, *_chance) : Random::Float(0.06f, 0.25f, *_chance);
}

}  // namespace desk
