/*
 * Scales a sprite to the width that the machine camera sees, and measures the area between two
 * markers from the UI camera's position.
 */
#include "ui/widgets/fitting/ViewFitters.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(AdjustObjTabletIpad);
REGISTER_COMPONENT(InternalSizeRect);

void AdjustObjTabletIpad::Set() {
  auto camera = Camera::Find("machine");
  auto sprite = Get<SpriteRenderer>();
  if (!Camera::Find("lobby") || !sprite || !camera) return;
  GetPlace().SetWorldPosition(camera->GetPlace().WorldPosition());
  float seen = std::abs(camera->ViewportToWorld({1, 1}).x - camera->ViewportToWorld({0, 0}).x);
  float width = sprite->Bounds().Width();
  // A view of 20 over a sprite of 10 doubles the scale. The factor builds on the present scale, so
  // calling again at the same width changes nothing.
  if (width > 0) GetPlace().SetLocalScale(GetPlace().LocalScale() * (seen / width));
}

Ref<Object> InternalSizeRect::RectTransform() const {
  return GetPlace().IsRect() ? Ref<Object>(GetObject()) : Ref<Object>();
}

Box InternalSizeRect::WorldSpaceCorners() const {
  auto camera = Camera::Find("UI");
  Vec2 origin = camera ? camera->GetPlace().WorldPosition() : Vec2{};
  return {_bottomLeftCorner->place.WorldPosition() - origin, _topRightCorner->place.WorldPosition() - origin};
}
