// What the daily wheel and the spin of fortune do alike: fill their rings, turn them, announce the premium wheel, and
// ask before the player leaves.
#pragma once

#include "engine/widgets/Widgets.h"
#include "features/wheels/WheelRings.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "ui/PopupBase.h"

class RingWheelPopup : public PopupBase {
 protected:
  using Prize = AvailablePrizesUtils::Prize;
  using Prizes = AvailablePrizesUtils::Prizes;
  static constexpr std::array degreeOffsets{30, 45, 90};
  static constexpr double ShowPrizeSeconds = 3;

  virtual WedgeData WedgeOf(const Prize& prize, const Ref<Object>& jackpotTemplate) = 0;
  void InitRings();
  bool FillRing(size_t ring, const Prizes& prizes);  // false: the pop-up has ended over them
  void UpgradeRings();
  void AnnouncePremium(Action<> onUpgraded, Action<> onReady);

  void SpinToWedges(const std::vector<int>& wedges, bool isPremium, Action<> onStopped);
  void ClearJackpot();
  void PointAtSpinButton(bool isShown);
  bool MayOfferPremium();  // not when the other wheel has just done so: they look alike, and cost the same

  void SetAllButtons(bool isInteractable);
  void AfterPress(const Ref<Button>& button, Action<> deed);
  void AskBeforeLeaving();
  void UnloadAndDestroy();
  void LogError(const std::string& text) const;

  Ref<Object> parentObj, JackpotWinParticles;
  Ref<Animator> popupAnimator, SpinAnimator, FrameLightsAnimator, PremiumWheelAnnouncement, SpinButtonAnimator,
      HandPointerAnimator, AreYouSurePopupAnimator;
  Ref<Button> CloseButton, SpinButton, CancelButton, ConfirmButton;
  Ref<Text> SpinButtonText, JackpotText;
  std::vector<Ref<DailyFortuneWheelTier>> WheelTiers;
  std::vector<Ref<Object>> JackpotPrefabs;  // one for each ring
  SoundClipPtr WheelOutroSound, SpinButtonSound, Wheel1StartAndStopSound, PremiumTextSound,
      PremiumWheelAnnouncmentSound, PremiumWheelOpensSound, PremiumPrizesSound, JackpotWonSound, SegmentPrizeGlowSound;
  Job autoClickJob, _endOfSpin;

 private:
  static constexpr const char* SPIN_TRIGGER = "Spin";

  void ShowWinningWedges(size_t rings);
  void AnswerQuestion(const Ref<Button>& button, bool stays);

  bool isJackpot = false;
  BOOST_DESCRIBE_CLASS(RingWheelPopup, (PopupBase), (),
                       (parentObj, JackpotWinParticles, popupAnimator, SpinAnimator, FrameLightsAnimator,
                        PremiumWheelAnnouncement, SpinButtonAnimator, HandPointerAnimator, AreYouSurePopupAnimator,
                        CloseButton, SpinButton, CancelButton, ConfirmButton, SpinButtonText, JackpotText, WheelTiers,
                        JackpotPrefabs, WheelOutroSound, SpinButtonSound, Wheel1StartAndStopSound, PremiumTextSound,
                        PremiumWheelAnnouncmentSound, PremiumWheelOpensSound, PremiumPrizesSound, JackpotWonSound,
                        SegmentPrizeGlowSound),
                       ())
};
