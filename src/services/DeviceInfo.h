// The device that the game runs on, as far as support, adverts and the store want to know.
#pragma once

#include <string>

#include "core/deviceType.h"

namespace Utils {

inline bool IsIOS() {
  return GetDeviceType() == deviceType::IOS;
}

std::string GetHardwareInfo();  // for reports, with line breaks of HTML
std::string MBtoGB(int mb);     // rounded up
std::string ShaderLevel(int level);
void LogDeviceInfo();

bool CheckBlacklist();       // the server wants no adverts on this device
std::string GetStoreLink();  // of the game itself
void RestartApp();           // ends the game; the player starts it again

}  // namespace Utils
