/*
 * Ties sounds to objects and to animation clips. One part removes its object after the length of
 * its sound, counted from the call. The animation part listens to the animator and keeps _isIn, so
 * that each entry gives at most one exit sound. The pet part plays after a delay and stops when
 * told to.
 */
#include "spares/Sounds.h"

#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(DestoryOnClipEnd);
REGISTER_COMPONENT(AnimationPlaySoundBehaviour);
REGISTER_COMPONENT(PetAnimationSoundBehaviour);

void DestoryOnClipEnd::SetToDestroy() {
  // Without a source or a clip the wait is 0.
  double seconds = _source && _source->clip ? _source->clip->Seconds() : 0;
  After(seconds, this, [this] { GetObject().Destroy(); });
}

void AnimationPlaySoundBehaviour::OnEnabled() {
  _animator = Get<Animator>();
  if (!_animator) return;
  _animator->OnClipStarted.AddOnly(this, &AnimationPlaySoundBehaviour::OnClipStarted);
  _animator->OnClipEnded.AddOnly(this, &AnimationPlaySoundBehaviour::OnClipEnded);
}

void AnimationPlaySoundBehaviour::OnDisabled() {
  // Dropped without the exit sound: being switched off doesn't count as leaving.
  _isIn = false;
  if (!_animator) return;
  _animator->OnClipStarted.RemoveAllOf(this);
  _animator->OnClipEnded.RemoveAllOf(this);
}

// A clip that is cut short by the next one, or runs in a circle, never tells its end.
void AnimationPlaySoundBehaviour::OnClipStarted(const std::string& clip) {
  bool isMine = clip == state;
  // Another clip may belong to another track, so it ends the state only if this track no longer
  // plays it. When the own clip starts again, the old round is left before the new one is entered.
  if (isMine || _animator->Playing(track) != state) Leave();
  if (!isMine) return;
  _isIn = true;
  if (_onEnter) PlaySound();
}

void AnimationPlaySoundBehaviour::OnClipEnded(const std::string& clip) {
  if (clip == state) Leave();
}

void AnimationPlaySoundBehaviour::Leave() {
  if (std::exchange(_isIn, false) && _onExit) PlaySound();
}

void AnimationPlaySoundBehaviour::PlaySound() const {
  VoraSoundManager::Instance->PlayEffect(_clip);
}

void PetAnimationSoundBehaviour::PlayClip() {
  if (!_clip) return;
  _clip->loop = false;
  After(std::max(_delay, 0.0f), this, [this] { PlayEffect(_clip); });
}

void PetAnimationSoundBehaviour::StopClip() {
  if (_clip && VoraSoundManager::Instance) VoraSoundManager::Instance->StopEffect(_clip);
}
