// A machine whose best symbol comes in herds: a reel that is full of it turns into one picture before the win is shown,
// and all five win the jackpot.
#pragma once

#include "engine/motion/Tween.h"
#include "slots/engine/SlotCallbacks.h"

class BuffaloMachine : public SlotCallbacks {
 protected:
  static constexpr int BUFFALO_SYMBOL = 12;

  void OnInitializing() override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnSpinDoneNoWins() override;

  virtual bool HasWonJackpot() const;
  virtual void ShowJackpot() = 0;  // all reels have spread
  virtual void Stampede();
  bool AreFull(int firstReelIndex, int lastReelIndex) const;  // of the grid that the reels stop on
  void AnticipateAfter(int reelIndex);

  bool _animatesSpread = false;

 private:
  bool CheckForSpreadedAnimations(const objectLogic::SpinResponse& answer);  // true when a reel has spread

  BOOST_DESCRIBE_CLASS(BuffaloMachine, (SlotCallbacks), (), (), ())
};

// Its cabinet shakes when the herd reaches the last reel, and its meter names the winner.
class StampedeMachine : public BuffaloMachine {
 protected:
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSuppliedResults() override;
  void OnReelLand(int reelIndex) override;
  void OnSpinDoneNoWins() override;
  void OnJackpotEnded() override;

 private:
  void ShowJackpot() override;
  void Stampede() override;
  void ShowWinner(bool isShown);

  Ref<Object> shakePanelObj, JackpotAmountText, JackpotWinnerText;
  Tween _shake;            // it leaves the panel where it rests
  bool spinShake = false;  // the stampede is heard

  BOOST_DESCRIBE_CLASS(StampedeMachine, (BuffaloMachine), (), (), (shakePanelObj, JackpotAmountText, JackpotWinnerText))
};
