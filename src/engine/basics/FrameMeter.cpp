#include "engine/basics/FrameMeter.h"

#include <ctime>

namespace engine {
namespace {

std::function<void(double)> listener;
FrameMeter::Work current = FrameMeter::Work::NotOurs;
double since = 0, spent = 0;

FrameMeter::Work TurnTo(FrameMeter::Work work) {
  if (listener) {
    double now = FrameMeter::ThreadMilliseconds();
    if (current == FrameMeter::Work::Ours) spent += now - since;
    since = now;
  }
  return std::exchange(current, work);
}

}  // namespace

void FrameMeter::Listen(std::function<void(double)> hearFrame) {
  listener = std::move(hearFrame);
}

double FrameMeter::ThreadMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

FrameMeter::Stretch::Stretch(Work work) : _before(TurnTo(work)) {}

FrameMeter::Stretch::~Stretch() {
  TurnTo(_before);
}

void FrameMeter::EndFrame() {
  if (listener) listener(std::exchange(spent, 0));
}

}  // namespace engine
