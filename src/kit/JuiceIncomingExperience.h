// The flight of something that the player has won: it pops up, flies to its target, which wobbles, and fades. The pets'
// juice was the first to do so.
#pragma once

#include "core/Names.h"
#include "engine/motion/Ease.h"

class IncomingExperience : public Component {
 protected:
  void OnCreated() override;
  // `follows`: on its way it hangs below the target.
  void Fly(const Ref<Object>& target, bool follows, Action<> reached, Action<> completed);

 private:
  void Depart(const Ref<Object>& target, bool follows);
  void Arrive(const Action<>& reached, const Action<>& completed);

  Ref<Object> itemTransform, endParticles;
  float minRotationRange = -15, maxRotationRange = 15;  // of the target's wobble, in degrees
  Ease easeRotationType = Ease::OutElastic;
  float scaleUpDuration = 0.4f, moveToTargetDuration = 1, fadeDuration = 0.1f, destroyTimeDelay = 0.5f;
  float scaleSizeDelay = 0.5f, scaleDownDuration = 0.2f, scaleSizeTarget = 0.5f;  // it shrinks on its way
  BOOST_DESCRIBE_CLASS(IncomingExperience, (Component), (), (),
                       (itemTransform, endParticles, minRotationRange, maxRotationRange, easeRotationType,
                        scaleUpDuration, moveToTargetDuration, fadeDuration, destroyTimeDelay, scaleSizeDelay,
                        scaleDownDuration, scaleSizeTarget))
};

// Goes when it is done.
class JuiceIncomingExperience : public IncomingExperience {
 public:
  using Self = JuiceIncomingExperience;
  Self& WithAnimationCompleteCallback(Action<> completed) { return _onAnimationCompleteCallback = completed, *this; }
  Self& WithItemReachedTargetCallback(Action<> reached) { return _onItemReachedTargetCallback = reached, *this; }
  void PlayAnimation(const Ref<Object>& target);

 private:
  Action<> _onAnimationCompleteCallback, _onItemReachedTargetCallback;
  BOOST_DESCRIBE_CLASS(JuiceIncomingExperience, (IncomingExperience), (), (), ())
};
