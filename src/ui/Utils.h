// What every screen does with time, sound and numbers that run up.
//
//   float pressed = Utils::DoPressAnimation(_playButton);
//   Utils::GetMethodWithDelay(pressed, this, [this] { Play(); });
#pragma once

#include <cstdint>
#include <source_location>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/motion/Job.h"
#include "engine/motion/Tween.h"
#include "sound/SoundControl.h"

namespace engine {
class Animator;
class Button;
class Image;
class Text;
}  // namespace engine

namespace Utils {

// ---- Time

// Runs the callback later, also while the object is hidden, but not when it is gone by then. A delay of 0 runs it now
// and returns an empty job.
Job GetMethodWithDelay(float delay, Owner obj, Action<> callback,
                       std::source_location caller = std::source_location::current());

// Runs the callback again and again, but not while the object is hidden. A rate of 0 runs it once, now.
Job GetRepeatMethodWithDelay(float repeatRate, Owner obj, Action<> callback, float startDelay = 0,
                             int numOfRepetitions = -1, Action<> onCompleted = {},
                             std::source_location caller = std::source_location::current());

// ---- Sounds

// Gives the general list the sound under this name, unless it has one, and plays it. A clip wins over a path.
void PlaySound(const std::string& clipName, const std::string& clipRscPath = {}, const SoundClipPtr& clip = nullptr,
               SOUNDS_NAMES type = SOUNDS_NAMES::other, float volume = 0.6f, bool isLoop = false);
void PlaySoundWithDelay(float delay, Owner obj, const std::string& clipName, const std::string& clipRscPath = {},
                        const SoundClipPtr& clip = nullptr, SOUNDS_NAMES type = SOUNDS_NAMES::other,
                        float volume = 0.6f, bool isLoop = false);
void PlayRandomSound(const std::vector<SoundClipPtr>& audioClips, SOUNDS_NAMES type = SOUNDS_NAMES::other,
                     float volume = 0.6f);
void StopSound(const std::string& clipName, SOUNDS_NAMES type = SOUNDS_NAMES::other);

// ---- Numbers and fills

// Counts up as "1,234,567".
Tween TweenTextEffect(const Ref<Text>& label, std::int64_t num, float duration = 1.5f, std::int64_t startNumber = 0,
                      Action<> onCompelted = {});
// Shows 0 for the time of the delay, then counts up as "1.23M".
Tween RunToAmount(const Ref<Text>& targetText, std::int64_t finalAmount, float duration, float animationDelay,
                  std::int64_t startFrom = 0, Action<> onFinished = {});
Tween TweenImageFillEffect(const Ref<Image>& image, float endValue, float duration = 0.6f);

// ---- Animators

// Seconds until the button's press reaction ends; 0 when it has none. Callers start their own work after it.
float DoPressAnimation(const Ref<Animator>& animator);
float DoPressAnimation(const Ref<Object>& object);
float DoPressAnimation(const Ref<Button>& button);
float GetAnimationDuration(const Ref<Animator>& animator, const std::string& animationName);
void ResetAllAnimatorTriggers(const Ref<Animator>& animator);

}  // namespace Utils
