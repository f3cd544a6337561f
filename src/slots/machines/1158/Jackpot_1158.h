// One wedge of a prize wheel: a short number, and a decal for its thousands, millions and so on.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"

class Jackpot_1158 : public Component {
 public:
  void SetJackpotWedge(const std::string& amount, const SpritePtr& amountSymbolSprite);

  Ref<Text> AmountText;
  Ref<Image> AmountDecalImage;
  BOOST_DESCRIBE_CLASS(Jackpot_1158, (Component), (AmountText, AmountDecalImage), (), ())
};
