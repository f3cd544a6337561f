/*
 * Plays a list of motions on its object through one kept tween that runs evenly from 0 to 1 and
 * sets the pose for each share. Every control goes through Prepared, which builds the tween on
 * first use. _sway also marks whether that tween still stands: its kill action clears it, so the
 * next call builds a new one.
 */
#include "engine/motion/TweenAnimation.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"

namespace engine {

void TweenAnimation::OnCreated() {
  Prepared();
  if (!playsAtOnce) _tween.Pause();
}

// The tween, made anew once it was killed.
Tween& TweenAnimation::Prepared() {
  if (_sway) return _tween;
  _sway = std::make_unique<Sway>(GetObject());
  for (auto& motion : motions)
    if (motion.kind == MotionKind::Fade) GetObject().GetOrAdd<FadeGroup>();
  auto show = [this](double share) { _sway->Set(PoseAt(motions, share, GetObject())); };
  // Shows the first pose right away, because the tween writes nothing before its delay is over.
  show(0);
  _tween = Tween::Value(this, 0, 1, seconds, show).Ease(Ease::Linear).Delay(delay).Loops(loops, loopKind).Id(id).Keep();
  _tween.OnStart([this] { OnStarted.Raise(); }).OnDone([this] { OnDone.Raise(); }).OnKill([this] { _sway.reset(); });
  return _tween;
}

void TweenAnimation::Play() {
  Prepared().Play();
}
void TweenAnimation::PlayBackwards() {
  Prepared().PlayBackwards();
}
void TweenAnimation::Restart() {
  Prepared().Restart();
}
void TweenAnimation::Rewind() {
  Prepared().Rewind();
}
void TweenAnimation::Stop() {
  Prepared().Pause();
}

REGISTER_COMPONENT(TweenAnimation);

}  // namespace engine
