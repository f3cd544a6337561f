// Sounds. Without a sound device everything runs the same, silently.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/basics/Action.h"
#include "engine/motion/Job.h"

namespace engine {

// Shared by all who play it; decoded when first played.
class SoundClip {
 public:
  std::string name;  // its file's name without folder and ending
  virtual ~SoundClip() = default;
  virtual double Seconds() const = 0;
  static std::shared_ptr<SoundClip> FromBytes(std::string bytes,
                                              std::string name);  // OGG, WAV, FLAC; none when unreadable
  static std::shared_ptr<SoundClip> FromSamples(std::vector<float> mono, int perSecond, std::string name);
};
using SoundClipPtr = std::shared_ptr<SoundClip>;

// A group of sounds with a volume of its own, in decibels from -80 to 0. "Master" is above all others.
class SoundGroup {
 public:
  static void SetVolume(std::string_view group, float decibels);
  static float Volume(std::string_view group);
};

// Plays one clip at a time; ends with its object.
class SoundSource : public Component {
 public:
  SoundClipPtr clip;
  std::string group = "Effects";
  bool loop = false;
  bool playWhenShown = false;

  void Play();  // from the start; after Pause from there
  void Pause();
  void Stop();
  bool IsPlaying() const;
  double Position() const;  // seconds
  float Volume() const { return _volume; }
  void SetVolume(float volume);  // 0..1
  float Pitch() const { return _pitch; }
  void SetPitch(float pitch);
  Event<> OnFinished;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  friend class Sound;
  struct Voice;
  std::shared_ptr<Voice> _voice;
  float _volume = 1, _pitch = 1;
  BOOST_DESCRIBE_CLASS(SoundSource, (Component), (clip, group, loop, playWhenShown), (), (_volume, _pitch))
};

class Sound {
 public:
  static void Step();                  // the engine's sound round: ends what has played out
  static void SetPaused(bool paused);  // the application is in the background
  static int CountPlaying();
};

}  // namespace engine
