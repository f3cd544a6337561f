#include "network/FetchFile.h"

#include "engine/motion/Job.h"

using namespace engine;

namespace {

void Fetch(const std::string& address, const Action<const HttpAnswer&>& done, double secondsToNextTry) {
  constexpr double LongestWait = 4;
  Http::Send({.address = address}, [=](const HttpAnswer& answer) {
    if (answer.answered || secondsToNextTry > LongestWait || done.IsOrphaned()) return done(answer);
    After(secondsToNextTry, nullptr, [=] { Fetch(address, done, 2 * secondsToNextTry); });
  });
}

}  // namespace

void FetchFile(const std::string& address, const Action<const HttpAnswer&>& done) {
  Fetch(address, done, 1);
}
