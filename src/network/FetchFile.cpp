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

void Ask(const std::shared_ptr<Tries>& tries, double secondsToNextTry = 1) {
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

struct FileAhead {
  std::optional<HttpAnswer> answer;
  Action<const HttpAnswer&> done;  // whoever has asked for it before it was there
};
std::map<std::string, std::shared_ptr<FileAhead>> ahead;

}  // namespace

void FetchFile(const std::string& address, const Action<const HttpAnswer&>& done) {
  auto found = ahead.extract(address);
  if (!found) return Ask(std::make_shared<Tries>(Tries{address, done}));
  auto& file = *found.mapped();
  file.answer ? done(*file.answer) : void(file.done = done);
}

void FetchAhead(const std::string& address) {
  constexpr double KeptFor = 30;
  auto file = std::make_shared<FileAhead>();
  if (!ahead.emplace(address, file).second) return;
  auto take = [file](const HttpAnswer& answer) {
    file->answer = answer;
    std::exchange(file->done, {})(answer);
  };
  Ask(std::make_shared<Tries>(Tries{address, take}));
  After(KeptFor, nullptr, [=] {
    if (auto found = ahead.find(address); found != ahead.end() && found->second == file) ahead.erase(found);
  });
}
