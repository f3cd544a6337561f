// While one of these lives, whatever fails does so on purpose: the log takes errors for remarks.
#pragma once

class ExpectedErrors {
 public:
  ExpectedErrors() { ++_count; }
  ~ExpectedErrors() { --_count; }
  ExpectedErrors(const ExpectedErrors&) = delete;
  ExpectedErrors& operator=(const ExpectedErrors&) = delete;

  static bool AreMeant() { return _count > 0; }

 private:
  static inline int _count = 0;
};
