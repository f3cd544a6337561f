/*
 * Counts down to the store's bonus by the server's clock and has the store button say when it is
 * ready. SetBonusStore chooses the way: for the modular store it asks for a scratch bonus or
 * resets the button, else it sets DateToCollect and starts a timer. That timer tells
 * OnStoreBonusChange on each tick and stops itself when the date is reached.
 */
#include "player/balance/StoreBonusService.h"

#include "engine/content/Describe.h"
#include "engine/text/Text.h"
#include "engine/widgets/Input.h"
#include "player/balance/Neighbours.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/User.h"

REGISTER_COMPONENT(HeaderStoreBonusView);

void HeaderStoreBonusView::ToggleStoreBonusUI(bool isReady) {
  // A change that still waits is dropped, or it would later undo this one.
  _showing.Kill();
  if (!Input::Fingers().empty()) {  // a press on other words than it began on would count for nothing
    // Tries again every 0.1 seconds until no finger is down.
    _showing = After(0.1, this, [=, this] { ToggleStoreBonusUI(isReady); });
    return;
  }
  _storeTextComp->Set(isReady ? "BONUS\nREADY" : "COIN\nSTORE");
  _storeBonusReadyIcon->SetActive(isReady);
}

void HeaderStoreBonusView::ShowBonusReady() {
  _showing.Kill();
  _showing = After(2, this, [this] { ToggleStoreBonusUI(true); });
}

void StoreBonusService::SetBonusStore(bool isReady) {
  auto& view = HeaderStoreBonusView::Instance;
  auto user = GameState::user;
  if (!view || !user) return;
  view->ToggleStoreBonusUI(isReady);

  if (user->enableBySwitch && user->enableBySwitch->modularCoinStore) {
    if (_init) return;
    // Noted before anything is asked for, so that further calls return above while this login
    // lasts.
    _init = PresentLogin::Get();
    return user->enableBySwitch->storeScratchBonus ? neighbours::askForStoreScratchBonus()
                                                   : view->ToggleStoreBonusUI(false);
  }
  if (!user->storeBonus || user->storeBonus->totalWin <= 0) return;
  // Keeps the date within reach of the clock's type: an interval of more than a year either way
  // counts as one year.
  constexpr std::chrono::milliseconds Longest = std::chrono::years(1);
  DateToCollect = TimeUtils::CurrentServerTime() + std::clamp(user->storeBonus->TimeLeftInterval(), -Longest, Longest);
  SetStoreBonusInterval();
}

void StoreBonusService::SetStoreBonusInterval() {
  // Each call starts the countdown anew, and without this two timers could tick side by side.
  _storeBonusTimer.Kill();
  if (StoreBonusReady()) return HeaderStoreBonusView::Instance->ShowBonusReady();
  _storeBonusTimer = Every({.every = 1}, header::instance, {this, &StoreBonusService::TickStoreBonus});
}

void StoreBonusService::TickStoreBonus() {
  OnStoreBonusChange.Invoke();
  if (!StoreBonusReady()) return;
  _storeBonusTimer.Kill();
  HeaderStoreBonusView::Instance->ShowBonusReady();
  OnStoreBonusChange.Invoke();
}
