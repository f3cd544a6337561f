// The player's wheels, one spin after the other, until none is left to spin or to buy.
#pragma once

#include "engine/motion/Routine.h"
#include "features/wheels/RingWheelPopup.h"
#include "records/store/PurchaseRecords.h"
#include "records/wheels/WheelRecords.h"

// Shows what a premium spin has won. The wheel makes a copy of it for each summary, and the copy
// destroys itself when the board ends.
class SpinOfFortuneSummaryPopupViewController : public Designed {
 public:
  // Prizes and rings belong together by position, and each won prize must have wheel data. onEnd
  // runs before the object is destroyed.
  void InitSummaryPopup(const AvailablePrizesUtils::Prizes& won,
                        const std::vector<objectLogic::InternalWheelData>& rings, bool isPremium, Action<> onEnd);
  BOOST_DESCRIBE_CLASS(SpinOfFortuneSummaryPopupViewController, (Designed), (), (), ())
};

// One popup serves a whole series of wheels, so the fields below outlive a single spin.
// GoToNextWheel resets those that belong to one.
class SpinOfFortuneWheelViewController : public RingWheelPopup {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;  // only what is left to buy
  bool IsCurrentWheelPremium() const { return _isPremium; }

 private:
  static constexpr const char *PREMIUM_TRIGGER = "Premium", *PREMIUM_NO_PRICE_TRIGGER = "PremiumNoPrice",
                              *NEXT_PREMIUM_TRIGGER = "PremiumSolo", *PremiumPress = "Press_Premium",
                              *RegularPress = "Press_Regular";

  using Self = SpinOfFortuneWheelViewController;
  using Answer = std::shared_ptr<objectLogic::AllWheelsOfFortuneResponse>;
  static constexpr const char* SPINS_COUNT_TEXT_FORMAT = "<size=80%><voffset=0.12em>x <size=100%><voffset=0em>{0}";
  // Time before a free wheel turns without a tap, used when LeaveByItself sets no job.
  static constexpr double AUTO_CLICK_DELAY = 20;

  void OnRemoved() override;
  WedgeData WedgeOf(const Prize& prize, const Ref<Object>& jackpotTemplate) override;
  void SetUpWheel();
  void ShowKindOfWheel();
  void ShowSpins(int count);
  void ShowJackpot();
  void ShowPrice();
  void InviteToSpin();
  bool MustBeBought() const;
  void MakeWayForWheel();

  void OnSpinClick();
  void Collect();
  void OnPayment(PaymentStatus status);
  void OnSpinPrizeCollected(Answer answer);
  void OnRefused();
  Routine ShowPrizes();
  void GoToNextWheel();
  void ComeAfterLogin();
  void OnCloseClick();

  Ref<Text> amountOfSpins;
  Ref<Image> wheelTypeIcon;
  Ref<SpinOfFortuneSummaryPopupViewController> WheelSummaryPopup;
  // The wheel on display. It stays after its last spin if no other follows, so check the spin
  // count and not this pointer.
  Shared<objectLogic::WheelOfFortuneResponse> _currentWheel;
  // Empty until the first spin is answered, which is how a popup just opened is told from one that
  // has moved on.
  Answer _collectedWheelData;
  bool _isPremium = false, _wasPreviousPremium = false, _wasPremiumWheelPurchased = false;
  std::shared_ptr<objectLogic::WheelRequestExtraData> _question;  // until it is answered
  bool _isUntold = false;                                         // what the last spin has won
  bool _isTappedFor = false;                                      // it also turns by itself
  bool _makesWay = false;                                         // for a wheel that needs not be bought
  // Starts as true so that the first wheel gets its jackpot copies. Later it is true only when the
  // wheel's id changes.
  bool _shouldRenewWedgeJackpots = true, _isDirectPremiumWedgeTextUpdate = false;
  std::int64_t _previousJackpotAmount = 0;
  // The count last shown, including a spin just bought. OnRemoved and ComeAfterLogin rely on it.
  int _spinsAvailable = 0;
  BOOST_DESCRIBE_CLASS(SpinOfFortuneWheelViewController, (RingWheelPopup), (), (),
                       (amountOfSpins, wheelTypeIcon, WheelSummaryPopup))
};
