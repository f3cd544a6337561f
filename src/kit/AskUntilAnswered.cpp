#include "kit/AskUntilAnswered.h"

#include "core/OfLogin.h"
#include "engine/motion/Job.h"

void AskUntilAnswered(const Action<Action<>>& ask, double secondsToNextTry) {
  constexpr double LongestWait = 60;
  Action<> tryAgain(PresentLogin::Get(), [=] { AskUntilAnswered(ask, std::min(2 * secondsToNextTry, LongestWait)); });
  ask([=] { After(secondsToNextTry, nullptr, tryAgain); });
}
