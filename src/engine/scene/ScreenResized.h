// Raised once all canvases fit the screen's new size, before the next layout.
#pragma once

#include "engine/basics/Action.h"

namespace engine {

Event<>& ScreenResized();

}  // namespace engine
