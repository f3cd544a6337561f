#include "kit/InTurnCommand.h"

#include "engine/motion/Job.h"

namespace RequestTurns {
namespace {

std::map<std::string, std::weak_ptr<http::HttpRequestBase>> latest;

}  // namespace

void Take(const HttpProvider::RequestPtr& request) {
  latest[request->apiCommand] = request;
}

bool IsTaken(const std::string& endpoint) {
  auto request = latest[endpoint].lock();
  return request && !request->HasEnded();
}

// It looks again and again, since a request may end without a word.
void WhenFree(const std::string& endpoint, Action<> send) {
  constexpr double SecondsBetweenLooks = 0.05;
  if (!IsTaken(endpoint)) return send();
  After(SecondsBetweenLooks, nullptr, [=] { WhenFree(endpoint, send); });
}

}  // namespace RequestTurns
