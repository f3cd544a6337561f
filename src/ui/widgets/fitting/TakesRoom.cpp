/*
 * Collects the components that are in sight and gives their outlines as pixel boxes. Each puts
 * itself in a shared list when created and leaves it when destroyed.
 */
#include "ui/widgets/fitting/TakesRoom.h"

#include "engine/content/Describe.h"
#include "engine/drawing/Graphic.h"
#include "engine/scene/Canvas.h"

REGISTER_COMPONENT(TakesRoom);

namespace {

constexpr float Gap = 10, Shadow = 12;  // in the units of a canvas

std::vector<Ref<TakesRoom>>& All() {
  static std::vector<Ref<TakesRoom>> all;
  return all;
}

}  // namespace

std::vector<Box> TakesRoom::AllOnScreen(bool withHints) {
  std::vector<Box> boxes;
  for (auto& one : All()) {
    if (!one || !one->IsActiveAndEnabled() || !one->IsSeen() || (one->isHint && !withHints)) continue;
    Box box = one->GetPlace().WorldBox();
    // What a camera draws is first brought into the canvas's units, so that Gap and Shadow measure
    // the same for it.
    if (auto camera = Camera::Of(one->GetObject()))
      box = {ScreenToWorld(camera->WorldToScreen(box.min)), ScreenToWorld(camera->WorldToScreen(box.max))};
    // Ten units wider on each side; the lower edge rises by twelve.
    boxes.push_back({WorldToScreen(box.min + Vec2{-Gap, Shadow}), WorldToScreen(box.max + Vec2{Gap, 0})});
  }
  return boxes;
}

void TakesRoom::OnCreated() {
  All().emplace_back(*this);
}

void TakesRoom::OnDestroyed() {
  std::erase(All(), Ref<TakesRoom>(*this));
}

bool TakesRoom::IsSeen() const {
  auto group = GetObject().GetInParents<FadeGroup>();
  return !group || group->Alpha() > 0.1f;
}
