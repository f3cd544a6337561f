// How long it is until a date, and a way to wait for one.
#pragma once

#include "core/Names.h"
#include "engine/basics/Clock.h"
#include "engine/basics/DateTime.h"
#include "engine/motion/Job.h"

// Below 0 once it has passed. A date of the server is UTC unless it says otherwise.
inline std::int64_t MillisecondsUntil(UtcTime date) {
  return (date - Clock::Utc()) / std::chrono::milliseconds(1);
}
inline std::int64_t MillisecondsUntil(const DateTime& date) {
  return MillisecondsUntil(date.Utc(DateTime::Unmarked::IsUtc));
}

// As some messages of the server give it, which may also name a time that no clock can count to.
UtcTime DateOf(std::int64_t secondsSince1970);

// Does the work within a second after that date, never inside this call. Unlike After, it lets the time count in which
// the game stood still: a break, an advert, a payment.
Job OnDate(UtcTime date, Owner owner, Action<> work);

// When to ask the server for what it has from that date on. On a phone whose clock is ahead that is too early, and the
// answer names the same date again: each further pause is then as long as all before it.
//
//   _nextCard = OnDate(TimeToAsk(card.endDate), this, {this, &Store::FetchCard});
UtcTime TimeToAsk(const DateTime& date);
