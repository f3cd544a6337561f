// Small things that stay on the device: texts in the game's own folder, and plain preferences.
#pragma once

#include <string>

namespace Utils {

std::string ReadFromFile(const std::string& targetFileName);                    // empty when there is none
void WriteToFile(const std::string& input, const std::string& targetFileName);  // replaces a text that is there already

bool HasKeyInPrefs(const std::string& key);
void SetIntPrefs(const std::string& key, int num);
void DeleteKeyInPrefs(const std::string& key);

void DeleteCachedAssetsFolder();  // all downloaded content packages

}  // namespace Utils
