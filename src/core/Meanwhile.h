// Something that holds for as long as one of its kind lives.
#pragma once

template <class Kind>
class Meanwhile {
 public:
  explicit Meanwhile(bool holds = true) : _holds(holds) { _count += _holds; }
  ~Meanwhile() { _count -= _holds; }
  Meanwhile(const Meanwhile&) = delete;
  Meanwhile& operator=(const Meanwhile&) = delete;

  static bool Holds() { return _count > 0; }

 private:
  const bool _holds;
  static inline int _count = 0;
};
