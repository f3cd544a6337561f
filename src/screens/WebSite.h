// The maker's web site. Its address is a setting ("webSite").
#pragma once

#include "core/configurationManager.h"
#include "engine/platform/Device.h"

inline void OpenWebSite(const std::string& page = {}) {
  engine::Device::OpenAddress(configurationManager::GetConfigValue("webSite").value_or("") + page);
}
