/*
 * Turns touches on a sprite into clicks. A touch down arms the button and tints it, if both
 * switches allow it, and a tap fires onClicked through OnRelease. Leaving disarms it first, so the
 * same OnRelease then only restores the colour read in OnStart.
 */
#include "ui/widgets/ButtonCustom.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(ButtonCustom);

void ButtonCustom::OnStart() {
  buttonIcon = Get<SpriteRenderer>();
  if (buttonIcon)
    buttonColor = buttonIcon->color;
  else
    log::logMsg(LogLevel::Log,
                Format("Missing 'SpriteRenderer' component on CustomButton object named -> {0}", Name()));
}

void ButtonCustom::SetColor(Color color) {
  if (buttonIcon) buttonIcon->color = color;
}

void ButtonCustom::CustomCallback() {
  Callback();
}

void ButtonCustom::OnTouchDown(const Touch&) {
  isHitting = IsEnabled && IsClickable;
  if (isHitting && !IgnoreHitColorChange) SetColor(buttonHitColor);
}

void ButtonCustom::OnTap(const Touch&) {
  OnRelease();
}

// Also when a drag takes the finger away: then no tap follows.
void ButtonCustom::OnTouchUp(const Touch&) {
  ShowReleased();
}

void ButtonCustom::OnTouchLeave(const Touch&) {
  isHitting = false;
  OnRelease();
}

void ButtonCustom::OnRelease() {
  ShowReleased();
  // Disarmed before the handlers run, so a second release without a new touch down can't click
  // again.
  if (std::exchange(isHitting, false)) onClicked();
}

void ButtonCustom::ShowReleased() {
  if (!IgnoreHitColorChange) SetColor(buttonColor);
}
