// Volumes that replace those of single sounds, by the sound's name.
#pragma once

#include <map>
#include <string>

class SoundsVolumeConfig {
 public:
  static float CheckSoundVolumeConfig(const std::string& soundName);  // -1: nothing replaces it
  static void AddConfig(const std::string& soundName, float volume);  // the first value of a name stays
  static void ClearDictionary() { _volumes.clear(); }

 private:
  static inline std::map<std::string, float> _volumes;
};
