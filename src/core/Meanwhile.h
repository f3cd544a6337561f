// Something that holds for as long as one of its kind lives.
#pragma once

template <class Kind>
class Meanwhile {
 public:
  Meanwhile() { ++_count; }
  ~Meanwhile() { --_count; }
  Meanwhile(const Meanwhile&) = delete;
  Meanwhile& operator=(const Meanwhile&) = delete;

  static bool Holds() { return _count > 0; }

 private:
  static inline int _count = 0;
};
