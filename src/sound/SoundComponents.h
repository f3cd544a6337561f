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
