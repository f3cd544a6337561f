/*
 * Fades the dark background within 0.1 seconds while the pop-up takes 0.3 to leave, then destroys
 * it.
 */
#include "screens/SlideAwayPopup.h"

#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"

REGISTER_COMPONENT(SlideAwayPopup);

void SlideAwayPopup::SlideAway() {
  Tween::Fade(Ref<Graphic>(blackBg), 0, 0.1);
  Tween::MoveLocalY(GetObject(), 948, 0.3).Ease(Ease::Linear).OnDone({this, [this] { DestroyPopup(); }});
}
