// The dealer's chance. The same seed throws the same numbers on every machine, and throws them fast.
#pragma once

namespace desk::slots {

class Dice {
 public:
  explicit Dice(std::uint64_t seed) : _state(seed) {}

  int Below(int count) {  // from 0
    std::uint64_t mixed = _state += 0x9E3779B97F4A7C15u;
    mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9u;
    mixed = (mixed ^ mixed >> 27) * 0x94D049BB133111EBu;
    return static_cast<int>((mixed >> 32) * static_cast<std::uint64_t>(count) >> 32);
  }
  bool OneIn(int count) { return Below(count) == 0; }

  template <class T>
  T AnyOf(const std::vector<T>& things) {
    return things[Below(static_cast<int>(things.size()))];
  }
  template <class T>
  void Shuffle(std::vector<T>& things) {
    for (int left = static_cast<int>(things.size()); left > 1; --left) std::swap(things[left - 1], things[Below(left)]);
  }

 private:
  std::uint64_t _state;
};

}  // namespace desk::slots
