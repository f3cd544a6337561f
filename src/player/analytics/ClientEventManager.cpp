/*
 * Passes events and tags on to three outside services, each behind its own Outlet. A call picks
 * services by bits, asks the player's switch for each, and hands the Outlet an action, which is
 * queued until the service has reported, run at once if it is enabled and dropped if it is
 * disabled. SetAnalyticStatus brings that report and lets the queue go. The switches are asked
 * when the call is made, not again when a queued action runs.
 */
#include "player/analytics/ClientEventManager.h"

#include "core/log.h"
#include "player/analytics/AttributionHelper.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Vora::Analytics {
namespace {

// The pointer to member names the flag to read, so one test serves all three switches. Without a
// user or without enableBySwitch nothing counts as disabled, so what comes before the login still
// reaches the Outlet.
bool IsDisabled(bool objectLogic::EnableBySwitch::*disabled) {
  const auto& user = GameState::user;
  return user && user->enableBySwitch && *user->enableBySwitch.*disabled;
}

}  // namespace

// ---- An event ----

AnalyticEvent::AnalyticEvent(std::string eventName)
    : EventName(std::move(eventName)), _data{{"eventName", EventName}} {}

// A key stays unique and keeps its place: With("amount", 50) and then With("amount", 70) leave one
// pair, which holds 70. The key eventName is there from the start, and setting it changes the
// parameter but not EventName.
AnalyticEvent& AnalyticEvent::With(const std::string& key, const Shown& value) {
  auto known = std::find_if(_data.begin(), _data.end(), [&](const auto& each) { return each.first == key; });
  if (known == _data.end())
    _data.emplace_back(key, ToText(value));
  else
    known->second = ToText(value);
  return *this;
}

// The event's name must still have a token in AttributionHelper, or nothing is tracked, but the
// token that goes out is the prepared event's own.
AnalyticEvent& AnalyticEvent::With(AttributionEvent prepared) {
  CustomAttributionEvent = std::move(prepared);
  return *this;
}

AnalyticEvent& AnalyticEvent::With(int type) {
  Type = type;
  return *this;
}

std::string AnalyticEvent::GetJson() const {
  Json::Object members;
  for (const auto& [key, value] : _data) members[key] = value;
  return Json(members).Write();
}

// ---- Waiting for a service ----

void ClientEventManager::Outlet::Do(std::function<void()> action) {
  if (!_enabled)
    _delayedActions.push_back(std::move(action));
  else if (*_enabled)
    action();
}

// An action leaves the queue before it runs, so that none is sent twice when a later one fails.
void ClientEventManager::Outlet::SetEnabled(bool enabled) {
  // Set before the loop, so that an action which calls Do on this Outlet runs at once instead of
  // joining the queue. With false the queue is kept, and a later true sends it.
  _enabled = enabled;
  while (enabled && !_delayedActions.empty()) {
    auto action = std::move(_delayedActions.front());
    _delayedActions.pop_front();
    action();
  }
}

void ClientEventManager::SetAnalyticStatus(int services, bool enabled) {
  auto& self = Instance();
  try {
    if (services & AnalyticType::Attribution) self._attribution.SetEnabled(enabled);
    if (services & AnalyticType::AnalyticsService) self._analytics.SetEnabled(enabled);
    if (services & AnalyticType::PushEvents) self._push.SetEnabled(enabled);
  } catch (const std::exception& error) {
    log::Error("{0} - There is an error while setting analyst status ex- {1}", "ClientEventManager",
               ExceptionText(error));
  }
}

bool ClientEventManager::AttributionSwitch() {
  return !IsDisabled(&objectLogic::EnableBySwitch::DisableAdjustAnalytics);
}

bool ClientEventManager::AnalyticsSwitch() {
  return !IsDisabled(&objectLogic::EnableBySwitch::DisableFirebaseAnalytics);
}

bool ClientEventManager::PushSwitch() {
  return !IsDisabled(&objectLogic::EnableBySwitch::DisableOneSignalAnalytics);
}

// ---- Events ----

void ClientEventManager::SendEvent(const std::string& eventName, int services) {
  SendEvent(AnalyticEvent(eventName), services);
}

void ClientEventManager::SendEvent(const AnalyticEvent& event, int services) {
  if (event.EventName.empty()) return;
  auto& self = Instance();
  try {
    // The & binds tighter than the &&, so the bit is tested before the switch. The event is
    // captured as a copy, because the caller's may be gone when a queued action runs.
    if (services & AnalyticType::Attribution && AttributionSwitch())
      self._attribution.Do([event] { SendEventAttribution(event); });
    if (services & AnalyticType::AnalyticsService && AnalyticsSwitch())
      self._analytics.Do([event] { SendEventAnalytics(event); });
    if (services & AnalyticType::PushEvents && PushSwitch()) self._push.Do([event] { SendEventPush(event); });
  } catch (const std::exception& error) {
    // Only the first failure is logged; the flag is never cleared, so later ones pass in silence.
    if (std::exchange(self._hadError, true)) return;
    log::Error("Error sending event: {0}, ex: {1}", event.EventName, error.what());
  }
}

void ClientEventManager::SendEventAttribution(const AnalyticEvent& event) {
  auto token = AttributionHelper::GetEventByName(event.EventName);
  if (!token) return log::Warning("ClientEventManager: No attribution token exists for " + event.EventName);
  // A copy, so the parameters added below do not pile up in the event itself.
  auto tracked = event.CustomAttributionEvent.value_or(AttributionEvent{.token = *token});
  for (const auto& parameter : event.GetDictionary()) {
    tracked.callbackParameters.push_back(parameter);
    tracked.partnerParameters.push_back(parameter);
  }
  AttributionService::Get().Track(tracked);
}

void ClientEventManager::SendEventAnalytics(const AnalyticEvent& event) {
  engine::AnalyticsService::Get().Track(event.EventName, Values(event.begin(), event.end()));
}

// Only the name goes out; the event's parameters are not passed on.
void ClientEventManager::SendEventPush(const AnalyticEvent& event) {
  NotificationService::Get().AddOutcome(event.EventName);
}

// ---- Tags ----

void ClientEventManager::AddTag(const std::string& key, const Shown& value, int services) {
  auto& self = Instance();
  std::string text = self._tags[key] = ToText(value);
  if (services & AnalyticType::Attribution && AttributionSwitch()) {
    self._attribution.Do([=] {
      AttributionService::Get().AddGlobalCallbackParameter(key, text);
      if (services & AnalyticType::AttributionPartner) AttributionService::Get().AddGlobalPartnerParameter(key, text);
    });
  }
  if (services & AnalyticType::PushEvents && PushSwitch()) {
    self._push.Do([=] {
      NotificationService::Get().AddTag(key, text);
      // The tag userid also logs the player in at the notification service, with the tag's text as
      // the id.
      if (key == "userid") SetExternalId(text);
    });
  }
  if (services & AnalyticType::AnalyticsService && AnalyticsSwitch())
    self._analytics.Do([=] { engine::AnalyticsService::Get().SetCrashKey(key, text); });
}

void ClientEventManager::SetExternalId(const std::string& id) {
  log::DebugLog(LogLevel::Log, "ClientEventManager: external id " + id);
  NotificationService::Get().LogIn(id);
}

}  // namespace Vora::Analytics
