// What has just come up. It shows as a whole: not before all its pictures are there, else its texts would hang in the
// air. Its clips begin only then, and soon after it takes touches: what comes up under a finger that is already on its
// way was not meant by it.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

class Newcomers {
 public:
  static void Add(const Ref<Object>& object);
  static bool AreAnyHidden();
  static bool IsHidden(const Object& part);
  static bool IsUnseen(const Object& part);

  static void Show();  // for the renderer: the last frame lacked nothing
};

}  // namespace engine
