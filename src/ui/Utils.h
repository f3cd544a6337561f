// What every screen does with time, sound and numbers that run up.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/Job.h"

namespace engine {
class Animator;
class Button;
class Image;
class SoundClip;
class Text;
class Tween;
}  // namespace engine

enum class SOUNDS_NAMES : int;

namespace Utils {

// Runs the callback later, unless the object is gone by then; a delay of 0 runs it now and returns an empty job.
Job GetMethodWithDelay(float delay, Owner obj, Action<> callback);
Job GetRepeatMethodWithDelay(float repeatRate, Owner obj, Action<> callback, float startDelay = 0,
                             int numOfRepetitions = -1, Action<> onCompleted = {});

// Seconds until the button's press reaction ends; 0 when it has none. Callers start their own work after it.
float DoPressAnimation(const Ref<Animator>& animator);
float DoPressAnimation(const Ref<Object>& object);
float DoPressAnimation(const Ref<Button>& button);
float GetAnimationDuration(const Ref<Animator>& animator, const std::string& animationName);
void ResetAllAnimatorTriggers(const Ref<Animator>& animator);

}  // namespace Utils
