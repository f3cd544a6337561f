// For a button that is pressed once: it is switched off, and the deed follows its press animation.
#pragma once

#include "engine/widgets/Widgets.h"
#include "ui/Utils.h"

inline void OnOnePress(const Ref<Button>& button, Component* screen, Action<> deed) {
  button->OnPress.Add(screen, [=] {
    button->SetInteractable(false);
    Utils::GetMethodWithDelay(Utils::DoPressAnimation(button), screen, deed);
  });
}
