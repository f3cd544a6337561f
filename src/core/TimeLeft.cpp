#include "core/TimeLeft.h"

UtcTime DateOf(std::int64_t secondsSince1970) {
  constexpr std::int64_t Latest = 7'000'000'000;
  return UtcTime(std::chrono::seconds(std::clamp<std::int64_t>(secondsSince1970, 0, Latest)));
}

Job OnDate(UtcTime date, Owner owner, Action<> work) {
  owner.object = nullptr;  // else it would sleep while that is hidden
  auto watch = std::make_shared<Job>();
  return *watch = Every({.every = 1}, owner, [=] {
    if (Clock::Utc() < date) return;
    watch->Complete();
    work();
  });
}
