// Lets a button take touches or not, without the grey look of one that is switched off.
#pragma once

#include "engine/widgets/Widgets.h"

inline void SetTouchable(const engine::Ref<engine::Button>& button, bool isOn) {
  if (auto picture = button ? button->Get<engine::Graphic>() : nullptr) picture->takesTouches = isOn;
}
