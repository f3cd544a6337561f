// The banner that slides out from below the top bar when the player has reached a new level, and pays the reward.
#pragma once

#include "core/Names.h"
#include "engine/motion/Tween.h"
#include "engine/records/Shared.h"
#include "engine/text/Text.h"

namespace objectLogic {
struct LevelInfo;
}

namespace UIlogic {

class LevelUp : public Component {
 public:
  void ShowLevelUp(const Shared<objectLogic::LevelInfo>& level);  // nothing without one
  void HideLevelUp();
  static bool IsOut() { return _latest && _latest->IsActiveAndEnabled(); }
  void CheckLevel(int levelNumber);  // tells the outside services of it

 private:
  void TellOfLevel(int level);
  void QueueUnlockedMachine(int level);
  void Slide();
  void SlideBack();
  void PayReward();  // once for each level

  Ref<Text> NewMaxBet, Reward, levelText;
  Ref<Object> coinIconTransform;
  float startYPos = 0, endYPos = 0;  // hidden, and shown
  bool _owesReward = false;
  Tween _slide;
  Job _stay;
  static inline Ref<LevelUp> _latest;
  BOOST_DESCRIBE_CLASS(LevelUp, (Component), (), (),
                       (NewMaxBet, Reward, levelText, coinIconTransform, startYPos, endYPos))
};

}  // namespace UIlogic

using UIlogic::LevelUp;
