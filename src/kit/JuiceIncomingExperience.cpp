/*
 * Pops an item up, flies it to a target and reports twice, on arrival and a little later when all
 * is over. Fly runs the sequence: scaling up, then Depart, which starts flight, wobble and
 * shrinking side by side, then Arrive. With the default durations it arrives after 1.4 seconds and
 * completes at 1.9.
 */
#include "kit/JuiceIncomingExperience.h"

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Tween.h"

REGISTER_COMPONENT(IncomingExperience);
REGISTER_COMPONENT(JuiceIncomingExperience);

// The flight begins in a row of one list, or ends in another, and neither cuts it.
void IncomingExperience::OnCreated() {
  for (auto& part : GetObject().GetAllInChildren<Graphic>(true)) part->clipping = Clipping::None;
  itemTransform->place.SetLocalScale(0);
  if (endParticles) endParticles->SetActive(false);
}

void IncomingExperience::Fly(const Ref<Object>& target, bool follows, Action<> reached, Action<> completed) {
  GetPlace().SetLocalScale(1);
  // Depart's tweens run beside the sequence, so the wait is what holds Arrive back until the
  // flight is over. The rotation is set anew at each step, as the item would otherwise turn with a
  // wobbling parent.
  Sequence(this)
      .Append(Tween::Scale(itemTransform, 1, scaleUpDuration).Ease(Ease::OutBack))
      .Call([=, this] { Depart(target, follows); })
      .Wait(moveToTargetDuration)
      .OnStep([this](double) { itemTransform->place.SetWorldRotation(0); })
      .OnDone([=, this] { Arrive(reached, completed); });
}

void IncomingExperience::Depart(const Ref<Object>& target, bool follows) {
  if (target) {
    if (follows) GetObject().SetParent(target);
    Tween::RotateBy(target, Random::Float(minRotationRange, maxRotationRange), moveToTargetDuration)
        .Ease(easeRotationType);
  }
  Tween::Scale(GetObject(), 1, scaleSizeDelay);  // the target's, which may be another
  Tween::MoveLocal(GetObject(), {0, 0}, moveToTargetDuration).Ease(Ease::InOutQuad);
  // By default it shrinks from 0.5 to 0.7 seconds into the flight.
  Tween::Scale(itemTransform, scaleSizeTarget, scaleDownDuration).Delay(scaleSizeDelay);
}

void IncomingExperience::Arrive(const Action<>& reached, const Action<>& completed) {
  if (auto group = itemTransform->Get<FadeGroup>()) Tween::Fade(group, 0, fadeDuration);
  if (endParticles) endParticles->SetActive(true);
  After(destroyTimeDelay, this, completed);
  reached();
}

void JuiceIncomingExperience::PlayAnimation(const Ref<Object>& target) {
  Fly(target, true, _onItemReachedTargetCallback, [this] {
    GetObject().Destroy();
    _onAnimationCompleteCallback();
  });
}
