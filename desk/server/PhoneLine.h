// How long the server's answers and pushes travel. The server acts at once; only what it says comes later, as on a
// phone.
#pragma once

#include <cstdint>
#include <optional>

#include "engine/basics/Random.h"

namespace desk {

class PhoneLine {
 public:
  struct Quality {
    int slowOneIn;          // takes 1 to 3 s, the others 0.06 to 0.25 s
    double bytesPerSecond;  // of a body, from then on
  };
  static constexpr Quality Usual{30, 2'000'000}, Slow{3, 500'000};

  PhoneLine() = default;  // everything arrives at once
  explicit PhoneLine(std::uint64_t seed, Quality quality = Usual);
  static PhoneLine OfTests();  // always the same, but for DESK_LINE, which names another seed, and DESK_LINE_SLOW=1

  bool IsInstant() const { return !_chance; }
  double NextDelay();
  size_t Arrived(size_t bytes, double seconds) const;  // of so many, so long after the first one

 private:
  std::optional<engine::Random::Generator> _chance;  // of its own: the game's must not depend on the line
  Quality _quality{};
};

}  // namespace desk
