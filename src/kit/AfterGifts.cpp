#include "kit/AfterGifts.h"

#include <optional>
#include <vector>

#include "core/OfLogin.h"
#include "engine/basics/Console.h"
#include "engine/motion/Job.h"
#include "engine/platform/Preferences.h"
#include "kit/TourOfTheDay.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/wheels/WheelRecords.h"

namespace {

struct Morning {
  std::optional<bool> hasGifts;  // as the login has found it: soon they are collected
  std::vector<std::function<bool()>> waiting;
};
OfLogin<Morning> morning;

// Who ends the game at a machine has no way home: what waits for it then comes on the next morning, gifts or not.
constexpr const char* AwaitsWayHome = "AWAITS_WAY_HOME";  // since that day

bool HasWaitedOvernight() {
  return engine::Preferences::Has(AwaitsWayHome) && engine::Preferences::GetText(AwaitsWayHome) != Today();
}

bool AreGiftsDue() {
  auto& user = GameState::user;
  if (!user) return false;
  bool hasWheel = user->enableBySwitch && user->enableBySwitch->dailyWheelOfFortune;
  return user->dailyBonus >= 0 || (hasWheel && user->dailyWheel && !user->dailyWheel->isDailyWheelCollected);
}

}  // namespace

void AfterGifts(std::function<bool()> open) {
  if (!morning->hasGifts) morning->hasGifts = AreGiftsDue() && !HasWaitedOvernight();
  if (!*morning->hasGifts) {
    auto openNow = [open] {
      if (open() && !AreGiftsDue()) engine::Preferences::Delete(AwaitsWayHome);  // the next morning is free of them
    };
    // Once the login is through: until then it clears away what the last one had opened.
    return void(After(0.01, nullptr, {PresentLogin::Get(), openNow}));
  }
  engine::Preferences::SetText(AwaitsWayHome, Today());
  morning->waiting.push_back(std::move(open));
}

void OpenNextAfterGifts() {
  morning->hasGifts = false;
  engine::Preferences::Delete(AwaitsWayHome);
  for (bool hasOpened = false; !hasOpened && !morning->waiting.empty();) {
    auto open = std::move(morning->waiting.front());
    morning->waiting.erase(morning->waiting.begin());
    engine::Guard("opening what came after the gifts", [&] { hasOpened = open(); });
  }
}
