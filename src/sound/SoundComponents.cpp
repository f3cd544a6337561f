#include "sound/SoundComponents.h"

#include "engine/basics/Clock.h"
#include "engine/content/Describe.h"
#include "sound/VoraSoundManager.h"

REGISTER_COMPONENT(AudioDestroyCallback);
REGISTER_COMPONENT(Fanfare);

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
