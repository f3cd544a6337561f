// Small helpers of scene objects that have to do with sound.
#pragma once

#include "engine/motion/Animator.h"
#include "sound/SoundControl.h"

namespace Vora::Audio {

// Tells that its object is gone, so that the music which the object asked for can end.
class AudioDestroyCallback : public Component {
 public:
  Event<> OnDestroyedEvent;

 protected:
  void OnDestroyed() override { OnDestroyedEvent.Raise(); }
  BOOST_DESCRIBE_CLASS(AudioDestroyCallback, (Component), (), (), ())
};

}  // namespace Vora::Audio

using Vora::Audio::AudioDestroyCallback;

// Removes an object once the sound on it has played.
class DestoryOnClipEnd : public Component {
 public:
  void SetToDestroy();

 protected:
  void OnCreated() override { _source = Get<SoundSource>(); }

 private:
  Ref<SoundSource> _source;
  BOOST_DESCRIBE_CLASS(DestoryOnClipEnd, (Component), (SetToDestroy), (), ())
};

// Plays an effect when it shows, which fades when it goes.
class Fanfare : public Component {
 public:
  static void Play(const SoundClipPtr& clip, const Ref<Object>& screen);  // now, until the screen is removed

  SoundClipPtr clip;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  BOOST_DESCRIBE_CLASS(Fanfare, (Component), (clip), (), ())
};

// Plays an effect when the animator of its object enters or leaves a clip.
class AnimationPlaySoundBehaviour : public Component {
 public:
  std::string state;  // the clip, as the animator's rules name it
  std::string track;
  bool _onEnter = false;
  bool _onExit = false;
  SoundClipPtr _clip;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void OnClipStarted(const std::string& clip);
  void OnClipEnded(const std::string& clip);
  void Leave();
  void PlaySound() const;

  Ref<Animator> _animator;
  bool _isIn = false;
  BOOST_DESCRIBE_CLASS(AnimationPlaySoundBehaviour, (Component), (state, track, _onEnter, _onExit, _clip), (), ())
};
