// For tests of what moves over time: a world under a clock that moves only with its frames.
#pragma once

#include <gtest/gtest.h>

#include "engine/basics/Clock.h"
#include "engine/scene/Object.h"

namespace engine {

class MotionTest : public testing::Test {
 protected:
  MotionTest() {
    Clock::Replace(_time);
    Clock::BeginFrame();
    object = Object::Make("object");
  }
  ~MotionTest() override {
    World::Clear();
    Clock::SetScale(1);
  }

  // One frame, with the rounds that the test is about.
  void Frame(double seconds = 1 / 60.0) {
    _time->Pass(seconds);
    Clock::BeginFrame();
    for (auto* round : rounds) round();
    World::RemoveDestroyed();
  }
  void Run(double seconds, double frame = 1 / 60.0) {
    for (double left = seconds; left > 1e-6; left -= frame) Frame(std::min(frame, left));
  }
  std::string Told() { return std::exchange(story, {}); }
  auto Tell(std::string what) {
    return [this, what] { story += what + " "; };
  }

  std::vector<void (*)()> rounds;
  Ref<Object> object;
  std::string story;

 private:
  std::shared_ptr<TestTime> _time = std::make_shared<TestTime>();
};

}  // namespace engine
