// The small prizes of the key games' pop-ups.
#pragma once

#include "engine/text/Text.h"
#include "player/prizes/AvailablePrizesUtils.h"

namespace Features::MiniGame::Popups {

class MiniGamePrizeItem : public Component {
 public:
  // One copy of the template for each prize, in place of what the parent held.
  static void Fill(const Ref<Object>& parent, const Ref<Object>& prefab, const AvailablePrizesUtils::Prizes& prizes,
                   std::optional<float> iconScale = {});
  void SetPrizeData(const AvailablePrizesUtils::Prize& prize, std::optional<float> iconScale = {});

 private:
  Ref<Image> icon;
  Ref<Text> titleText, amountText;
  BOOST_DESCRIBE_CLASS(MiniGamePrizeItem, (Component), (), (), (icon, titleText, amountText))
};

class RoundPrize : public Component {
 public:
  void InitRoundPrize(const std::string& text, const SpritePtr& sprite);
  Ref<Image> GetImage() const { return _prizeImage; }

 private:
  Ref<Image> _prizeImage;
  Ref<Text> _prizeText;
  BOOST_DESCRIBE_CLASS(RoundPrize, (Component), (), (), (_prizeImage, _prizeText))
};

}  // namespace Features::MiniGame::Popups
