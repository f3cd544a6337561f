// What is still to be asked or told for the player, though the phone may end the program before. It is kept on the
// device until it is done:
//
//   constexpr Errands gifts("coupons");
//   gifts.Keep(payload);
//   for (const Values& payload : gifts.Left()) ...  // at the next start
#pragma once

#include <vector>

#include "core/Names.h"
#include "engine/platform/OutsideServices.h"

class Errands {
 public:
  explicit constexpr Errands(const char* key) : _key(key) {}

  std::vector<Values> Left() const;  // the oldest first
  void Keep(const Values& errand) const;
  void Forget(const Values& errand) const;

 private:
  void Write(const std::vector<Values>& errands) const;

  const char* _key;
};
