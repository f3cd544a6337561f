/*
 * Helpers for delayed calls, sounds, running numbers and button presses. The delayed calls go
 * through IsThere, which refuses an empty callback, and then to the engine's After or Every.
 * Sounds end in PlaySound, which works on the one general GameSounds list and does nothing while
 * there is none. The two count-ups share WithCompletion, so that their callback comes even if the
 * label is destroyed on the way.
 */
#include "ui/Utils.h"

#include "core/NumberText.h"
#include "core/StartState.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Routine.h"
#include "engine/text/Text.h"
#include "engine/widgets/StayPressed.h"
#include "engine/widgets/Widgets.h"
#include "sound/GameSounds.h"

namespace Utils {
namespace {

// An empty callback is reported unless it is orphaned, which passes in silence. The name reported
// is that of the function that made the call, since a default argument with
// source_location::current() is evaluated there. A wrapper shows up under its own name unless it
// hands its caller on.
bool IsThere(const Action<>& callback, const char* operation, const std::source_location& caller) {
  if (callback) return true;
  if (!callback.IsOrphaned())
    log::logMsg(LogLevel::Log, Format("Warning: {0} failed, callback is NULL!, Function Caller is: {1}", operation,
                                      caller.function_name()));
  return false;
}

}  // namespace

Job GetMethodWithDelay(float delay, Owner obj, Action<> callback, std::source_location caller) {
  if (!IsThere(callback, "GetMethodWithDelay", caller)) return {};
  return After(delay, std::move(obj), std::move(callback));
}

Job GetRepeatMethodWithDelay(float repeatRate, Owner obj, Action<> callback, float startDelay, int numOfRepetitions,
                             Action<> onCompleted, std::source_location caller) {
  if (!IsThere(callback, "GetMethodRepeatWithDelay", caller)) return {};
  // At this rate startDelay, numOfRepetitions and onCompleted play no part: with a delay of 5 and
  // 3 repetitions the callback still runs once, at once, and no completion follows.
  if (repeatRate == 0) {
    callback();
    return {};
  }
  auto job =
      Every({.every = repeatRate, .first = startDelay, .times = numOfRepetitions}, std::move(obj), std::move(callback));
  if (onCompleted) job.OnComplete(std::move(onCompleted));
  return job;
}

// ---- Sounds

void PlaySound(const std::string& clipName, const std::string& clipRscPath, const SoundClipPtr& clip, SOUNDS_NAMES type,
               float volume, bool isLoop) {
  if (clipName.empty()) return log::Warning("Missing Sound File");
  auto sounds = GameSounds::GeneralSoundsInstance;
  if (!sounds) return;
  bool isMusic = type == SOUNDS_NAMES::bgMusic;
  if (clip)
    sounds->AddSound(type, clipName, clip, isMusic, volume, isLoop);
  else
    sounds->AddSound(type, clipName, clipRscPath, isMusic, volume);
  // Plays by name, not by clip: if the list already had this name, its first clip is heard and the
  // one given here is not.
  sounds->PlaySound(type, clipName);
}

void PlaySoundWithDelay(float delay, Owner obj, const std::string& clipName, const std::string& clipRscPath,
                        const SoundClipPtr& clip, SOUNDS_NAMES type, float volume, bool isLoop) {
  // The copies matter: the parameters are references that may be gone when the delay ends. The
  // general list is looked up only then, too.
  GetMethodWithDelay(delay, std::move(obj), [=] { PlaySound(clipName, clipRscPath, clip, type, volume, isLoop); });
}

void PlayRandomSound(const std::vector<SoundClipPtr>& audioClips, SOUNDS_NAMES type, float volume) {
  if (audioClips.empty()) return;
  // A null entry in the list is allowed and means that this pick stays silent. The clip's own name
  // becomes its name in the general list.
  const auto& clip = Random::Pick(audioClips);
  if (clip) PlaySound(clip->name, {}, clip, type, volume);
}

void StopSound(const std::string& clipName, SOUNDS_NAMES type) {
  if (auto sounds = GameSounds::GeneralSoundsInstance) sounds->Stop(type, clipName);
}

// ---- Numbers and fills

namespace {

// Takes everything by value, since a coroutine outlives the call and references could dangle after
// the first co_await.
Routine CompleteWithoutLabel(Ref<Text> label, Tween count, double end, Action<> complete) {
  co_await count;
  if (label) co_return;  // it came to its end, or was killed on purpose
  // Waits for the rest of the planned time, so the callback comes when it would have come with the
  // label: a count of 1 second whose label goes after 0.5 still completes at 1.
  co_await Seconds(end - Clock::Time());
  complete();
}

// A tween ends silently with its label, but whoever waits for a count-up goes on all the same.
Tween WithCompletion(const Ref<Text>& label, Tween count, double seconds, Action<> onDone) {
  if (!onDone) return count;
  // Both the tween and the routine get a copy of this, and the shared pointer lets them use up the
  // same callback. Whoever comes first takes it out and leaves an empty one, so it can't run
  // twice.
  Action<> once = [waiting = std::make_shared<Action<>>(std::move(onDone))] { std::exchange(*waiting, {})(); };
  CompleteWithoutLabel(label, count.OnDone(once), Clock::Time() + seconds, once);
  return count;
}

}  // namespace

// Who taps for anything meanwhile reads the whole sum from then on, also while its pop-up goes.
Tween TweenTextEffect(const Ref<Text>& label, std::int64_t num, float duration, std::int64_t startNumber,
                      Action<> onCompelted) {
  // A changed LastPressed means a press since the start. The tween runs on, but writes the end
  // value with each step: from 500 to 1,000, a tap halfway makes it read 1,000 at once.
  auto show = [label, num, before = LastPressed()](std::int64_t now) {
    if (label) label->Set(ToText(LastPressed() == before ? now : num, "N0"));
  };
  return WithCompletion(label, Tween::Number(label, startNumber, num, duration, show), duration,
                        std::move(onCompelted));
}

Tween RunToAmount(const Ref<Text>& targetText, std::int64_t finalAmount, float duration, float animationDelay,
                  std::int64_t startFrom, Action<> onFinished) {
  targetText->Set("0");
  targetText->GetObject().SetActive(true);
  auto show = [targetText](std::int64_t now) { targetText->Set(ToNumberFormatted(now, 2)); };
  Tween count = Tween::Number(targetText, startFrom, finalAmount, duration, show).Delay(animationDelay);
  // The time has to include the delay, or a lost label would complete too early: a delay of 1 and
  // a duration of 1 make 2 seconds.
  return WithCompletion(targetText, count, animationDelay + duration, std::move(onFinished));
}

Tween TweenImageFillEffect(const Ref<Image>& image, float endValue, float duration) {
  return Tween::Fill(image, endValue, duration);
}

// ---- Animators

float DoPressAnimation(const Ref<Animator>& animator) {
  // Comes before the check, so a button without an animator still sounds. The overload for objects
  // returns earlier when it finds none, and stays silent.
  PlaySound("press");
  if (!animator) return 0;
  animator->SetTrigger("Press");
  // The trigger and the clip are looked up separately. An animator without a clip of this name
  // gives 0, and the caller goes on without waiting.
  return GetAnimationDuration(animator, "IconButton_Press");
}

float DoPressAnimation(const Ref<Object>& object) {
  if (auto animator = object->GetInParents<Animator>()) return DoPressAnimation(animator);
  log::Error("Utils: Error Couldn't find Animator component for " + object->name + " parent's object or on transform!");
  return 0;
}

float DoPressAnimation(const Ref<Button>& button) {
  // Goes by way of the object, so the animator may sit on a parent of the button.
  return DoPressAnimation(Ref<Object>(button->GetObject()));
}

float GetAnimationDuration(const Ref<Animator>& animator, const std::string& animationName) {
  if (!animator) {
    log::Error("Utils: Error Animator is NULL!");
    return 0;
  }
  if (!animator->HasClips()) {
    log::Warning("Utils: Error in Animator named ->-> " + animator->Name() +
                 ", since it doesn't have any animation clips!");
    return 0;
  }
  // The length takes the animator's speed into account: at speed 2 it is half as long. An unknown
  // name gives 0.
  float seconds = animator->ClipLength(animationName);
  if (seconds == 0 && StartState::CurrentEnvironment() != Environment::Production)
    log::Warning("Utils: Error in an Animator named -> " + animator->Name() + ", Couldn't find animation named -> '" +
                 animationName + "'");
  return seconds;
}

void ResetAllAnimatorTriggers(const Ref<Animator>& animator) {
  animator->ResetAllTriggers();
}

}  // namespace Utils
