#include "kit/TourOfTheDay.h"

#include "engine/basics/Clock.h"
#include "engine/platform/Preferences.h"
#include "kit/ShowUntilSeen.h"

bool IsTourOfTheDay(const std::string& popup) {
  constexpr const char* Key = "TOUR_OF_THE_DAY";
  if (engine::Preferences::GetText(Key) == Today()) return false;
  engine::Preferences::SetText(Key, Today());
  ForgetUnlessSeen(popup, Key);
  return true;
}

std::string Today() {
  return std::to_string(std::chrono::floor<std::chrono::days>(engine::Clock::Local()).time_since_epoch().count());
}
