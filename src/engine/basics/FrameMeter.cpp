/*
 * Adds up the processor time that marked stretches take between two calls of EndFrame, and keeps
 * the time marked NotOurs apart. A Stretch turns to its work and, when it ends, back to what ran
 * before, so stretches nest and must end in reverse order. The state is shared and the clock is
 * the calling thread's own, so the calls belong on one thread.
 */
#include "engine/basics/FrameMeter.h"

#include <ctime>

namespace engine {
namespace {

std::function<void(double)> listener;
std::optional<FrameMeter::Work> current;
double since = 0, spent = 0, notOurs = 0;

double ThreadTime() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

// A look at the clock takes longer than many a frame: what is ours is only measured where somebody listens.
std::optional<FrameMeter::Work> TurnTo(std::optional<FrameMeter::Work> work) {
  constexpr auto NotOurs = FrameMeter::Work::NotOurs;
  if (listener || current == NotOurs || work == NotOurs) {
    double now = ThreadTime();
    // The time since the last turn belongs to the work being left; outside any stretch it counts
    // for nothing.
    if (current) (*current == NotOurs ? notOurs : spent) += now - since;
    since = now;
  }
  return std::exchange(current, work);
}

}  // namespace

void FrameMeter::Listen(std::function<void(double)> hearFrame) {
  listener = std::move(hearFrame);
  since = ThreadTime();
  spent = 0;
}

double FrameMeter::ThreadMilliseconds() {
  // Inside a NotOurs stretch the clock stands still at its start, as its time isn't in notOurs
  // yet: since 50 and notOurs 10 give 40 however long it lasts.
  return (current == Work::NotOurs ? since : ThreadTime()) - notOurs;
}

FrameMeter::Stretch::Stretch(Work work) : _before(TurnTo(work)) {}

FrameMeter::Stretch::~Stretch() {
  TurnTo(_before);
}

void FrameMeter::EndFrame() {
  double milliseconds = std::exchange(spent, 0);
  if (listener) listener(milliseconds);
}

}  // namespace engine
