// What comes up under a finger that is already on its way was not meant by it.
#pragma once

#include "engine/scene/Object.h"

namespace engine {

void TakeNoTouchesUntilSeen(const Ref<Object>& newcomer);

}  // namespace engine
