/*
 * Starts the sections of the overlay, and shows or hides the whole by whether its preference
 * exists, whatever the value.
 */
#include "shell/devtools/MonitorToolManager.h"

#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"

REGISTER_COMPONENT(MonitorContainerBase);
REGISTER_COMPONENT(MonitorToolManager);

void MonitorToolManager::InitMonitors() {
  for (auto& monitor : monitorsContainers) Guard("starting a monitor", [&] { monitor->Init(); });
  _init = true;
}

void MonitorToolManager::CheckMonitorActiveState() {
  GetObject().SetActive(Preferences::Has(MONITOR_USER_PREFS_STATE));
}
