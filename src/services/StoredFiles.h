// Removes what stays on the device.
#pragma once

#include <string>

namespace Utils {

void DeleteKeyInPrefs(const std::string& key);
void DeleteCachedAssetsFolder();  // all downloaded content packages

}  // namespace Utils
