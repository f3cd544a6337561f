#include "kit/TourOfTheDay.h"

#include "engine/basics/Clock.h"
#include "engine/platform/Preferences.h"

bool IsTourOfTheDay(const char* feature) {
  constexpr const char* Key = "TOUR_OF_THE_DAY";
  auto today =
      std::to_string(std::chrono::floor<std::chrono::days>(engine::Clock::Local()).time_since_epoch().count()) + " ";
  std::string last = engine::Preferences::GetText(Key);
  if (!last.starts_with(today)) engine::Preferences::SetText(Key, last = today + feature);
  return last == today + feature;  // also after a new login in its middle
}
