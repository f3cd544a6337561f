// The stamp on a day of the plain daily bonus: comes down, and then has its coins fly from where it lies.
#pragma once

#include "core/Names.h"
#include "engine/basics/Action.h"
#include "engine/drawing/Graphic.h"

class DailyBonusClearRect : public Component {
 public:
  void SetDelay(bool playOnAwake, Action<Ref<Object>> createCoins);

 private:
  Ref<Object> ts;
  std::vector<Ref<SpriteRenderer>> sprites;

  BOOST_DESCRIBE_CLASS(DailyBonusClearRect, (Component), (), (), (ts, sprites))
};
