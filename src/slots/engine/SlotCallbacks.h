// The base of every machine's own class, and by itself a plain machine. It sits on the Slot's object and turns the
// Slot's events into hooks. Where a default does something, the spin goes on only if the override calls it.
//
//   class SlotGame_1119 : public SlotCallbacks {
//     void OnReelLand(int reelIndex) override;
//   };
#pragma once

#include "slots/engine/SlotEvents.h"
#include "ui/PopupBase.h"

class Slot;
struct SoundControl;

class SlotCallbacks : public PopupBase {
 public:
  Ref<Slot> slot;
  bool dimsForWins = false;       // the symbols that don't pay are dark while a win is shown
  double secondsToFanfare = 0.2;  // from a big win until its page is there, unless more is shown before

  // What the engine asks of a machine with rules of its own.
  virtual bool IsUnderWaterSpin() const { return false; }
  virtual std::int64_t MaxBetPerLine() const { return -1; }  // -1: no limit
  virtual int ParticipatingRows() const { return -1; }       // -1: all
  // The answer has won something that is no pop-up, and that the machine itself will tell, such as a dive.
  virtual bool BringsMore(const objectLogic::SpinResponse& answer) const { return false; }
  virtual bool ShowsBalanceItself() const { return false; }  // when its reels still hide a part of the win
  virtual bool TakesStop() const { return true; }            // a press may stop the turning reels
  // Symbols that look like no win, row by row, for reels that never got an answer. None: the usual ones.
  virtual std::vector<std::vector<int>> SymbolsWithoutWin() const { return {}; }

  void OnLinkedSymbolLanded(int reel, const std::string& linkName);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

  // Two hooks are heard only by who asks for them, until the component is disabled.
  void BindReachedEndOfSpin();
  void BindGetAmountForSymbol();

  // With what the player left unfinished. Its announcement is heard in place of the machine's greeting.
  bool OpensWithFeature() const;

  // ---- Coming and going
  virtual void OnSceneStart() {}
  virtual void OnSlotObjectsReady() {}
  virtual void OnInitializing() {}
  virtual void OnPlayIntroSounds();
  virtual void OnSlotReady() {}
  virtual void OnDestroySlot();  // the scene is dying: its references can be used, but test as absent

  // ---- A spin. Reels are counted from 1.
  virtual void OnStopSymbolsAnim() {}
  virtual void OnSpinBegin(const SlotWinDataPtr& data) {}
  virtual void OnSuppliedResults() {}
  virtual void OnHandleAnticipationOnReel(int reelIndex) {}
  virtual void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) {}
  virtual void OnRegularSymbolLanded(int reelSymbolIndex, int reelIndex, int rowIndex) {}
  virtual void OnReelLand(int reelIndex);  // only a sound
  virtual void OnLastReelLandAfterWinDelayCompute(int reelIndex) {}
  virtual void OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) {}
  virtual std::int64_t OnGetAmountForSymbol(int rowIndex, int reelKey) { return 0; }
  virtual void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) {}

  // ---- Its wins
  virtual void OnSpinDoneNoWins();
  virtual void OnShowWin(const SlotWinSpin& slotWinSpin, const Shared<objectLogic::SpinResponse>& spinResponse);
  virtual void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet);
  virtual void OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop);
  virtual void OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>& data);
  virtual void OnShowWinMultiplier() {}
  virtual void OnShowWinMultiplierComplete() {}
  virtual void OnReachedEndOfSpin();
  void CheckForSpecialFeaturesEndOfSpin();

  // ---- Features. Who shows the trigger symbols in their own way ends with Slot::SpecialSymbolAnimEnd.
  virtual void OnAnimatingBonusSymbol();
  virtual void OnShowFreeSpinsSymbolsWin();
  virtual void OnShowFreeSpinsPopup(const Ref<Object>& freeSpinsPopupPrefab);
  virtual void OnFreeSpinsStart(int number, bool fromStart) {}
  virtual void OnFreeSpinsEnd() {}
  virtual void OnJackpotStart() {}
  virtual void OnJackpotEnded() {}

  // ---- Bets
  virtual void OnIncrementBetPerLine();
  virtual void OnDecrementBetPerLine();
  virtual void OnMaxBet();
  virtual void OnChangedBet() {}

 private:
  template <class... Args, class Handler>
  void Bind(Event<Args...>& event, Handler handler);
  void BindSpin();
  void BindWinsAndFeatures();
  void Leave();

  void OnSpinInsufficientCredits();
  void OnBeginDelayBetweenLineWinDisplayed(const SlotWinDataPtr& win);
  void OnScatterSymbolHit(const SlotScatterHitData& hit);
  void OnBeginCreditWinCountOff(int coins);
  void AnimateCell(int row, int reelKey);
  void Remark(const std::string& text);
  int ChooseWinSound();

  int lastWinSound = 0;
  bool _hasLeft = false;
  std::shared_ptr<SoundControl> _music;
  std::vector<std::function<void()>> _unbind;

  BOOST_DESCRIBE_CLASS(SlotCallbacks, (PopupBase), (dimsForWins), (), ())
};
