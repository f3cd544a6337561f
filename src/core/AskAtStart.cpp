#include "core/AskAtStart.h"

#include "engine/motion/Job.h"

void AskAtStart(HttpRequest question, Action<const HttpAnswer&> done) {
  constexpr double LongestWait = 20, Patience = 5;  // seconds; after the first ones the player can try again
  auto triesLeft = std::make_shared<int>(2);
  auto ask = [=](double timeLimit) {
    auto request = question;
    request.timeLimit = timeLimit;
    Http::Send(std::move(request), [=](const HttpAnswer& answer) {
      if (*triesLeft == 0) return;  // the other one was answered
      *triesLeft = answer.answered ? 0 : *triesLeft - 1;
      if (*triesLeft == 0) done(answer);
    });
  };
  ask(LongestWait);
  After(Patience, nullptr, [=] {
    if (*triesLeft > 0) ask(LongestWait - Patience);
  });
}
