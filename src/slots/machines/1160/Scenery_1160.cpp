/*
 * Moves the scenery around the reels with animator triggers and timers, and fits backdrop and
 * machine to the camera. The two fitters differ in the ratio they take: the larger one leaves no
 * gap around the backdrop, the smaller one cuts nothing off the machine.
 */
#include "slots/machines/1160/Scenery_1160.h"

#include "engine/content/Describe.h"
#include "engine/scene/Canvas.h"
#include "sound/VoraSoundManager.h"
#include "ui/widgets/fitting/ViewFitters.h"

namespace Vora::Slots::zeus_1160 {

REGISTER_COMPONENT(SlotPillars_1160);
REGISTER_COMPONENT(Anticipator_1160);
REGISTER_COMPONENT(BGTransition_1160);
REGISTER_COMPONENT(FitBG_1160);
REGISTER_COMPONENT(FitSlot_1160);

void SlotPillars_1160::Animate() {
  // A second call during a series is ignored, so the strikes do not overlap.
  if (_nextStrike) return;
  VoraSoundManager::Instance->PlayEffect(_almightySound);
  Strike(6);
}

void SlotPillars_1160::Strike(int strikesLeft) {
  // Counts down from 6, so the call with 0 ends the series; a hidden object ends it early.
  if (strikesLeft == 0 || !GetObject().IsActiveInScene()) return;
  for (auto& pillar : {_leftPillarAnimator, _rightPillarAnimator}) pillar->SetTrigger("Go");
  VoraSoundManager::Instance->PlayEffect(_pillarSound);
  _nextStrike =
      After(_leftPillarAnimator->ClipLength(_collideClip), this, [this, strikesLeft] { Strike(strikesLeft - 1); });
}

void Anticipator_1160::Stop() {
  _animator->SetTrigger("Stop");
  After(1, this, [this] { GetObject().Destroy(); });
}

void FitBG_1160::FitToView() {
  auto camera = Camera::Of(GetObject());
  Vec2 size = _colliderToFit->WorldBox().Size();
  if (!camera || size.x <= 0 || size.y <= 0) return;
  Box view{camera->ViewportToWorld({0, 0}), camera->ViewportToWorld({1, 1})};
  auto& place = Change();
  place.SetWorldPosition(view.Center());
  // For a view of 16 by 9 and a box of 8 by 6 the ratios are 2 and 1.5; scaling by 2 gives 16 by
  // 12, which covers both sides.
  place.SetLocalScale(place.LocalScale() * std::max(view.Width() / size.x, view.Height() / size.y));
}

void FitSlot_1160::FitToView() {
  auto camera = Camera::Of(GetObject());
  auto& usable = InternalSizeRect::Instance;
  Vec2 size = _slotBoxCollider->WorldBox().Size();
  if (!camera || !usable || size.x <= 0 || size.y <= 0) return;
  auto seenAt = [&](const Ref<Object>& corner) {
    return camera->ScreenToWorld(WorldToScreen(corner->place.WorldPosition()));
  };
  Box room{seenAt(usable->BottomLeftTransform()), seenAt(usable->TopRightTransform())};
  auto& place = Change();
  place.SetLocalScale(place.LocalScale() * std::min(room.Width() / size.x, room.Height() / size.y));

  // Measured again, since the new scale has changed the box.
  Box machine = _slotBoxCollider->WorldBox();
  Vec2 wanted = _centerOfMass ? machine.Center() - _centerOfMass->place.WorldPosition() : Vec2{};
  Vec2 spare = (room.Size() - machine.Size()) / 2;
  auto within = [](float shift, float limit) { return std::clamp(shift, -std::abs(limit), std::abs(limit)); };
  // In a room of 10 by 6, a machine of 7.5 by 6 can move 1.25 sideways and not at all upwards, so
  // a wanted shift of 2 is cut to 1.25.
  Vec2 pull{within(wanted.x, spare.x), within(wanted.y, spare.y)};
  place.SetWorldPosition(place.WorldPosition() + room.Center() - machine.Center() + pull);
}

}  // namespace Vora::Slots::zeus_1160
