#include "network/FetchFile.h"

#include "engine/motion/Job.h"

using namespace engine;

namespace {

// The tries for one file. On a slow line the first may still bring it while a later one is on its way.
struct Tries {
  std::string address;
  Action<const HttpAnswer&> done;
  std::vector<HttpCall> calls;
  Job next;

  void End(const HttpAnswer& answer) {
    next.Kill();  // it holds on to who waits, and may keep the screen covered for them
    for (auto& call : std::exchange(calls, {})) call.Cancel();
    std::exchange(done, {})(answer);
  }
};

void Ask(const std::shared_ptr<Tries>& tries, double secondsToNextTry) {
  constexpr double LongestWait = 16, Patience = 8;
  bool isLastTry = secondsToNextTry > LongestWait;
  auto askAgain = [=] { Ask(tries, 2 * secondsToNextTry); };
  auto hear = [=, number = tries->calls.size()](const HttpAnswer& answer) {
    if (answer.answered || isLastTry || tries->done.IsOrphaned()) return tries->End(answer);
    if (number + 1 < tries->calls.size()) return;  // another is on its way
    tries->next.Kill();
    tries->next = After(secondsToNextTry, nullptr, askAgain);
  };
  tries->calls.push_back(Http::Send({.address = tries->address}, hear));
  if (isLastTry) return;
  tries->next = After(Patience, nullptr, [=] {  // a question that is lost without a sound would take half a minute
    auto isArriving = [](const HttpCall& call) { return !call.IsDone() && call.Progress() > 0; };
    if (!tries->done.IsOrphaned() && std::ranges::none_of(tries->calls, isArriving)) askAgain();
  });
}

}  // namespace

void FetchFile(const std::string& address, const Action<const HttpAnswer&>& done) {
  Ask(std::make_shared<Tries>(Tries{address, done}), 1);
}
