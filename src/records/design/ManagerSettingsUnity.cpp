/*
 * Registers the settings records and answers the questions that need more than reading a field:
 * which settings apply now, how long a pop-up stays up during auto-spin, and whether this device
 * is on the list. Missing sections fall back to defaults.
 */
#include "records/design/ManagerSettingsUnity.h"

#include <strings.h>

#include "core/log.h"
#include "engine/platform/Device.h"
#include "records/GameState.h"
#include "records/design/AppDesign.h"

namespace objectLogic {

REGISTER_RECORD(TimeoutSettings);
REGISTER_RECORD(TimeoutSettings::StoreTimeoutConfig);
REGISTER_RECORD(IosNotificationSettings);
REGISTER_RECORD(InboxSettings);
REGISTER_RECORD(AdjustEventsData);
REGISTER_RECORD(SideButtonWidgetSettings);
REGISTER_RECORD(RateUsSettings);
REGISTER_RECORD(CacheManagerSettings);
REGISTER_RECORD(AutoSpinTimeouts);
REGISTER_RECORD(TargetDevice);
REGISTER_RECORD(DeviceBlacklist);
REGISTER_RECORD(ManagerSettingsUnity);
REGISTER_RECORD(DisconnectNow);
REGISTER_RECORD(UnityManagersData);

const ManagerSettingsUnity& ManagerSettingsUnity::Current() {
  static const ManagerSettingsUnity defaults;
  const auto& design = GameState::AppDesign;
  return design && design->managerSettingsUnity ? *design->managerSettingsUnity : defaults;
}

int ManagerSettingsUnity::AutoSpinTimeout(const std::string& popupName) const {
  // The type is written with its namespace because the member of the same name hides it. Without
  // the section, a fresh record supplies its 7 seconds.
  return AutoSpinTimeouts ? AutoSpinTimeouts->Find(popupName) : ::objectLogic::AutoSpinTimeouts().defaultTimeout;
}

int AutoSpinTimeouts::Find(const std::string& popupName) const {
  // Goes through the entries one by one, as a lookup by key would not ignore letter case.
  auto found = std::find_if(Keys.begin(), Keys.end(),
                            [&](const auto& entry) { return strcasecmp(entry.first.c_str(), popupName.c_str()) == 0; });
  // Zero or less counts as not set: an entry of 0 gives defaultTimeout, an entry of 3 gives 3.
  return found != Keys.end() && found->second > 0 ? found->second : defaultTimeout;
}

bool DeviceBlacklist::Has(std::string TargetDevice::*key, const std::string& value) const {
  // An empty value matches nothing; otherwise a device without a name would match each entry that
  // leaves the name out.
  return !value.empty() &&
         std::any_of(devices.begin(), devices.end(), [&](const auto& device) { return device.*key == value; });
}

bool DeviceBlacklist::IsBlacklisted() const {
  auto name = Device::Name(), model = Device::Model();
  // One match is enough, so an entry may fill in just one of the three fields.
  bool isBlacklisted = FindByUid(Device::Id()) || FindByName(name) || FindByModel(model);
  if (enableLogs) {
    log::logMsg(LogLevel::Log, fmt::format("DeviceBlacklist: name <color=yellow>\"{}\"</color>, model "
                                           "<color=yellow>\"{}\"</color>, blacklisted: {}",
                                           name, model, isBlacklisted));
  }
  return isBlacklisted;
}

}  // namespace objectLogic
