// Spare helpers.
#pragma once

#include <string>

#include "records/convertableObjects.h"

namespace Utils {

// Texts in the game's own folder.
std::string ReadFromFile(const std::string& targetFileName);                    // empty when there is none
void WriteToFile(const std::string& input, const std::string& targetFileName);  // replaces a text that is there already

bool HasKeyInPrefs(const std::string& key);
void SetIntPrefs(const std::string& key, int num);

template <class T>
std::shared_ptr<T> GetConvertableObjectsFromLocalJsonTextFile(const std::string& data) {
  return objectLogic::convertFromJSON<T>(data);
}

}  // namespace Utils
