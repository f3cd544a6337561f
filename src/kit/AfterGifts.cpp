#include "kit/AfterGifts.h"

#include <optional>
#include <vector>

#include "core/OfLogin.h"
#include "engine/basics/Console.h"
#include "records/GameState.h"
#include "records/User.h"
#include "records/wheels/WheelRecords.h"

namespace {

struct Morning {
  std::optional<bool> hasGifts;  // as the login has found it: soon they are collected
  std::vector<std::function<bool()>> waiting;
};
OfLogin<Morning> morning;

bool AreGiftsDue() {
  auto& user = GameState::user;
  if (!user) return false;
  bool hasWheel = user->enableBySwitch && user->enableBySwitch->dailyWheelOfFortune;
  return user->dailyBonus >= 0 || (hasWheel && user->dailyWheel && !user->dailyWheel->isDailyWheelCollected);
}

}  // namespace

void AfterGifts(std::function<bool()> open) {
  if (!morning->hasGifts) morning->hasGifts = AreGiftsDue();
  *morning->hasGifts ? morning->waiting.push_back(std::move(open)) : void(open());
}

void OpenNextAfterGifts() {
  morning->hasGifts = false;
  for (bool hasOpened = false; !hasOpened && !morning->waiting.empty();) {
    auto open = std::move(morning->waiting.front());
    morning->waiting.erase(morning->waiting.begin());
    engine::Guard("opening what came after the gifts", [&] { hasOpened = open(); });
  }
}
