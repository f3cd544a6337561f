#include "screens/SlideAwayPopup.h"

#include "engine/Describe.h"
#include "engine/Tween.h"

REGISTER_COMPONENT(SlideAwayPopup);

void SlideAwayPopup::SlideAway() {
  Tween::Fade(Ref<Graphic>(blackBg), 0, 0.1);
  Tween::MoveLocalY(GetObject(), 948, 0.3).Ease(Ease::Linear).OnDone({this, [this] { DestroyPopup(); }});
}
