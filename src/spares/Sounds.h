// Spare components that play a sound.
#pragma once

#include "engine/motion/Animator.h"
#include "sound/SoundControl.h"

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

// A sound that a clip starts and stops by its events.
class PetAnimationSoundBehaviour : public Component {
 public:
  void PlayClip();
  void StopClip();

 private:
  float _delay = 0;
  SoundControlPtr _clip;
  BOOST_DESCRIBE_CLASS(PetAnimationSoundBehaviour, (Component), (), (), (_delay, _clip, PlayClip, StopClip))
};
