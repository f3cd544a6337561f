#include "ui/widgets/fitting/LongPhone.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Canvas.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(GrowsWithWidth);
REGISTER_COMPONENT(KeepsShape);

namespace {

constexpr float WidthOfReels = 700;  // in pixels of a machine's pictures; what is wider spans them

enum class Room { Keep, Leave };  // of what is drawn narrower again

void CorrectOne(Object& object, Room room, float by = 1) {
  float share = std::pow(KeepsShape::Correction(*object.Parent()), by);
  if (share == 1) return;
  auto& place = object.place;
  if (room == Room::Keep) {
    place.SetAddedSize(place.AddedSize() + Vec2{place.Width() * (1 / share - 1), 0});
    object.ForEachChild([share](Object& child) {
      Vec2 at = child.place.AnchoredPosition();
      if (child.place.AnchorMin().x == child.place.AnchorMax().x) child.place.SetAnchoredPosition({at.x / share, at.y});
    });
  }
  place.SetLocalScale(place.LocalScale() * Vec2{share, 1});
}

bool IsPlate(const Image& image) {
  return !image.sprite || image.plain || image.sprite->borders.Any();
}

void CorrectAllIn(Object& object) {
  object.ForEachChild([](Object& child) {
    auto image = child.Get<Image>();
    if (auto keeper = child.Get<KeepsShape>()) return keeper->Correct();
    if (child.Get<Text>() || (image && IsPlate(*image))) return CorrectOne(child, Room::Keep);
    if (image && child.place.Width() < WidthOfReels) return CorrectOne(child, Room::Leave);
    CorrectAllIn(child);
  });
}

}  // namespace

float GrowsWithWidth::Share() {
  return std::clamp(Screen::Aspect() * ReferenceSize.y / ReferenceSize.x, 1.f, Most);
}

void GrowsWithWidth::OnCreated() {
  float share = Share();
  if (share == 1) return;
  GetPlace().SetLocalScale(GetPlace().LocalScale() * Vec2{share, 1});
  CorrectAllIn(GetObject());
}

float KeepsShape::Correction(const Object& parent) {
  Vec2 scale = parent.place.WorldScale();
  float share = scale.x == 0 ? 1 : std::abs(scale.y / scale.x);
  return std::abs(share - 1) < 0.001f ? 1 : share;
}

void KeepsShape::Correct() {
  if (GetObject().Parent() && !std::exchange(_isCorrected, true)) CorrectOne(GetObject(), Room::Leave, share);
}
