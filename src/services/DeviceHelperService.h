// Remembers how much memory the game held when the device complained, so that heavy features can stay away from there.
#pragma once

#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"

namespace Services::DeviceHelper {

class DeviceHelperService : public VoraMonoton<DeviceHelperService> {
 public:
  static constexpr float MEGABYTE_COEFFICIENT = 1024 * 1024;

  // Before the device has complained, memory is never low. The action runs while it is not, or is only said to be.
  static bool IsInLowMemoryMode(const Action<>& action = {});

  struct Usage {  // in megabytes
    float reserved, allocated, unused;
  };
  static Usage GetMemoryUsageRAU();
  static std::string GetMemoryReport();
  void ToggleDebugMode(bool isOn);  // memory counts as low

 protected:
  void OnStart() override;
  void OnLowMemory() override;

 private:
  void HandleUserLogin();
  void LowMemoryCallback();
  Routine CleanResources();
  bool Check(const Action<>& action);

  bool _isWatching = false;   // the player's switch
  bool _initialized = false;  // the device has complained
  bool _debugMode = false;
  bool _lowMemoryFlag = false;
  float _highestRecordedLowMemoryValue = -1;
  Routine _cleaning;
  BOOST_DESCRIBE_CLASS(DeviceHelperService, (Component), (), (), ())
};

}  // namespace Services::DeviceHelper

using Services::DeviceHelper::DeviceHelperService;
