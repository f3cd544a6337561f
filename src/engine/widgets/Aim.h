// Things on the screen by their names, or by paths as "RateUs/_laterButton": for tests and scripts, which have no eyes.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

class Aim {
 public:
  static Object& Find(std::string_view path);  // throws when there is none
  // Where a finger hits it. Throws when it is not there, hidden, covered or off, and says which.
  static Vec2 At(std::string_view path);
  static Vec2 PlaceOf(const Object& object);  // its middle on the screen
  static std::string PathOf(const Object& object);
};

}  // namespace engine
