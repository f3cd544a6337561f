#include "kit/AfterGifts.h"

#include <optional>
#include <vector>

#include "core/ComesByItself.h"
#include "core/OfLogin.h"
#include "engine/basics/Console.h"
#include "engine/platform/Preferences.h"
#include "kit/TourOfTheDay.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "records/wheels/WheelRecords.h"
#include "ui/Neighbours.h"

namespace {

using Open = std::function<bool()>;

struct Morning {
  std::optional<bool> hasGifts;  // as the login has found it: soon they are collected
  bool isForGiftsAlone = false;
  std::shared_ptr<void> gift = std::make_shared<int>();  // each that is on its way, or up, has a copy
  Ref<PresentLogin> loginThatAsked;  // for all of them. Who connects an account has another, which asks anew
  std::vector<Open> waiting;         // for the way home
};
OfLogin<Morning> morning;

// Who ends the game at a machine has no way home: what waits for it then comes on the next morning, after the gifts.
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

bool HasGifts() {
  if (!morning->hasGifts) {
    morning->hasGifts = AreGiftsDue();
    morning->isForGiftsAlone = *morning->hasGifts && !HasWaitedOvernight();
  }
  return *morning->hasGifts;
}

// At a machine nobody waits for them: they may come only on the way home.
bool AreGiftsOver() {
  bool areAllAskedFor = !HasGifts() || morning->loginThatAsked;
  bool isOneComing = morning->gift.use_count() > 1 || neighbours::isOnTheWay();
  return !ShownScene::IsLobby() || (areAllAskedFor && !isOneComing);
}

void OpenNext() {
  morning->isForGiftsAlone = false;
  engine::Preferences::Delete(AwaitsWayHome);
  for (bool hasOpened = false; !hasOpened && !morning->waiting.empty();) {
    auto open = std::move(morning->waiting.front());
    morning->waiting.erase(morning->waiting.begin());
    engine::Guard("opening what came after the gifts", [&] { hasOpened = open(); });
  }
}

}  // namespace

std::shared_ptr<void> GiftOnItsWay() {
  return morning->gift;
}

void TellGiftsAskedFor() {
  morning->loginThatAsked = PresentLogin::Get();
}

bool IsPrizeAhead() {
  return !HasGifts() && morning->gift.use_count() > 1;
}

// Not before the login is through: until then it clears away what the last one had opened, and gifts are asked for.
Routine OnceGiftsAreOver(Action<> act) {
  Ref login = PresentLogin::Get();
  co_await Until([=] { return !login || AreGiftsOver(); });
  ComesByItself news;  // whatever else the player waits for by now
  if (login) act();
}

void AfterGifts(Open open) {
  bool hasGifts = HasGifts();
  if (morning->isForGiftsAlone) {
    engine::Preferences::SetText(AwaitsWayHome, Today());
    return morning->waiting.push_back(std::move(open));
  }
  bool isForHome = hasGifts || ShownScene::IsLobby();
  OnceGiftsAreOver([=] {
    if (isForHome && !ShownScene::IsLobby()) return morning->waiting.push_back(open);
    if (open() && !hasGifts) engine::Preferences::Delete(AwaitsWayHome);  // the next morning is free of them
  });
}

void OpenNextAfterGifts() {
  TellGiftsAskedFor();
  OnceGiftsAreOver([here = Visit()] {
    if (!here.IsOver()) OpenNext();
  });
}
