/*
 * Drives the two buttons that lead to the season, one in the footer and one in the side bar. Both
 * carry a download sign that can stop a press, and both share CountDown, which keeps a single
 * timer per button through the guid it is given. The footer button reads its count and time from
 * the listener whenever its status is checked, while the side button is handed its time and
 * follows the gift notification.
 */
#include "features/season/SeasonButtons.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/season/MissionsRoyaleListener.h"
#include "records/BtnActionType.h"
#include "services/GameUtils.h"
#include "shell/startup/GameManager.h"

REGISTER_COMPONENT(LobbyMissionsRoyaleBtn);
REGISTER_COMPONENT(MissionsRoyaleSideButton);

namespace {

using Season = MissionsRoyaleListener;

constexpr std::chrono::hours MAX_DAYS_TO_HOURS_COUNT{48};
constexpr int MAX_TIME_PARAMS_COUNT = 2;

Ref<DownloadSign> SignOn(Object& button) {
  return DownloadSign::On(button, GameUtils::GetAssetBundlesByActionType(BtnActionType::OPEN_MISSION_ROYALE), 0.5f);
}

// In days while there are more than two, and in place of the earlier countdown. Its box shows as long as it runs.
void CountDown(Guid& timer, const char* name, std::int64_t milliseconds, const Ref<Object>& box,
               const Ref<Text>& label) {
  // Removes the old timer and empties the guid before the early return, so a button without time
  // left keeps no id of a removed timer.
  if (timer) TimerUtils::RemoveTimer(std::exchange(timer, {}));
  box->SetActive(milliseconds > 0);
  if (milliseconds <= 0) return;
  // The comparison is strict: 49 hours give one field, while exactly 48 hours give two.
  int fields = std::chrono::milliseconds(milliseconds) > MAX_DAYS_TO_HOURS_COUNT ? 1 : MAX_TIME_PARAMS_COUNT;
  auto write = [label, fields](TimeSpan left) {
    label->Set(TimerUtils::GetDaysFormat(left, MAX_DAYS_TO_HOURS_COUNT, fields, " Day"));
  };
  timer = TimerUtils::SetTimer({.timerName = name,
                                .timerType = TimerUtils::EVENT,
                                .timeLeftInterval = milliseconds,
                                .text = label,
                                .onTimerEnded = {box.Get(), [box] { box->SetActive(false); }},
                                .includeDays = true,
                                .onTimerTick = {label.Get(), write},
                                .amountOfTimeParams = fields});
}

}  // namespace

// ---- In the footer

void LobbyMissionsRoyaleBtn::OnStart() {
  LobbyDynamicButtonBase::OnStart();
  _downloadObject = SignOn(btn->GetObject());
  GameState::OnLoaderEndedEvent.Add(this, &LobbyMissionsRoyaleBtn::CheckStatus);
  Season::ToggleMissionsTabNotificationEvent.Add(this, &LobbyMissionsRoyaleBtn::ShowCount);
}

void LobbyMissionsRoyaleBtn::OnEnabled() {
  LobbyDynamicButtonBase::OnEnabled();
  CheckStatus();
}

void LobbyMissionsRoyaleBtn::CheckStatus() {
  // The button may be enabled before the listener exists; the end of the loader or the next
  // enabling then checks again.
  if (!Season::Instance) return;
  ShowCount(Season::Instance->GetUncollectedMissionsCount());
  SetTimer();
}

void LobbyMissionsRoyaleBtn::SetTimer() {
  if (auto& [box, label] = lobbyButtonTimer; box && label)
    CountDown(_timerGuid, "LobbyMissionsRoyaleBtn timer init", Season::GetSeasonDuration(), box, label);
}

void LobbyMissionsRoyaleBtn::OnButtonClicked() {
  // A press without the stored assets ends here, so the season isn't opened before they are there.
  if (!_downloadObject->IsStoredElseFetch()) return;
  LobbyDynamicButtonBase::OnButtonClicked();
  Season::Instance->OpenRewardsTab(Season::Opening::Forced);
}

// ---- In the side bar

void MissionsRoyaleSideButton::OnStart() {
  _downloadObject = SignOn(GetObject());
  Season::ToggleMissionsRoyaleGiftNotificationEvent.Add(this, &MissionsRoyaleSideButton::ToggleGiftNotification);
}

void MissionsRoyaleSideButton::OnEnabled() {
  After(0.01, this,
        [this] { ToggleGiftNotification(Season::Instance->ShowGiftNotification()); });  // hidden, it missed them
}

void MissionsRoyaleSideButton::OnButtonClickedHandler() {
  if (_downloadObject->IsStoredElseFetch()) SideButtonBase::OnButtonClickedHandler();
}

// Returns the running timer's guid, or an empty one when the time is 0 or less. If there is still
// no timer object after CreateTimerObject, the guid is returned unchanged.
Guid MissionsRoyaleSideButton::SetTimer(std::int64_t milliseconds, const SideTimerOptions&) {
  CreateTimerObject();
  if (sideButtonTimer)
    CountDown(_timerGuid, "MissionsRoyale Side Button timer", milliseconds, sideButtonTimer->GetObject(),
              sideButtonTimer->GetTimerTextComp());
  return _timerGuid;
}

void MissionsRoyaleSideButton::ToggleGiftNotification(bool toggle) {
  if (!GiftNotificationAnimator)
    return log::Error("MissionsRoyaleSideButton: Missing Gift Notification Animator on side button!!!");
  GiftNotificationAnimator->SetTrigger(toggle ? START : NONE);
}
