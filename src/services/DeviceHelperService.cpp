/*
 * Records how much memory the game holds whenever the device reports low memory, and later answers
 * whether the game holds more than that. A login decides whether reports are heeded at all. A
 * heeded report raises the record, is logged and sent to analytics, and starts a cleaning unless
 * one is still running. IsInLowMemoryMode measures anew at each question.
 */
#include "services/DeviceHelperService.h"

#include "core/StartState.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/content/Resources.h"
#include "engine/platform/Device.h"
#include "records/GameState.h"
#include "records/User.h"
#include "services/Analytics.h"

namespace Services::DeviceHelper {

REGISTER_COMPONENT(DeviceHelperService);

void DeviceHelperService::OnStart() {
  StartState::OnUserLoginComplete.AddListener({this, &DeviceHelperService::HandleUserLogin});
  StartState::OnUserReLogin.Add(this, &DeviceHelperService::HandleUserLogin);
}

void DeviceHelperService::HandleUserLogin() {
  const auto& user = GameState::user;
  // A missing user or switch record counts as off. As this is assigned at every login, a player
  // without the switch ends the watching that an earlier one began.
  _isWatching = user && user->enableBySwitch && user->enableBySwitch->lowMemoryFeature;
  if (_isWatching) log::logMsg(LogLevel::Log, "DeviceHelperService low-memory warning enabled");
}

void DeviceHelperService::OnLowMemory() {
  if (_isWatching) LowMemoryCallback();
}

void DeviceHelperService::LowMemoryCallback() {
  _initialized = true;
  // The record only rises: reports at 500 MB and then 450 MB leave it at 500. It starts at -1, so
  // the first report replaces it.
  _highestRecordedLowMemoryValue = std::max(_highestRecordedLowMemoryValue, GetMemoryUsageRAU().allocated);
  log::Warning("DeviceHelperService <color=cyan>LOW_MEMORY</color> reported. Current reserved RAM = " +
               GetMemoryReport() + "MB");
  // Naming the service narrows the event's default of Attribution and AnalyticsService (1 | 4 = 5)
  // to AnalyticsService (4).
  neighbours::sendOutsideEvent({"LOW_MEMORY", neighbours::AnalyticType::AnalyticsService});
  // A report during a cleaning still counts for the record and analytics, but doesn't start a
  // second routine.
  if (!_cleaning.IsRunning()) _cleaning = Start(this, CleanResources());
}

Routine DeviceHelperService::CleanResources() {
  log::logMsg(LogLevel::Log, "DeviceHelperService cleaning unused resources due to low-memory");
  Resources::ReleaseUnused();
  co_await NextFrame();  // what was destroyed goes at the end of the frame
  Device::ReturnFreedMemory();
  log::Warning("DeviceHelperService Current reserved RAM = " + GetMemoryReport() + "MB (after cleaning)");
  _lowMemoryFlag = GetMemoryUsageRAU().allocated > _highestRecordedLowMemoryValue;
}

bool DeviceHelperService::IsInLowMemoryMode(const Action<>& action) {
  return Instance && Instance->Check(action);
}

// Before the first report it returns false without running the action. Debug mode passes that
// test, then runs the action and returns true whatever the memory is.
bool DeviceHelperService::Check(const Action<>& action) {
  if (!_initialized && !_debugMode) return false;
  _lowMemoryFlag = GetMemoryUsageRAU().allocated > _highestRecordedLowMemoryValue;
  if (!_lowMemoryFlag || _debugMode) action();
  if (_debugMode) log::Warning("DeviceHelperService: Debug Mode is forcing low-memory flag");
  return _lowMemoryFlag || _debugMode;
}

// What the game may have is what it holds and what the device has left.
DeviceHelperService::Usage DeviceHelperService::GetMemoryUsageRAU() {
  // With 600 MB used and 400 MB free, reserved is 1000, allocated 600 and unused 400. Only
  // allocated is compared with the record.
  float allocated = static_cast<float>(Device::UsedMemory()) / MEGABYTE_COEFFICIENT;
  float unused = static_cast<float>(Device::FreeMemory()) / MEGABYTE_COEFFICIENT;
  return {allocated + unused, allocated, unused};
}

std::string DeviceHelperService::GetMemoryReport() {
  auto usage = GetMemoryUsageRAU();
  return fmt::format(
      "Current RAM <color=red>Reserved</color>/<color=yellow>Allocated</color>/<color=green>Unused</color> = "
      "<color=red>{0:.1f}</color>/<color=yellow>{1:.1f}</color>/<color=green>{2:.1f}</color>",
      usage.reserved, usage.allocated, usage.unused);
}

void DeviceHelperService::ToggleDebugMode(bool isOn) {
  _debugMode = isOn;
  log::logMsg(LogLevel::Log, std::string("DeviceHelperService: Debug Mode is now ") + (isOn ? "Enabled" : "Disabled"));
}

}  // namespace Services::DeviceHelper
