/*
 * Moves the card up by 1300 before the base's exit runs, and ignores further exit calls during
 * that move.
 */
#include "screens/LeaderboardInfoPopup.h"

#include "engine/content/Describe.h"

REGISTER_COMPONENT(LeaderboardInfoPopup);

void LeaderboardInfoPopup::OnExit() {
  if (_leaving.IsActive()) return;
  _leaving = Tween::MoveLocalBy(Ref<Object>(BgImage->GetObject()), {0, 1300}, 0.5)
                 .Ease(Ease::InBack)
                 .OnDone({this, [this] { PopupBase::OnExit(); }});
}
