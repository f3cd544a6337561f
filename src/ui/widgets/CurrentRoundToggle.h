// The banner of the mini-games that tells the round.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"

namespace Features::FeaturesBasic {

class CurrentRoundToggle : public Component {
 public:
  void SetRoundState(int round);  // from 1
  void SetImage(const std::vector<SpritePtr>& sprites, const Ref<Image>& target, int round);

 private:
  Ref<Image> _leftImage, _rightImage;
  std::vector<SpritePtr> _roundSprites, _roundRightSideSprites;  // one for each round
  Ref<Text> currentRoundText;
  BOOST_DESCRIBE_CLASS(CurrentRoundToggle, (Component), (SetRoundState), (),
                       (_leftImage, _rightImage, _roundSprites, _roundRightSideSprites, currentRoundText))
};

}  // namespace Features::FeaturesBasic

using Features::FeaturesBasic::CurrentRoundToggle;
