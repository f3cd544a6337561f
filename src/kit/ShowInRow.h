// Opens a scrolled row of equal things at one of them: in the middle, as far as there are others around it.
#pragma once

#include <algorithm>

#include "engine/widgets/Layout.h"
#include "engine/widgets/ScrollView.h"

inline void ShowInRow(const Ref<ScrollView>& window, std::ptrdiff_t index, std::ptrdiff_t count) {
  if (!window || !window->content) return;
  window->content->Get<Layout>()->Arrange();
  float room = window->Room().x, width = window->GetPlace().Width();
  if (room <= 0) return;
  float middle = (room + width) * (static_cast<float>(index) + 0.5f) / static_cast<float>(count);
  window->SetHorizontal(std::clamp((middle - width / 2) / room, 0.f, 1.f));
}
