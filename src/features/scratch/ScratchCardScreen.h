// What the screens of both generations do alike: the coin that scratches for an idle player, the reveal, and the pop-up
// at the end that leads to the next card or away.
#pragma once

#include "ui/PopupBase.h"

class ScratchEffect;
struct PurchaseRequest;

class ScratchCardScreen : public PopupBase {
 public:
  bool CanScratch = false;
  bool IsCurrentlyAutoScratching() const { return _isAutoScratching; }
  const Ref<Object>& AutoScratchCoin() const { return _autoScratchCoin; }
  void StopAutoScratchTimer() { _autoScratchWait.Kill(); }
  void StartAutoScratchProcess();
  void TakeWonCard();  // in place of the offer to buy one
  void onChildPopupStart() override;
  void onChildPopupEnd() override;
  // While a finger rubs. There is one sound for all covers.
  void HearScratching();
  void StopScratchingSound();

 protected:
  virtual std::vector<Ref<ScratchEffect>> Covers() const = 0;
  virtual void OnAutoScratch() = 0;
  virtual void OnReveal() {}
  virtual void ShowWinResults() = 0;
  virtual void OnEndScratch() = 0;  // leads to ShowEndPopup
  virtual void OnEndPopupAnswered(const Ref<Object>& endPopup) {}
  virtual void GetScratchCardData() = 0;

  void SetCovers(const SpritePtr& picture);
  void AllowScratching();
  void ForbidScratching();
  void CompleteFullScratch();
  void ShowEndPopup(const AnyData& data);
  void BuyCard(PurchaseRequest purchase);
  void Abandon(const std::string& why);
  bool TryTo(const char* doing, const std::function<void()>& step);  // a failure closes the screen
  void TellOfDelay();
  static std::string ShortAmount(std::int64_t coins);

  float _autoScratchTimerValue = 7;
  Ref<Object> _autoScratchCoin, BuyWrapper, UpgradeWrapper, EndPopupPrefab;
  Ref<Image> BgImage;
  Ref<Button> AutoScratchBtn, BuyButton, CloseButton;
  std::vector<SpritePtr> SymbolSprites;

 private:
  void StartAutoScratchTimer();
  void ShowAutoScratchButton(bool isShown);
  void scratchAgain();

  Job _autoScratchWait, _scratchingSound;
  bool _isAutoScratching = false, _isWaitHeld = false;
  bool isEnded = false;  // from the reveal on
  BOOST_DESCRIBE_CLASS(ScratchCardScreen, (PopupBase), (StartAutoScratchProcess),
                       (_autoScratchTimerValue, _autoScratchCoin, BuyWrapper, UpgradeWrapper, EndPopupPrefab, BgImage,
                        AutoScratchBtn, BuyButton, CloseButton),
                       ())
};
