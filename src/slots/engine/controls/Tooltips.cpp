/*
 * Slides a hint along its local height; the caller keeps the tween, so a new slide can end the
 * last.
 */
#include "slots/engine/controls/Tooltips.h"

namespace Tooltips {

void SlideOut(Tween& slide, const Ref<Object>& tooltip, float height) {
  if (!tooltip) return;
  slide.Kill();
  tooltip->SetActive(true);
  slide = Tween::MoveLocalY(tooltip, height, Seconds).Ease(Ease::OutBack);
}

void SlideBack(Tween& slide, const Ref<Object>& tooltip, float height, bool atOnce) {
  if (!tooltip) return;
  slide.Kill();
  // A hidden hint is put in its place without a slide.
  if (atOnce || !tooltip->IsActive()) {
    tooltip->place.SetLocalY(height);
    return tooltip->SetActive(false);
  }
  slide =
      Tween::MoveLocalY(tooltip, height, Seconds).Ease(Ease::InBack).OnDone([tooltip] { tooltip->SetActive(false); });
}

}  // namespace Tooltips
