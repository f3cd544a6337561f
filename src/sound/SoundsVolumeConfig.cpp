/*
 * Looks volumes up in one static table that all callers share until it is cleared.
 */
#include "sound/SoundsVolumeConfig.h"

#include "core/log.h"

float SoundsVolumeConfig::CheckSoundVolumeConfig(const std::string& soundName) {
  auto found = _volumes.find(soundName);
  return soundName.empty() || found == _volumes.end() ? -1 : found->second;
}

void SoundsVolumeConfig::AddConfig(const std::string& soundName, float volume) {
  // emplace leaves a value that is already there untouched, so a second one for the name is only
  // reported.
  if (!_volumes.emplace(soundName, volume).second)
    log::Error("SoundsVolumeConfig: Sounds dictionary already contains key of " + soundName);
}
