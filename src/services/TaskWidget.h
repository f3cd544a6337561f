// When the widget of a task slides open by itself: at each step of progress that the server's design names.
#pragma once

#include <cstdint>

namespace Utils {

struct WidgetStep {
  bool staysClosed = true;
  double percent = 0;  // of the task; callers keep it for the next time
};

WidgetStep NeedToOpenWidget(std::int64_t num, std::int64_t numLeft, bool useShowProgressLogic,
                            double lastActiveTaskPercent);

// Of any kind of task.
template <class Challenge>
WidgetStep NeedToOpenWidget(const Challenge& challengeData, double lastActiveTaskPercent) {
  return NeedToOpenWidget(challengeData.num, challengeData.numLeft, challengeData.useShowProgressLogic,
                          lastActiveTaskPercent);
}

}  // namespace Utils
