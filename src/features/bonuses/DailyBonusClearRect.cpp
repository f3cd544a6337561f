/*
 * Drops a stamp: its sprites fade in while it shrinks from scale 4 to its resting size, and then
 * the callback gets the stamp.
 */
#include "features/bonuses/DailyBonusClearRect.h"

#include "engine/content/Describe.h"
#include "engine/motion/Tween.h"

REGISTER_COMPONENT(DailyBonusClearRect);

void DailyBonusClearRect::SetDelay(bool playOnAwake, Action<Ref<Object>> createCoins) {
  if (!playOnAwake) return;
  for (auto& sprite : sprites) {
    sprite->layer.order = 22;
    // The exchange hands over the sprite's own alpha as the goal and leaves 0 to start from.
    Tween::Fade(sprite, std::exchange(sprite->color.a, 0.f), 0.5);
  }
  Vec2 resting = ts->place.LocalScale();
  ts->place.SetLocalScale(4);
  Tween::Scale(ts, resting, 0.9).OnDone([createCoins, stamp = ts] { createCoins(stamp); });
}
