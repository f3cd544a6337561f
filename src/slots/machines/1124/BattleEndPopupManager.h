// The two panels after the battle: what it has won, and the free spins that follow.
#pragma once

#include "core/Names.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"

namespace objectLogic {
struct SlotsBonusGameResponse;
}

class BattleEndPopupManager : public Component {
 public:
  Event<int> ReachedEndEvent;  // with the number of free spins

  void SetPopups(const objectLogic::SlotsBonusGameResponse& answer, const std::string& featureText);

 private:
  void OnEnabled() override;
  void OnYouWonPopupButtonClick();
  void OnFreeSpinsButtonClick();

  Ref<Image> YouWonImage, FreeSpinsImage;
  Ref<Button> YouWonButton, FreeSpinsButton;
  Ref<Text> WinAmount, FreeSpinsText, FeatureText;
  std::vector<SpritePtr> YouWonSprites, FreeSpinsSprites;  // by the type of the last tile

  Ref<FadeGroup> YouWonCanvasGroup, FreeSpinsCanvasGroup;
  int _freeSpins = 0;

  BOOST_DESCRIBE_CLASS(BattleEndPopupManager, (Component), (), (),
                       (YouWonImage, FreeSpinsImage, YouWonButton, FreeSpinsButton, WinAmount, FreeSpinsText,
                        FeatureText, YouWonSprites, FreeSpinsSprites))
};
