// While one lives, whatever clips and shakes move stands where it rests: for who measures places.
#pragma once

namespace engine {

class Stillness {
 public:
  Stillness() { Set(true); }
  ~Stillness() { Set(false); }
  Stillness(const Stillness&) = delete;
  Stillness& operator=(const Stillness&) = delete;
  static bool Is() { return _is; }

 private:
  static void Set(bool still);
  static inline bool _is = false;
};

}  // namespace engine
