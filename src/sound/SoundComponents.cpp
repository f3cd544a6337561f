#include "sound/SoundComponents.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "engine/motion/Job.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(AudioDestroyCallback);
REGISTER_COMPONENT(DestoryOnClipEnd);
REGISTER_COMPONENT(Fanfare);
REGISTER_COMPONENT(AnimationPlaySoundBehaviour);

namespace {

// What still rings fades under it, but not the same fanfare when its pop-up comes up twice in a moment.
void PlayOverTheRest(VoraSoundManager& sounds, const SoundClipPtr& clip) {
  constexpr double SameMoment = 0.1;  // seconds
  static double last = 0;
  double now = Clock::Steady();
  if (std::abs(now - std::exchange(last, now)) > SameMoment) sounds.FadeEffects();
  sounds.PlayEffect(clip);
}

}  // namespace

void DestoryOnClipEnd::SetToDestroy() {
  double seconds = _source && _source->clip ? _source->clip->Seconds() : 0;
  After(seconds, this, [this] { GetObject().Destroy(); });
}

void Fanfare::Play(const SoundClipPtr& clip, const Ref<Object>& screen) {
  auto sounds = VoraSoundManager::Instance;
  if (!clip || !sounds) return;
  PlayOverTheRest(*sounds, clip);
  screen->GetOrAdd<AudioDestroyCallback>()->OnDestroyedEvent.Add(sounds.Get(), [=] { sounds->FadeEffect(clip); });
}

void Fanfare::OnEnabled() {
  if (VoraSoundManager::Instance) PlayOverTheRest(*VoraSoundManager::Instance, clip);
}

void Fanfare::OnDisabled() {
  if (VoraSoundManager::Instance) VoraSoundManager::Instance->FadeEffect(clip);
}

void AnimationPlaySoundBehaviour::OnEnabled() {
  _animator = Get<Animator>();
  if (!_animator) return;
  _animator->OnClipStarted.AddOnly(this, &AnimationPlaySoundBehaviour::OnClipStarted);
  _animator->OnClipEnded.AddOnly(this, &AnimationPlaySoundBehaviour::OnClipEnded);
}

void AnimationPlaySoundBehaviour::OnDisabled() {
  _isIn = false;
  if (!_animator) return;
  _animator->OnClipStarted.RemoveAllOf(this);
  _animator->OnClipEnded.RemoveAllOf(this);
}

// A clip that is cut short by the next one, or runs in a circle, never tells its end.
void AnimationPlaySoundBehaviour::OnClipStarted(const std::string& clip) {
  bool isMine = clip == state;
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
