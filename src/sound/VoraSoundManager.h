// Plays every sound of the game. Music lies in layers that fade over into each other; effects play once or in a circle
// until they are stopped.
//
//   VoraSoundManager::Instance->PlayMusicClip(_music, GetObject());  // ends with this object
//   PlayEffect(_clip);                                               // if there is one
#pragma once

#include <source_location>

#include "core/VoraMonoton.h"
#include "engine/motion/Routine.h"
#include "sound/MusicStack.h"

// When it is on the sound manager's object, only the clips that it lists are heard.
class VoraSoundDebugger : public Component {
 public:
  std::vector<std::string> debugSoundsArray;  // none: all of them
  bool CanPlay(const std::string& clipName) const;
  BOOST_DESCRIBE_CLASS(VoraSoundDebugger, (Component), (debugSoundsArray), (), ())
};

namespace Controller {

class VoraSoundManager : public VoraMonoton<VoraSoundManager> {
 public:
  static constexpr float FADE = 1;  // seconds
  // The groups of sounds that have a volume of their own.
  static constexpr const char* MASTER_VOLUME = "Master";
  static constexpr const char* MUSIC_VOLUME = "Music";
  static constexpr const char* EFFECTS_VOLUME = "Effects";
  static constexpr const char* BACKGROUND_VOLUME = "Background";

  bool debugSounds = false;

  // The music ends with the scene object, if there is one; when several ask for the same, with the last of them.
  void PlayMusicClip(const SoundControlPtr& control, const Ref<Object>& sceneObject = {},
                     std::source_location caller = std::source_location::current());
  void PlayMusicClip(const SoundClipPtr& clip, const Ref<Object>& sceneObject = {}, float volume = 1);
  void StopMusicClip(const SoundControlPtr& control);
  void StopMusicClip(const SoundClipPtr& clip);

  // No music for as long as the object lives.
  void Hush(const Ref<Object>& sceneObject);

  // Music or an effect, as the sound's AudioType says.
  void PlayClip(const SoundControlPtr& control, const Ref<Object>& sceneObject = {});
  void StopClip(const SoundControlPtr& control);
  void PauseClip(const SoundControlPtr& control);

  void PlayEffect(const SoundControlPtr& control);  // after its delay
  void PlayEffect(const SoundClipPtr& clip, float volume = 1, bool loop = false, float pitch = 1);
  void ResumeEffect(const SoundControlPtr& control);
  void PauseEffect(const SoundControlPtr& control);
  void StopEffect(const SoundClipPtr& clip);
  void StopEffect(const SoundControlPtr& control);
  bool IsPlayingSound(const std::string& soundName) const;  // effects that run in a circle
  void ClearLoopSfx();
  void FadeEffect(const SoundClipPtr& clip);  // that plays once
  void FadeEffects();                         // all of them
  void StopFades();                           // all are at their end at once

  void SetMasterVolume(float volume);  // 0..1
  void SetMasterVolume(bool on);
  void SetMusicVolume(float volume);
  void SetEffectsVolume(float volume);
  void SetStoredVolumes();  // those of the settings

  void ResetAppLogic();

 protected:
  void OnCreated() override;
  void OnStart() override;

 private:
  using Sources = std::vector<Ref<SoundSource>>;

  Ref<SoundSource> MakeSource(SoundControl& control);
  void StartSource(const Ref<SoundSource>& source) const;
  Ref<SoundSource> TakeEndingMusic(const SoundControl& control);
  void EndWith(const Ref<Object>& sceneObject, const Vora::Audio::MusicStackAudioPtr& audio);
  void LeaveStack(const Vora::Audio::MusicStackAudioPtr& removed, const Vora::Audio::MusicStackAudioPtr& formerTop);
  void FadeIn(const Vora::Audio::MusicStackAudio& audio, float volume) const;
  void ActivateDebugger();
  bool HasJustStarted(const SoundClipPtr& clip, float pitch) const;
  Routine RemoveOncePlayed(Ref<SoundSource> source, double seconds);
  Ref<SoundSource> FindLoopEffect(const SoundControl& control) const;
  static void StopFirst(Sources& sources, const SoundClipPtr& clip);
  static void StopAll(Sources& sources);

  // Every sound plays on a copy of one of these.
  Ref<SoundSource> _musicSource, _backgroundSource, _sfxSource;
  Sources _loopEffects, _oneShotEffects;
  Sources _endingMusic;  // what still fades out
  Vora::Audio::MusicStack _musicStack;
  Ref<VoraSoundDebugger> _voraSoundDebugger;
  BOOST_DESCRIBE_CLASS(VoraSoundManager, (Component), (debugSounds), (), (_musicSource, _backgroundSource, _sfxSource))
};

}  // namespace Controller

using Controller::VoraSoundManager;

// Each may be absent, and so may the manager.
void PlayEffect(const SoundClipPtr& clip, float volume = 1);
void PlayEffect(const SoundControlPtr& sound);
