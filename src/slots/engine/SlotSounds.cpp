#include "slots/engine/SlotSounds.h"

#include "sound/GameSounds.h"
#include "sound/VoraSoundManager.h"

namespace SlotSounds {

void Play(SOUNDS_NAMES kind) {
  if (GameSounds::instance) GameSounds::instance->PlaySound(kind);
}
void Play(const std::string& name) {
  if (GameSounds::instance) GameSounds::instance->PlaySound(SOUNDS_NAMES::other, name);
}
void Stop(SOUNDS_NAMES kind) {
  if (GameSounds::instance) GameSounds::instance->Stop(kind);
}
void Stop(const std::string& name) {
  if (GameSounds::instance) GameSounds::instance->Stop(SOUNDS_NAMES::other, name);
}

void PlayOn(const Ref<Object>& object, SOUNDS_NAMES kind, const std::string& name) {
  if (!GameSounds::instance || !VoraSoundManager::Instance) return;
  if (auto sound = GameSounds::instance->GetControl(kind, name)) VoraSoundManager::Instance->PlayClip(sound, object);
}

}  // namespace SlotSounds
