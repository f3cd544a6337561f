#include "network/FetchFile.h"

#include "engine/motion/Job.h"

using namespace engine;

namespace {

void Fetch(const std::string& address, const Action<const HttpAnswer&>& done, double secondsToNextTry) {
  constexpr double LongestWait = 16, Patience = 8;
  bool isLastTry = secondsToNextTry > LongestWait;
  auto tryAgain = [=] { Fetch(address, done, 2 * secondsToNextTry); };
  auto patience = std::make_shared<Job>();
  auto call = Http::Send({.address = address}, [=](const HttpAnswer& answer) {
    patience->Kill();  // it holds on to who waits, and may keep the screen covered for them
    if (answer.answered || isLastTry || done.IsOrphaned()) return done(answer);
    After(secondsToNextTry, nullptr, tryAgain);
  });
  if (isLastTry) return;
  *patience = After(Patience, nullptr, [=] {  // a question that is lost without a sound would keep it for half a minute
    if (call.IsDone() || call.Progress() > 0) return;
    HttpCall(call).Cancel();
    tryAgain();
  });
}

}  // namespace

void FetchFile(const std::string& address, const Action<const HttpAnswer&>& done) {
  Fetch(address, done, 1);
}
