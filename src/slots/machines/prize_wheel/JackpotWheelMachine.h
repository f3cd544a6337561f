// A wheel machine with a jackpot bar, whose reels keep the player waiting from the first high symbol on.
#pragma once

#include <set>

#include "slots/machines/prize_wheel/PrizeWheelMachine.h"
#include "sound/SoundControl.h"

// Builds on PrizeWheelMachine by overriding its hooks for pays, wedges, landing symbols and the
// end of a spin. The protected constructor takes the Names that a derived machine hands on to the
// base.
class JackpotWheelMachine : public PrizeWheelMachine {
 public:
  // Needs _jackpotText to be set, as it is read without a test.
  std::string GetJackpotText() const { return _jackpotText->Value(); }

 protected:
  explicit JackpotWheelMachine(Names names);

  void OnInitializing() override;
  void OnRegularSymbolLanded(int symbol, int reelIndex, int row) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void OnReelLand(int reelIndex) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;

  void ReadPays(PayLists lists) override;
  void WriteWedge(int index, const Decimal& amount) override;
  // True for a personal jackpot too, so the base holds the spin button although no line has won.
  bool HasWinToHold() const override;
  void startCameraZoomInEffect(bool zoomsIn) override;
  void startBonusGame(float startDelay) override;
  void OnWheelWaits(bool waits) override;
  void StopAutoSpin();

  Ref<Animator> JackpotBarAnimator;
  Ref<Text> _jackpotText;
  // May be empty; OnWheelWaits then does nothing.
  SoundControlPtr WheelWait;

 private:
  void OnStartAnticipationEventHandler(int reelIndex);
  void Anticipate(int reelKey);

  std::set<int> _reelsAnticipatorsDictionary;  // the reels that have ever anticipated, from 1
  // Guards against a second zoom-in before a zoom-out has cleared it.
  bool _isZoomingCamera = false;

  BOOST_DESCRIBE_CLASS(JackpotWheelMachine, (PrizeWheelMachine), (), (JackpotBarAnimator, _jackpotText, WheelWait), ())
};
