/*
 * Allows one tour a day by storing a single text, the day's number and the popup's name, and
 * comparing it with today's.
 */
#include "kit/TourOfTheDay.h"

#include "engine/basics/Clock.h"
#include "engine/platform/Preferences.h"
#include "kit/ShowUntilSeen.h"

constexpr const char* LastTour = "TOUR_OF_THE_DAY";  // the day, and whose it was

bool IsTourOfTheDay(const std::string& popup) {
  if (engine::Preferences::GetText(LastTour).starts_with(Today())) return false;
  engine::Preferences::SetText(LastTour, Today() + " " + popup);
  ForgetUnlessSeen(popup, LastTour);
  return true;
}

bool WasTourOfTheDay(const std::string& popup) {
  return engine::Preferences::GetText(LastTour) == Today() + " " + popup;
}

std::string Today() {
  // Whole days since the epoch by the local clock, so the number changes at the player's midnight.
  return std::to_string(std::chrono::floor<std::chrono::days>(engine::Clock::Local()).time_since_epoch().count());
}
