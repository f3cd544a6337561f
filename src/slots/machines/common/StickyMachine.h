// A machine whose wins in free spins begin a StickyBonus. It opens that bonus itself, and resumes it at the next visit.
#pragma once

#include "slots/engine/SlotCallbacks.h"

class StickyBonus;

class StickyMachine : public SlotCallbacks {
 protected:
  static constexpr int WILD_SYMBOL = 1, JACKPOT_SYMBOL = 10, SCATTER_SYMBOL = 11;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnSpinDoneNoWins() override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) override;
  void OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>& data) override;

  virtual bool IsFreeSpinsMode() const;
  virtual void StartBonusGame();
  virtual void ResumeBonusGame(int freeSpins);
  virtual void ResumeFreeSpins(int freeSpins);

  Ref<StickyBonus> RunningBonus() const;  // none once it has handed the reels back

 private:
  void OnSetSpecialFeatures();
  void SlotOnOnHitBonusGame() {}  // who listens opens the bonus in the engine's place

  Ref<StickyBonus> _bonus;

  BOOST_DESCRIBE_CLASS(StickyMachine, (SlotCallbacks), (), (), ())
};
