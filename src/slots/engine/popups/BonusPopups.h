// The pop-ups before and after a bonus, and that of an error.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/PopupBase.h"

namespace objectLogic {
struct SlotsBonusGameResponse;
struct SlotsBonusGameSelectionResponse;
}  // namespace objectLogic

namespace UIlogic {

// Shows what a pick game has won; closing it pays that and gives the machine back.
class BonusGameEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void OnClose();

 protected:
  Ref<Text> TotalWinAmount;
  std::shared_ptr<objectLogic::SlotsBonusGameResponse> response;

 private:
  bool _isLeaving = false;
  BOOST_DESCRIBE_CLASS(BonusGameEndPopup, (PopupBase), (OnClose), (TotalWinAmount), ())
};

// Before a linked re-spin bonus. Its data is true when the bonus goes on from an earlier visit.
class LinkedBonusStartPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void DestroyPopup() override;
  void ClosePopup() override { OnStartPressed(); }
  virtual void OnStartPressed();

 protected:
  virtual void PlayIntro(bool isResumed);

  Ref<Animator> _animator;
  Ref<Image> StartPopupBg;
  double _introDelay = 1.5;

 private:
  static void AnimateWinningSymbols();
  bool _isLeaving = false;
  BOOST_DESCRIBE_CLASS(LinkedBonusStartPopup, (PopupBase), (OnStartPressed), (_animator, StartPopupBg), ())
};

}  // namespace UIlogic

// Shows what a linked bonus has won, and pays it.
class FeatureLinkEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override { OnClose(); }
  void OnClose();

 protected:
  void OnRemoved() override { Pay(); }  // the bonus waits for its end, also when what the player taps clears it away
  void Pay();

  Ref<Text> TotalWinAmount;
  std::shared_ptr<objectLogic::SlotsBonusGameSelectionResponse> response;  // until it is paid
  BOOST_DESCRIBE_CLASS(FeatureLinkEndPopup, (PopupBase), (OnClose), (TotalWinAmount), ())
};
