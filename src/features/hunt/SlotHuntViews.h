// What is seen of the slot hunt: the item on a symbol, the side button with its widget, and the gift.
#pragma once

#include "engine/content/Designed.h"
#include "player/balance/PrizeMessageService.h"
#include "player/buttons/BaseWidget.h"
#include "player/buttons/SideButtonBase.h"
#include "slots/engine/controls/RaiseYourBet.h"
#include "sound/SoundControl.h"
#include "ui/PopupBase.h"
#include "ui/widgets/UiProgressFillAmount.h"

// Lives as a child of its symbol and dresses itself on start; the service then tells it when to
// flash and fly.
class SlotHuntItemCollectible : public Designed {
 public:
  void ActivateFlashAnimation() { Get<Animator>()->SetTrigger("Start"); }
  void FlyTo(const Ref<Object>& button, double delay);  // a copy does; the item stays on its symbol

 private:
  void OnStart() override;
  void OnDisabled() override { GetObject().Destroy(); }  // its symbol has left the reel

  Ref<SpriteRenderer> _itemIconSprite, _itemGlowSprite;
  // One is picked at random; with an empty list the designed sprite stays.
  std::vector<SpritePtr> _availableSpritesForItem;
  BOOST_DESCRIBE_CLASS(SlotHuntItemCollectible, (Designed), (), (),
                       (_itemIconSprite, _itemGlowSprite, _availableSpritesForItem))
};

// Has two faces, chosen by animator triggers: the item counts of the prizes after a click that
// opens it, and the chance meter after a change of bet.
class SlotHuntSideButtonWidget : public BaseWidget {
 public:
  void InitWidget();
  void ToggleWidgetOnClick();
  void UpdateAndOpenChanceToWinMeter();
  // Also none if no bet other than 0 qualifies.
  static std::optional<float> ChanceOf(std::int64_t bet, std::vector<std::int64_t> qualifiedBets);  // none: too low

 private:
  void InitPrizeWinCounts();
  void PlayAnimation(const char* trigger);

  Ref<Animator> _switchAnimator;
  Ref<UiProgressFillAmount> widgetProgressFillAmount;
  // Shown on the meter while the bet gives no chance.
  Ref<Object> _raiseYourBetLockLabel;
  // Filled in rising order of the tiers' item amounts, whatever order the server sends.
  Ref<Text> _smallPrizeItemCountText, _mediumPrizeItemCountText, _largePrizeItemCountText;
  BOOST_DESCRIBE_CLASS(SlotHuntSideButtonWidget, (BaseWidget), (), (),
                       (_switchAnimator, widgetProgressFillAmount, _raiseYourBetLockLabel, _smallPrizeItemCountText,
                        _mediumPrizeItemCountText, _largePrizeItemCountText))
};

// Joins the widget, which a click opens or closes, with a hint that shows while the bet is too
// low.
class SlotHuntSideButton : public SideButtonBase {
 public:
  void InitButton(const Click& baseCallback, const Click& additionalCallback, const std::string& imageURL) override;
  void OnButtonClickedHandler() override;

 private:
  Ref<SlotHuntSideButtonWidget> _slotHuntWidget;
  Ref<RaiseYourBet> raiseYourBet;
  BOOST_DESCRIBE_CLASS(SlotHuntSideButton, (SideButtonBase), (), (), (_slotHuntWidget, raiseYourBet))
};

// Starts out invisible, reads the waiting prizes a second later, and claims them on a press or on
// closing. Should reading fail, it has them paid and goes away.
class SlotHuntCollectGiftsPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  void ActivateLateInit();
  // A prize needs both a picture and a text, so the shorter list sets the limit: three pictures
  // and two texts make room for two.
  size_t MaxRewardsCanDisplay() const { return std::min(_prizesTexts.size(), _prizesImages.size()); }
  void InitPrizeIcons();
  void SetGiftBoxImage();
  void ClaimPrizes();

  Ref<Animator> popupAnimator;
  Ref<Button> _claimButton;
  SoundClipPtr _giftWonSound;
  // The same index in both lists belongs to one prize.
  std::vector<Ref<Image>> _prizesImages;
  std::vector<Ref<Text>> _prizesTexts;
  Ref<Image> _itemsFoundCountImage, _giftTopImage, _giftBottomImage;
  std::vector<SpritePtr> _itemsFoundCountSprites, _giftSpritesTop, _giftSpritesBottom;  // for 3, 4 and 5 items
  // A copy made when the prizes are read. Claiming uses it, so a prize that arrives while the
  // pop-up is open is not paid unseen.
  std::vector<PrizeMessage> _messagesToShow;
  BOOST_DESCRIBE_CLASS(SlotHuntCollectGiftsPopup, (PopupBase), (), (),
                       (popupAnimator, _claimButton, _giftWonSound, _prizesImages, _prizesTexts, _itemsFoundCountImage,
                        _giftTopImage, _giftBottomImage, _itemsFoundCountSprites, _giftSpritesTop, _giftSpritesBottom))
};
