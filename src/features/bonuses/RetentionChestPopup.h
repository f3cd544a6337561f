// A chest as it is won, with its countdown, or as it opens; and the side button on which it waits between the two.
#pragma once

#include "features/bonuses/RetentionChestsService.h"
#include "player/buttons/BaseWidget.h"
#include "player/buttons/SideButtonBase.h"
#include "ui/PopupBase.h"

namespace UIlogic {

// One class for both views of a chest; initPopup settles which it is, and that holds until the
// pop-up goes.
class RetentionChestPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { OnClose(); }
  void OnCollectClick();
  void OnClose();

 private:
  void ShowTimeLeft();
  void SendChestEvent(bool isClick) const;
  void Leave();
  void OnChestPrizeCollected(const RetentionChestsService::Win& win);
  void Close();

  Ref<Animator> _animator;
  Ref<Text> _rewardText, _unlocksTimerText;
  Ref<Button> _buttonCollect;
  // _isLeaving lets the first press or closing through and stops later ones. _isTappedFor tells
  // whether a press began it, since a refusal is told to the player only then. _collected keeps
  // the time limit from closing a pop-up that is already on its way out.
  bool _collected = false, _isCollectTypePopup = false, _isLeaving = false, _isTappedFor = false;
  Job _timerInterval;
  // Shared with the service, so UpdateTimeLeft changes the time read here as long as the service
  // keeps this same chest.
  RetentionChestsService::Chest _retentionChestPopupData;
  BOOST_DESCRIBE_CLASS(RetentionChestPopup, (PopupBase), (OnCollectClick, OnClose), (),
                       (_animator, _rewardText, _unlocksTimerText, _buttonCollect))
};

class RetentionBoxSideButton : public SideButtonBase {
 public:
  void SetSpriteAndName();
  const std::string& CurrentRetentionChestName() const { return _currentRetentionChestName; }
  Guid SetTimer(std::int64_t time, const SideTimerOptions& options) override;
  void OnButtonClickedHandler() override;

 private:
  void OnTimerEnded();

  SpritePtr _goldChestIcon, _silverChestSprite, _premiumChestSprite;
  Ref<BaseWidget> retentionBoxWidget;
  Ref<Image> _currentChestImage;
  Ref<Text> _chestName;
  // Empty when the service had no chest or one with an unknown id.
  std::string _currentRetentionChestName;
  // What the caller of SetTimer wanted done at the end; OnTimerEnded runs it last.
  Action<> _onTimerEnded;
  BOOST_DESCRIBE_CLASS(RetentionBoxSideButton, (SideButtonBase), (), (),
                       (_goldChestIcon, _silverChestSprite, _premiumChestSprite, retentionBoxWidget, _currentChestImage,
                        _chestName))
};

}  // namespace UIlogic
