// The older pick game, whose boxes turn into their prizes.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "slots/engine/popups/Picks.h"
#include "ui/PopupBase.h"

namespace UIlogic {

class BonusGame;

// One box. It is locked until the game starts.
class BonusGameButton : public Component, public TouchTarget {
 public:
  struct Reveal {
    int index = 0;  // of the label
    std::int64_t winAmount = 0;
    bool isShowingAll = false;
    int winCounter = 0;
    std::int64_t total = 0;  // of the round, with this amount
  };

  int index = 0;
  void ChangeImage(const Reveal& reveal, const Ref<Object>& failTemplate = {});  // with one, it was a miss
  void discoverPrize(const Reveal& reveal);
  void setEnabled() { wasClicked = _isOpen; }
  void setDisabled() { wasClicked = true; }
  void OnTouchDown(const Touch& touch) override;

 private:
  void ShowMiss(const Reveal& reveal, const Ref<Object>& failTemplate);
  void PlayOwnAnimation();
  Ref<BonusGame> BG() const;

  SpritePtr disabledSprite, fallNull;  // open with a prize, and empty
  Ref<Image> downLayer;
  Ref<Animator> stateAnim;
  float XPos = 0, YPos = 0;  // where it moves when it opens; 0: it stays
  float XPosFailItem = 0, YPosFailItem = 0;
  Vec2 FailItemScale{1, 1};
  bool isAnimated = false;
  float timeOutToDiscover = 1;
  bool wasClicked = true, _isOpen = false;
  BOOST_DESCRIBE_CLASS(BonusGameButton, (Component), (), (),
                       (disabledSprite, fallNull, downLayer, stateAnim, XPos, YPos, XPosFailItem, YPosFailItem,
                        FailItemScale, isAnimated, timeOutToDiscover))
};

class BonusGame : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void StartGameAfterStartPopup();
  void OnSelect(int index, const Ref<BonusGameButton>& box);
  void SelectedResult(Picks::Answer answer);
  void discoverAllResults();
  void showEndPopup();

  // For its boxes.
  int NextWinState();
  SpritePtr PrizePicture(int winCounter) const;
  void ShowAmount(const BonusGameButton::Reveal& reveal);

 protected:
  void LockBoxes(bool lock);

  bool overrideGameBonusScale = false;  // the board grows at the start and shrinks at the end
  float ScaleTo = 1;
  bool isCustomBonus = false;  // a derived class runs the game itself
  Ref<Object> StartPopupCanvas, BgImage;
  std::vector<Ref<Object>> buttons;
  std::vector<SpritePtr> Prizes;  // in the order in which they are won
  Ref<Text> TotalWinText;
  std::vector<Ref<Text>> WinTexts;
  Ref<Object> FailItem, EndPopupPrefab;  // templates
  Ref<engine::Particles> Particles;

  std::vector<int> arr{1, 2, 3, 4};  // the ways in which an animated box opens
  size_t ButtonCounter = 0;
  std::vector<Ref<BonusGameButton>> instantiedBonusGameButton;
  Ref<BonusGameButton> selectedObj;
  Picks::Answer response;
  int winSymbolCounter = 0;
  BOOST_DESCRIBE_CLASS(BonusGame, (PopupBase), (StartGameAfterStartPopup),
                       (overrideGameBonusScale, ScaleTo, isCustomBonus, StartPopupCanvas, BgImage, buttons, Prizes,
                        TotalWinText, WinTexts, FailItem, EndPopupPrefab, Particles),
                       ())
};

}  // namespace UIlogic
