// A small picture that bursts out of a point and flies to a target. Hidden again, it is free for the next flight.
#pragma once

#include "core/Names.h"
#include "engine/drawing/Sprite.h"
#include "engine/motion/Ease.h"

class PickUpObject : public Component {
 public:
  void InitObject(const SpritePtr& sprite, Ref<Object> target, bool tilts);
  Vec2 GetSpreadTargetPosition() const;

 private:
  float minSpreadDuration = 0.3f, maxSpreadDuration = 0.3f;
  float minAngleRotation = -45, maxAngleRotation = 45;
  float minFlightDuration = 0.5f, maxFlightDuration = 0.5f;
  Ease EaseType = Ease::Linear;
  float spawnDistance = 1;
  SpritePtr CoinSprite;
  BOOST_DESCRIBE_CLASS(PickUpObject, (Component), (), (),
                       (minSpreadDuration, maxSpreadDuration, minAngleRotation, maxAngleRotation, minFlightDuration,
                        maxFlightDuration, EaseType, spawnDistance, CoinSprite))
};
