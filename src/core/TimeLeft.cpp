/*
 * Turns the server's dates into clock times and polls the clock each second, so that a date is
 * noticed however long the game stood still.
 */
#include "core/TimeLeft.h"

UtcTime DateOf(std::int64_t secondsSince1970) {
  constexpr std::int64_t Latest = 7'000'000'000;
  return UtcTime(std::chrono::seconds(std::clamp<std::int64_t>(secondsSince1970, 0, Latest)));
}

Job OnDate(UtcTime date, Owner owner, Action<> work) {
  owner.object = nullptr;  // else it would sleep while that is hidden
  auto watch = std::make_shared<Job>();
  // The work needs its own job to complete it, but that exists only once Every returns, hence the
  // shared place.
  return *watch = Every({.every = 1}, owner, [=] {
    if (Clock::Utc() < date) return;
    watch->Complete();
    work();
  });
}

UtcTime TimeToAsk(const DateTime& date) {
  if (!date) return UtcTime::max();
  constexpr UtcTime::duration ShortestPause = std::chrono::seconds(1);
  auto now = Clock::Utc(), due = date.Utc(DateTime::Unmarked::IsUtc);
  // Asked 4 seconds after the date it waits 4 more, then 8, then 16.
  return due > now ? due : now + std::max(now - due, ShortestPause);
}
