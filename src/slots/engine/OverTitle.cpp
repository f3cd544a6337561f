/*
 * Moves and scales its object to where the current machine's child named "Title" appears, going by
 * way of the screen because the two can belong to different cameras. Created parts are kept in
 * _all, which IsAnySeen searches for an enabled one that is not fully transparent.
 */
#include "slots/engine/OverTitle.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"
#include "shell/scenes/MainCameraFieldView.h"
#include "slots/engine/Slot.h"

REGISTER_COMPONENT(OverTitle);

namespace {
constexpr float HeightOfLargeTitle = 170;  // where jackpots stand below it, it is smaller
}

bool OverTitle::IsAnySeen() {
  return std::ranges::any_of(_all, [](const Ref<OverTitle>& part) {
    return part && part->IsActiveAndEnabled() && part->GetPlace().SwayingAlpha() > 0;
  });
}

void OverTitle::FitToView() {
  if (!Slot::instance || Camera::Of(GetObject())) return;  // it is in the machine itself
  for (auto& part : Slot::instance->GetObject().Children()) {
    auto camera = part->name == "Title" ? Camera::Of(*part) : nullptr;
    if (!camera) continue;
    auto& place = Change();
    place.SetWorldPosition(ScreenToWorld(camera->WorldToScreen(part->place.WorldPosition())));
    auto title = part->Get<SpriteRenderer>();
    // A title sprite 85 pixels high gives 85 / 170 = 0.5 and halves the scale; without a sprite
    // the share is 1.
    float share = title && title->sprite ? title->sprite->PixelSize().y / HeightOfLargeTitle : 1;
    place.SetLocalScale(part->place.WorldScale() * (share * camera->zoom / MainCameraFieldView::MachineUnit));
  }
}

void OverTitle::OnDestroyed() {
  std::erase(_all, Ref<OverTitle>(*this));
}
