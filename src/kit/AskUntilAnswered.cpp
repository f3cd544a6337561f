#include "kit/AskUntilAnswered.h"

#include "core/OfLogin.h"
#include "engine/motion/Job.h"
#include "network/NobodyWaits.h"

void AskUntilAnswered(const Action<Action<>>& ask, double secondsToNextTry) {
  constexpr double LongestWait = 60;
  Action<> tryAgain(PresentLogin::Get(), [=] { AskUntilAnswered(ask, std::min(2 * secondsToNextTry, LongestWait)); });
  NobodyWaits unseen;  // whoever does needs no word of the connection, since this goes on by itself
  ask([=] { After(secondsToNextTry, nullptr, tryAgain); });
}
