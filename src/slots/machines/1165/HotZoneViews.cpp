/*
 * Paints a zone red or violet with one shared helper, so the frame and the panel's light can't
 * drift apart in colour; a missing animator or graphic is skipped, leaving that part unchanged.
 */
#include "slots/machines/1165/HotZoneViews.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(HotZoneView);
REGISTER_COMPONENT(MultiTextFieldHotZoneView);

namespace {

void Paint(const Ref<Graphic>& graphic, bool isRed) {
  constexpr Color Red{0.7176471f, 0.1686275f, 0.1607843f, 1}, Violet{0.5887994f, 0.2826183f, 0.8207547f, 1};
  if (graphic) graphic->color = isRed ? Red : Violet;
}

}  // namespace

void HotZoneView::ToggleHotZone(bool open) {
  if (_animator) _animator->SetTrigger(open ? "Start" : "End");
}

void HotZoneView::SetHotZoneColor(bool isRed) {
  Paint(_renderer, isRed);
}

void MultiTextFieldHotZoneView::SetHotZoneColor(bool isRed) {
  Paint(_renderer, isRed);
}
