// The developers' overlay: how fast the game runs, what it takes, and what goes wrong.
#pragma once

#include <vector>

#include "core/Names.h"

// The base of its sections.
class MonitorContainerBase : public Component {
 public:
  virtual void Init() { _init = true; }

 protected:
  bool IsRunning() const { return _init && !_stopUpdate; }
  bool _init = false, _stopUpdate = false;
  BOOST_DESCRIBE_CLASS(MonitorContainerBase, (Component), (), (_stopUpdate), ())
};

class MonitorToolManager : public Component {
 public:
  static constexpr const char* MONITOR_USER_PREFS_STATE =
      "MONITOR_USER_PREFS_STATE";  // it is shown while this is there
  static inline Ref<MonitorToolManager> Instance;

  void InitMonitors();
  void CheckMonitorActiveState();

 protected:
  void OnCreated() override { Instance = this; }
  void OnStart() override { InitMonitors(); }

 private:
  std::vector<Ref<MonitorContainerBase>> monitorsContainers;
  bool _init = false;
  BOOST_DESCRIBE_CLASS(MonitorToolManager, (Component), (), (), (monitorsContainers))
};
