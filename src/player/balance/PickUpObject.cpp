/*
 * Moves one picture in two steps: a burst in a random direction, then the way to its target, where
 * it is hidden and rings as a coin arrives.
 */
#include "player/balance/PickUpObject.h"

#include <cmath>
#include <numbers>

#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "player/balance/CoinAnim.h"
#include "player/balance/SeenPlace.h"
#include "player/balance/header.h"

REGISTER_COMPONENT(PickUpObject);

Vec2 PickUpObject::GetSpreadTargetPosition() const {
  float angle = Random::Int(0, 360) * std::numbers::pi_v<float> / 180;
  // Each angle gives a point at spawnDistance from the start: 90 degrees lead straight up the y
  // axis, by 1 if the distance is 1.
  return GetPlace().LocalPosition() + Vec2{std::cos(angle), std::sin(angle)} * spawnDistance;
}

void PickUpObject::InitObject(const SpritePtr& sprite, Ref<Object> target, bool tilts) {
  Ref<Object> self = GetObject();
  // The end of an earlier flight has hidden the picture, so it must be shown again before it is
  // reused.
  self->SetActive(true);
  if (auto image = Get<Image>()) image->SetSprite(sprite ? sprite : CoinSprite);

  Sequence flight(this);
  float spread = Random::Float(minSpreadDuration, maxSpreadDuration);
  flight.Append(Tween::MoveLocal(self, GetSpreadTargetPosition(), spread).Ease(EaseType));
  if (tilts) flight.Join(Tween::Rotate(self, Random::Float(minAngleRotation, maxAngleRotation), 0.5));

  // Without a target of its own, it flies to the coin in the top bar.
  if (!target && header::instance) target = header::instance->GetVoraCoinTr();
  if (!target) return;
  float way = Random::Float(minFlightDuration, maxFlightDuration);
  flight.Append(Tween::MoveWorld(self, SeenPlace(*target, *self), way).Ease(EaseType))
      .Join(Tween::Rotate(self, 0, 0.5).Ease(EaseType))
      .OnDone([self] {
        self->SetActive(false);
        RingAsCoinArrives();
      });
}
