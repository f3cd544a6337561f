// A board of boxes to pick from, until one is empty or the server ends the game. Machines derive from it, and may take
// over the click, the opening of one box or the opening of all.
#pragma once

#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "slots/engine/popups/Picks.h"
#include "ui/PopupBase.h"

// One box.
class BonusGameContainer : public Component {
 public:
  Ref<engine::Button> Button;
  Ref<Text> WinPrizeAmount;
  Ref<Object> SucessEffectObj, FailedEffectObj;
  int Index = 0;
  bool ServerResponseSucess = false;  // it was picked, and the server has answered
  bool ClickedAnimated = false;
  BOOST_DESCRIBE_CLASS(BonusGameContainer, (Component), (Button, WinPrizeAmount, SucessEffectObj, FailedEffectObj), (),
                       ())
};

class SelectBonusGame : public PopupBase {
 public:
  struct DiscoverPrizeData {
    Ref<BonusGameContainer> ObjData;
    Vec2 EndPoint;  // where the amount flies
    std::int64_t WinAmount = 0;
    std::int64_t Total = 0;  // of the game, with this amount
    bool Sucess = false;
    bool AnimateText = false;
  };

  void initPopup(const AnyData& data) override;

 protected:
  void discoverPrize(const DiscoverPrizeData& prize);
  void disableEnableAllButtons(bool state);  // those that are open stay off
  void showEndPopup();
  void FlyAmount(const Ref<Object>& amount, const DiscoverPrizeData& prize);

  Event<Ref<BonusGameContainer>> OnClickContainerButton;
  Event<const DiscoverPrizeData&> OnDiscoverResult;

  Ref<Button> startButton;
  Ref<FadeGroup> bonusGameContainer;
  Ref<Object> startPopupParent;
  Ref<Object> endPopupParent;  // a template
  Ref<Text> winAmountText;
  std::vector<Ref<BonusGameContainer>> containers;
  float timeToDiscover = 0.35f, startPopupScaleTime = 0.8f, discoverAllDelay = 2;
  bool doFadeForPrize = true, animateButtonWhenClicked = true;
  bool waitForResponseForAnim = false, disableMainButtonIfFailed = false;

  Ref<BonusGameContainer> currentSelected;
  Vec2 originalScale;
  Picks::Answer response;

 private:
  void StartGame();
  void Pick(const Ref<BonusGameContainer>& box);
  void OnAnswer(Picks::Answer answer);
  void ShowPrize(const DiscoverPrizeData& prize);
  void ShowMiss(BonusGameContainer& box);
  void DiscoverAll();

  bool _takesPicks = true;
  BOOST_DESCRIBE_CLASS(SelectBonusGame, (PopupBase), (),
                       (startButton, bonusGameContainer, startPopupParent, endPopupParent, winAmountText, containers,
                        timeToDiscover, startPopupScaleTime, discoverAllDelay, doFadeForPrize, animateButtonWhenClicked,
                        waitForResponseForAnim, disableMainButtonIfFailed),
                       ())
};
