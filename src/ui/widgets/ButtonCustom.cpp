#include "ui/widgets/ButtonCustom.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(ButtonCustom);

void ButtonCustom::OnStart() {
  buttonIcon = Get<SpriteRenderer>();
  if (buttonIcon)
    buttonColor = buttonIcon->color;
  else
    Console::Log("Missing 'SpriteRenderer' component on CustomButton object named -> {}", Name());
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
  if (std::exchange(isHitting, false)) onClicked();
}

void ButtonCustom::ShowReleased() {
  if (!IgnoreHitColorChange) SetColor(buttonColor);
}
