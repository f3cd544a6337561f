/*
 * Notes the visit and the last press when called, and compares both again after half the animation
 * before calling open.
 */
#include "lobby/top_bar/OpenAfterPress.h"

#include "engine/motion/Job.h"
#include "engine/widgets/StayPressed.h"
#include "records/ShownScene.h"
#include "ui/Utils.h"

void OpenAfterPress(const Ref<Object>& look, Component* button, Action<> open) {
  After(Utils::DoPressAnimation(look) / 2, button, [=, here = Visit(), pressed = LastPressed()] {
    if (!here.IsOver() && LastPressed() == pressed) open();
  });
}
