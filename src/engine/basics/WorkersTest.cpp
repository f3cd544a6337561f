/*
 * Checks that a single worker takes its tasks in turn and outlives a failing one, and that three
 * workers can all be busy at once.
 */
#include "engine/basics/Workers.h"

#include <latch>

#include <gtest/gtest.h>

namespace engine {

TEST(Workers, WorkThatPilesUpWaitsItsTurnAndGetsNoThreadOfItsOwn) {
  Workers workers(1);
  std::promise<void> gate;
  auto first = workers.Do([opened = gate.get_future()] {
    opened.wait();
    return std::this_thread::get_id();
  });
  auto failing = workers.Do([] { throw std::runtime_error("broken"); });
  auto last = workers.Do([] { return std::this_thread::get_id(); });
  // The first task holds the only thread at the gate, so this one can't have begun.
  EXPECT_EQ(last.wait_for(std::chrono::milliseconds(20)), std::future_status::timeout);

  gate.set_value();
  // The exception travels in the future and does not end the thread, as the last task shows.
  EXPECT_THROW(failing.get(), std::runtime_error);
  std::thread::id worker = first.get();
  EXPECT_EQ(last.get(), worker);
  EXPECT_NE(worker, std::this_thread::get_id());
}

TEST(Workers, SleepingOnesAllWakeForWorkThatComesAtOnce) {
  Workers workers(3);
  for (int round = 0; round < 100; ++round) {
    // Each task waits here for the other two, so a round ends only when three threads run
    // together. A worker left asleep shows as a timeout.
    std::latch together(3);
    std::vector<std::future<void>> ends;
    for (int each = 0; each < 3; ++each) ends.push_back(workers.Do([&] { together.arrive_and_wait(); }));
    for (auto& end : ends) ASSERT_EQ(end.wait_for(std::chrono::seconds(30)), std::future_status::ready);
  }
}

}  // namespace engine
