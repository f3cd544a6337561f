// For what covers a scene until it can be seen. Its pictures are asked for with its first frame, and drawn beside the
// game.
//
//   co_await UntilDrawn();
#pragma once

#include "engine/basics/Clock.h"
#include "engine/drawing/Renderer.h"
#include "engine/motion/Routine.h"

inline engine::Routine UntilDrawn() {
  using namespace engine;
  constexpr double LongestWait = 2;
  double end = Clock::Steady() + LongestWait;
  co_await NextFrame();
  co_await NextFrame();
  co_await Until([end] { return !Renderer::AwaitsPictures() || Clock::Steady() > end; });
}
