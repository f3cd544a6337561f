/*
 * Shows a chest in one of two views, settled by the time it has left: a countdown for a chest that
 * waits, or the offer to collect one that is due. Leaving the first hands the chest back to the
 * service, which lets it wait on the side button. Leaving the second asks the service to pay, and
 * the pop-up closes on the service's event or after a time limit. The side button counts the kept
 * chest down and asks the service to open it at the end of the timer or on a press.
 */
#include "features/bonuses/RetentionChestPopup.h"

#include "core/TimeText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "player/analytics/ClientEventManager.h"
#include "player/analytics/ClientEvents.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "player/settings/RateUsCommands.h"
#include "screens/ConnectionPopups.h"
#include "ui/Utils.h"

namespace UIlogic {

REGISTER_COMPONENT(RetentionChestPopup);
REGISTER_COMPONENT(RetentionBoxSideButton);

namespace {

constexpr int SilverChest = 2;
// Seconds after which the pop-up goes without an answer; the service still pays if the answer
// comes later.
constexpr double LongestWait = 7;

RetentionChestsService& Service() {
  return RetentionChestsService::Instance();
}

}  // namespace

void RetentionChestPopup::initPopup(const AnyData& data) {
  _retentionChestPopupData = data.As<objectLogic::RetentionChestData>();
  if (!_animator || !_retentionChestPopupData) {
    log::Error(_animator ? "RetentionChestPopup -> initPopup -> Data Is Not From Type RetentionChestData"
                         : "RetentionChestPopup -> initPopup -> Animator Is Null");
    return DestroyPopup();
  }
  // The pop-up may have stood in a queue for a while, so the view is chosen by the time left now,
  // not by that of the request.
  Service().UpdateTimeLeft();
  _isCollectTypePopup = _retentionChestPopupData->timeLeftInterval <= 0;
  if (_isCollectTypePopup)
    Service().OnChestPrizeCollected.AddOnly(this, &RetentionChestPopup::OnChestPrizeCollected);
  else
    _timerInterval = Every({.every = 1}, this, {this, &RetentionChestPopup::ShowTimeLeft});
  _rewardText->Set(ToText(_retentionChestPopupData->totalWin, "N0"));
  SendChestEvent(false);
  _animator->SetTrigger(START);
  Utils::PlaySound("RevealChest", "Sounds/RevealChest", nullptr, SOUNDS_NAMES::other, 1);
}

void RetentionChestPopup::ShowTimeLeft() {
  Service().UpdateTimeLeft();
  std::chrono::milliseconds left(_retentionChestPopupData->timeLeftInterval);
  if (_unlocksTimerText) _unlocksTimerText->Set(TimeUtils::ToClockString(left));
  // Under a second there is nothing more to count, so the ticking ends.
  if (left < std::chrono::seconds(1)) _timerInterval.Kill();
}

void RetentionChestPopup::SendChestEvent(bool isClick) const {
  using E = FTUEEvents;
  static const GameEvent* const Events[][3] = {
      {&E::Chest1RevealImpression, &E::Chest2RevealImpression, &E::Chest3RevealImpression},
      {&E::Chest1RevealClick, &E::Chest2RevealClick, &E::Chest3RevealClick},
      {&E::Chest1CollectImpression, &E::Chest2CollectImpression, &E::Chest3CollectImpression},
      {&E::Chest1CollectClick, &E::Chest2CollectClick, &E::Chest3CollectClick}};
  // The row is two for collecting plus one for a press: a press that collects chest 2 gives row 3,
  // column 1, which is Chest2CollectClick. An id outside 1 to 3 sends nothing.
  if (int id = _retentionChestPopupData->id; id >= 1 && id <= 3)
    ClientEventsHandler::SendEvent(*Events[2 * _isCollectTypePopup + isClick][id - 1]);
}

void RetentionChestPopup::OnCollectClick() {
  if (_isLeaving) return;
  if (_retentionChestPopupData->id == SilverChest) New<ShowRateUsPopupCommand>()->Execute();
  int services = AnalyticType::Attribution | AnalyticType::AnalyticsService;
  if (_isCollectTypePopup)
    ClientEventManager::SendEvent(ClientEvents::COLLECT_RETENTION_BOXES, services);
  else
    ClientEventManager::SendEvent(AnalyticEvent(ClientEvents::ACCEPT_RETENTION_BOXES)
                                      .With(AnalyticType::PushEvents)
                                      .With("timeLeft", _retentionChestPopupData->timeLeftInterval / 1000),
                                  services);
  Leave();
  SendChestEvent(true);
}

// Closing an unlocked chest collects it just as the button does, but without the button's events
// and its request for a rating.
void RetentionChestPopup::OnClose() {
  if (!_isLeaving) Leave();
}

void RetentionChestPopup::Leave() {
  _isLeaving = true;
  // Noted before the service is called, because its answer may come within that call and reads
  // this.
  _isTappedFor = IsCalledByPress();
  _buttonCollect->SetInteractable(false);
  if (!_isCollectTypePopup) {
    // The same chest object goes back, so its clock runs on instead of starting again.
    Service().SetRetentionChest(_retentionChestPopupData);
    return Close();
  }
  After(LongestWait, this, [this] {
    if (!_collected) Close();
  });
  Service().CollectChestPrize(_buttonCollect->GetObject());
}

void RetentionChestPopup::OnChestPrizeCollected(const RetentionChestsService::Win& win) {
  _collected = win != nullptr;
  if (!win) log::Error("RententionBoxPopup -> Error: Prize Not Collected, Closing Popup");
  Close();
  // The service drops a chest that it takes for paid before it raises the event, so one that is
  // still there remains to be collected.
  if (!win && _isTappedFor && Service().RetentionChestData) TellOfRefusal();  // else it was paid before
}

void RetentionChestPopup::Close() {
  DestroyAfterOutro(_animator, _isCollectTypePopup ? "RetentionChestUnlocked_Outro" : "RetentionChestRevealed_Outro");
}

// ---- The side button

void RetentionBoxSideButton::SetSpriteAndName() {
  // Cleared first, so that a missing chest or a wrong id leaves no name from the chest before.
  _currentRetentionChestName.clear();
  auto& chest = Service().RetentionChestData;
  if (!chest) return log::Error("RetentionBoxSideButton -> SetSpriteAndName -> RetentionChestData Is Null");
  if (chest->id < 1 || chest->id > 3)
    return log::Error("RetentionBoxSideButton -> SetSpriteAndName -> Wrong Chest ID On Data");
  _currentRetentionChestName = std::array{"GOLDEN CHEST", "SILVER CHEST", "PREMIUM CHEST"}[chest->id - 1];
  _currentChestImage->SetSprite(std::array{_goldChestIcon, _silverChestSprite, _premiumChestSprite}[chest->id - 1]);
  _chestName->Set(CurrentRetentionChestName());
}

// Each new chest sets the timer, also on a button that showed another.
Guid RetentionBoxSideButton::SetTimer(std::int64_t time, const SideTimerOptions& options) {
  SetSpriteAndName();
  auto own = options;
  // The caller's end handler is swapped for this button's own and kept, to run once the chest has
  // been dealt with.
  _onTimerEnded = std::exchange(own.onTimerEnd, {this, &RetentionBoxSideButton::OnTimerEnded});
  return SideButtonBase::SetTimer(time, own);
}

void RetentionBoxSideButton::OnTimerEnded() {
  // Set to zero by hand, because the timer may end a little before the service's clock, and
  // CollectChest refuses a chest with time left. UpdateTimeLeft leaves a zero alone.
  if (auto& chest = Service().RetentionChestData) chest->timeLeftInterval = 0;
  Service().CollectChest();
  _onTimerEnded();
}

void RetentionBoxSideButton::OnButtonClickedHandler() {
  SideButtonBase::OnButtonClickedHandler();
  if (!Service().CollectChest()) retentionBoxWidget->openWidget();
}

}  // namespace UIlogic
