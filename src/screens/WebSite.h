// The maker's web site. Its address is a setting ("webSite").
#pragma once

#include "core/Extensions.h"
#include "core/configurationManager.h"
#include "engine/platform/Device.h"

inline void OpenWebSite(const std::string& page = {}) {
  std::string site = configurationManager::GetConfigValue("webSite").value_or("");
  engine::Device::OpenAddress(page.empty() ? site : UriUtils::Combine(site, page));
}
