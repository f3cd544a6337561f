/*
 * Widens a stage in x by Share(), then walks down its children and lets keepers undo this for
 * texts, plates and smaller pictures. A keeper compares the height and width of its parent's world
 * scale, so whatever is above it has to be fitted first.
 */
#include "ui/widgets/fitting/LongPhone.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/scene/Canvas.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(GrowsWithWidth);
REGISTER_COMPONENT(KeepsShape);

namespace {

constexpr float WidthOfReels = 700;  // in pixels of a machine's pictures; what is wider spans them

// It takes the wider room, and what was laid out in it moves apart.
class KeepsLetters : public KeepsShape {
  void Fit() override {
    // Listed at the first fitting; children that are added later are not moved.
    if (!std::exchange(_knowsParts, true)) _parts = GetObject().Children();
    const float correction = Correction(*GetObject().Parent());
    KeepsShape::Fit();
    if (correction == 1) return;
    auto& place = Change();
    // At a correction of 0.8 a width of 200 gains 200 * (1 / 0.8 - 1) = 50, and 250 * 0.8 is 200
    // again in the parent's units.
    place.SetAddedSize(place.AddedSize() + Vec2{place.Width() * (1 / correction - 1), 0});
    for (auto& part : _parts) {
      // Parts whose anchors lie apart follow the wider room by themselves.
      if (!part || part->place.AnchorMin().x != part->place.AnchorMax().x) continue;
      Vec2 at = part->place.AnchoredPosition();
      Change(part).SetAnchoredPosition({at.x / correction, at.y});
    }
  }

  std::vector<Ref<Object>> _parts;
  bool _knowsParts = false;
  BOOST_DESCRIBE_CLASS(KeepsLetters, (KeepsShape), (), (), (_parts, _knowsParts))
};
REGISTER_COMPONENT(KeepsLetters);

bool IsPlate(const Image& image) {
  return !image.sprite || image.plain || image.sprite->borders.Any();
}

void CorrectAllIn(Object& object) {
  object.ForEachChild([](Object& child) {
    auto image = child.Get<Image>();
    auto keeper = child.Get<KeepsShape>();
    if (!keeper && (child.Get<Text>() || (image && IsPlate(*image))))
      keeper = child.Add<KeepsLetters>();
    else if (!keeper && image && child.place.Width() < WidthOfReels)
      keeper = child.Add<KeepsShape>();
    // The walk ends at a keeper: correcting its children too would count the same widening twice.
    keeper ? keeper->Correct() : CorrectAllIn(child);
  });
}

}  // namespace

float GrowsWithWidth::Share() {
  // Not below 1: on a shorter screen nothing becomes narrower.
  return std::clamp(Screen::Aspect() * ReferenceSize.y / ReferenceSize.x, 1.f, Most);
}

void GrowsWithWidth::Fit() {
  Change().SetLocalScale(GetPlace().LocalScale() * Vec2{Share(), 1});
}

void GrowsWithWidth::OnCreated() {
  // Its own scale comes first, as the keepers below measure it.
  FitOnce();
  CorrectAllIn(GetObject());
}

float KeepsShape::Correction(const Object& parent) {
  Vec2 scale = parent.place.WorldScale();
  // A parent scaled to nothing would divide by zero, and a mirrored one must not mirror its
  // children again.
  float share = scale.x == 0 ? 1 : std::abs(scale.y / scale.x);
  return std::abs(share - 1) < 0.001f ? 1 : share;
}

void KeepsShape::Fit() {
  if (!GetObject().Parent()) return;
  // With a share of 0.5, a correction of 0.8 becomes 0.894, so 1.25 * 0.894 = 1.118 of the
  // widening is left.
  const float correction = std::pow(Correction(*GetObject().Parent()), share);
  if (correction != 1) Change().SetLocalScale(GetPlace().LocalScale() * Vec2{correction, 1});
}
