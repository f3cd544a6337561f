// How long the server's answers travel. The server acts at once; only what it says comes later, as on a phone.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/basics/Random.h"

namespace desk {

class PhoneLine {
 public:
  // Most answers take 0.06 to 0.25 s, one in so many 1 to 3 s; then a body comes at so many bytes a second.
  struct Quality {
    int slowOneIn = 30;
    double bytesPerSecond = 2'000'000;
  };

  PhoneLine() = default;  // everything arrives at once
  explicit PhoneLine(std::uint64_t seed) : PhoneLine(seed, Quality()) {}
  PhoneLine(std::uint64_t seed, Quality quality);
  static PhoneLine FromEnvironment();  // DESK_LINE names the seed, DESK_LINE_SLOW how rare the slow ones are

  bool IsInstant() const { return !_chance; }
  double NextDelay();
  double BytesPerSecond() const { return _quality.bytesPerSecond; }

 private:
  std::optional<engine::Random::Generator> _chance;  // of its own: the game's must not depend on the line
  Quality _quality;
};

}  // namespace desk
