#include "ui/widgets/fitting/ViewFitters.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(AdjustObjTabletIpad);
REGISTER_COMPONENT(AutoStretchSprite);
REGISTER_COMPONENT(InternalSizeRect);

void AdjustObjTabletIpad::Set() {
  auto camera = Camera::Find("machine");
  auto sprite = Get<SpriteRenderer>();
  if (!Camera::Find("lobby") || !sprite || !camera) return;
  GetPlace().SetWorldPosition(camera->GetPlace().WorldPosition());
  float seen = std::abs(camera->ViewportToWorld({1, 1}).x - camera->ViewportToWorld({0, 0}).x);
  float width = sprite->Bounds().Width();
  if (width > 0) GetPlace().SetLocalScale(GetPlace().LocalScale() * (seen / width));
}

void AutoStretchSprite::Resize(bool keepAspect) {
  auto renderer = Get<SpriteRenderer>();
  if (!renderer || !renderer->sprite) return;
  float heightBefore = IgnoreHeight ? GetPlace().LocalScale().y : 1;
  GetPlace().SetLocalScale({1, heightBefore});
  auto camera = Camera::Find("machine");
  if (!camera) return;

  Vec2 own = renderer->sprite->PixelSize() / renderer->sprite->pixelsPerUnit;
  float height = 2 * camera->OrthographicSize();
  Vec2 scale{height * Screen::Aspect() / own.x, height / own.y};
  if (keepAspect)
    scale.x = scale.y = std::max(scale.x, scale.y);
  else if (IgnoreHeight)
    scale.y = heightBefore;
  GetPlace().SetLocalScale(scale);
  if (auto adjusted = Get<AdjustObjTabletIpad>()) adjusted->Set();
}

Ref<Object> InternalSizeRect::RectTransform() const {
  return GetPlace().IsRect() ? Ref<Object>(GetObject()) : Ref<Object>();
}

Box InternalSizeRect::WorldSpaceCorners() const {
  auto camera = Camera::Find("UI");
  Vec2 origin = camera ? camera->GetPlace().WorldPosition() : Vec2{};
  return {_bottomLeftCorner->place.WorldPosition() - origin, _topRightCorner->place.WorldPosition() - origin};
}
