// The platforms that the server knows.
#pragma once

#include "engine/platform/Device.h"

enum class deviceType { IOS = 0, ANDROID = 1, WEBGL = 2 };

namespace Utils {

inline deviceType GetDeviceType() {
  switch (engine::Device::platform) {
    case engine::Platform::Ios:
      return deviceType::IOS;
    case engine::Platform::Web:
      return deviceType::WEBGL;
    default:
      return deviceType::ANDROID;
  }
}

}  // namespace Utils
