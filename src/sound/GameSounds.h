// Plays sounds by name. The main scene has the general list; a machine's scene brings one of its own, which is part of
// the general one as long as the machine is open. Of several sounds with one name, the last is heard.
//
//   GameSounds::GeneralSoundsInstance->PlaySound(SOUNDS_NAMES::other, "press");
#pragma once

#include "sound/SoundControl.h"

class GameSounds : public Component {
 public:
  // Both are the general list.
  static inline Ref<GameSounds> instance;
  static inline Ref<GameSounds> GeneralSoundsInstance;

  std::vector<SoundControlPtr> soundsList;

  // With a kind other than "other", the kind's own name counts and the given one does not.
  void PlaySound(SOUNDS_NAMES key, const std::string& soundName = {}) const;
  void PlayRandomSound(const std::vector<std::string>& names, SOUNDS_NAMES key) const;
  void Stop(SOUNDS_NAMES key, const std::string& soundName = {}) const;
  void Stop(SOUNDS_NAMES key, const std::vector<std::string>& names) const;
  void StopAllSounds(const std::vector<SoundControlPtr>& sounds) const;

  SoundControlPtr GetControl(SOUNDS_NAMES name, const std::string& id) const;
  SoundControlPtr GetControl(const std::string& name, const SoundClipPtr& clip) const;  // either of them will do
  bool HasSound(SOUNDS_NAMES key, const std::string& soundName = {}) const;
  bool HasSound(const std::string& soundName) const;

  // A name that is known already keeps its sound.
  void AddSound(SOUNDS_NAMES key, const std::string& soundName, const std::string& path, bool isMusic = false,
                float volume = 1);
  SoundControlPtr AddSound(SOUNDS_NAMES key, const std::string& soundName, const SoundClipPtr& clip,
                           bool isMusic = false, float volume = 1, bool isLoop = false);
  SoundControlPtr AddSound(const SoundControlPtr& control);  // whatever its name
  void RemoveSoundByName(const std::string& name);

  void LoadSoundsFromLoadedGameSounds(const GameSounds& loaded);
  void UnloadSoundsFromLoadedGameSounds(const GameSounds& loaded);

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  void AddDefaultSounds();
  BOOST_DESCRIBE_CLASS(GameSounds, (Component), (soundsList), (), ())
};
