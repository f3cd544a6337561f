/*
 * Stacks the rect children from the top edge down, at once or gliding, then makes its own height
 * the sum of theirs.
 */
#include "ui/widgets/VoraVerticalLayoutView.h"

#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"

namespace Vora {

REGISTER_COMPONENT(VoraVerticalLayoutView);

void VoraVerticalLayoutView::Layout(float animationTime) {
  constexpr Vec2 Top{0.5f, 1};
  float y = 0;
  for (auto& child : GetObject().Children()) {
    Place& row = child->place;
    if (!row.IsRect()) continue;
    row.SetPivot(Top);
    row.SetAnchors(Top, Top);
    // An earlier glide would go on pulling the row to its old place.
    Tweens::KillOf(child);
    if (animationTime != 0)
      Tween::MoveAnchored(child, {0, -y}, animationTime);
    else
      row.SetAnchoredPosition({0, -y});
    y += row.Height();
  }
  GetPlace().SetHeight(y);
}

}  // namespace Vora
