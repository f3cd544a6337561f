/*
 * Turns a finger's or the coin's path into strokes on the mask, and tells once when rubbing starts
 * and once when enough is gone. Each late frame picks one source; both go through OnScratch, which
 * draws from the last point to the new one and passes the cleared share on to the events.
 */
#include "features/scratch/ScratchEffect.h"

#include "engine/widgets/Input.h"
#include "features/scratch/ScratchCardScreen.h"

REGISTER_COMPONENT(ScratchEffect);

void ScratchEffect::SetCover(const Ref<ScratchCardScreen>& owner, const SpritePtr& picture) {
  _popup = owner;
  Get<Image>()->SetSprite(picture);
}

void ScratchEffect::ResetCard() {
  _startedScratchingFirstTime = isManagerNotified = false;
  LiftFinger();
  Get<ScratchMask>()->Reset();
}

void ScratchEffect::FadeTo(float alpha) {
  Tween::Fade(Get<Graphic>(), alpha, 0.4);
}

// The coin has moved by then.
void ScratchEffect::OnLateFrame() {
  if (!_popup) return;
  if (!_popup->IsCurrentlyAutoScratching()) return FollowFinger();
  if (fingerId) LiftFinger();
  OnScratch(_popup->AutoScratchCoin()->place.WorldPosition());
}

// A finger that came down on another pop-up is none of its business.
void ScratchEffect::FollowFinger() {
  for (auto& [touch, phase] : Input::Fingers()) {
    if (phase == TouchPhase::Began && !fingerId) {
      auto touched = Input::ObjectAt(touch.screen);
      if (!touched || !touched->IsBelow(_popup->GetObject())) continue;
      fingerId = touch.finger;
      erasePosition.reset();
    }
    if (fingerId != touch.finger) continue;
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) {
      LiftFinger();
    } else {
      OnScratch(touch.world);
      if (_popup->CanScratch && _startedScratchingFirstTime) _popup->HearScratching();
    }
  }
}

void ScratchEffect::LiftFinger() {
  if (std::exchange(fingerId, std::nullopt) && _popup) _popup->StopScratchingSound();
  erasePosition.reset();
}

void ScratchEffect::OnScratch(Vec2 world) {
  OnTouched();
  // The first point of a stroke serves as both ends, a single dot. The point is kept even while
  // scratching is forbidden, so that permission given in the middle of a rub doesn't draw a long
  // line from where the finger came down.
  Vec2 to = GetPlace().WorldToLocal(world), from = std::exchange(erasePosition, to).value_or(to);
  if (!_popup->CanScratch) return;
  auto mask = Get<ScratchMask>();
  mask->Stroke(from, to, brushRadius);
  EffectOnEffect(mask->ClearedShare());
}

void ScratchEffect::EffectOnEffect(float share) {
  if (share > 0 && !std::exchange(_startedScratchingFirstTime, true)) ScratchStarted();
  // The share is tested first, so the flag isn't used up early; a first stroke clearing 0.5 fires
  // both events, ScratchStarted before OnScratched.
  if (share >= ScratchedShare && !std::exchange(isManagerNotified, true)) OnScratched();
}
