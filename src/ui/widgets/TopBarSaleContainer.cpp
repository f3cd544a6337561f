/*
 * Setup writes the title and hands the countdown to TimerUtils, which calls OnTimerEnd when the
 * time is over. That may offer the sale again, tells the listeners and destroys the object.
 * DoReapet and SetTimerGUI work on a time span of their own, which Setup doesn't touch.
 */
#include "ui/widgets/TopBarSaleContainer.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"
#include "network/NobodyWaits.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"

namespace Vora::Scripts::General {

REGISTER_COMPONENT(TopBarSaleContainer);

void TopBarSaleContainer::Setup(std::int64_t timeLeft) {
  try {
    titleText->Set(TITLE);
    // With no time left only the title is set: no timer starts, and nobody is told of an end.
    if (timeLeft < 1) return;
    TimerUtils::SetTimer({.timerName = "Top Bar Sale timer",
                          .timerType = TimerUtils::EVENT,
                          .timeLeftInterval = timeLeft,
                          .text = timerText,
                          .onTimerEnded = {this, &TopBarSaleContainer::OnTimerEnd}});
  } catch (const std::exception& error) {
    log::Error("Something went wrong, TopBarSaleContainer setup: {0}", error.what());
  }
}

void TopBarSaleContainer::OnTimerEnd() {
  auto& shown = PopupManager::currentShownPopup;
  if (shown && shown->PopupName != "COINS_MULTIPLE_POPUP") {
    NobodyWaits unseen;
    neighbours::openSaleOfTopBar();
  }
  // Listeners are told while the container still exists.
  OnTimerEnded("00 00 00 00");
  GetObject().Destroy();
}

void TopBarSaleContainer::DoReapet(const Action<>& action) {
  auto tick = [this, action] {
    _timeSpan -= std::chrono::seconds(1);
    // The second is taken off before the check, so at zero the end comes in place of the action.
    _timeSpan <= TimeSpan() ? OnTimerEnd() : action();
  };
  Every({.every = 1}, timerText, {this, tick});
}

void TopBarSaleContainer::SetTimerGUI() {
  TimeFields left(_timeSpan);
  auto digits = [](int number) { return ToText(number, DATE_DISPLAY_FORMAT); };
  // A day and two hours read 1d : 02h. Below a day it is hours and minutes, with seconds while at
  // least one is left: 65 seconds read 00:01:05.
  if (left.days >= 1) return timerText->Set(fmt::format("{}d : {}h", left.days, digits(left.hours)));
  std::string text = digits(left.hours) + ":" + digits(left.minutes);
  if (_timeSpan >= std::chrono::seconds(1)) text += ":" + digits(left.seconds);
  timerText->Set(text);
}

}  // namespace Vora::Scripts::General
