// How the hints of the controls come out from behind the bar, and go back.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"

namespace Tooltips {

constexpr double Seconds = 0.5;

// Both end the slide that is under way, and take its place.
void SlideOut(Tween& slide, const Ref<Object>& tooltip, float height);
void SlideBack(Tween& slide, const Ref<Object>& tooltip, float height, bool atOnce = false);

}  // namespace Tooltips
