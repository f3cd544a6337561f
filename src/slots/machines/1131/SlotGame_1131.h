// Pot of Plenty: coins fly from the reels into a pot, until it spills them for the player to pick from. The bet is one
// of five, and decides which jackpots can be won.
#pragma once

#include "engine/motion/Animator.h"
#include "records/slots/GameDataRecords.h"
#include "slots/engine/SlotCallbacks.h"

// The static reference lets callers that hold no pointer to the machine reach its pot. The chosen
// bet is kept as an index into the options, and the jackpot questions are answered from that index
// alone, not from an amount of credits.
class SlotGame_1131 : public SlotCallbacks {
 public:
  static inline Ref<SlotGame_1131> instance;
  // Gives null while no machine is set, so callers must test the result.
  static Ref<Object> GetFuPot() { return instance ? instance->FuPot : nullptr; }
  static void ResetPot();
  // With index 3 only this one is true, with index 4 the ultimate jackpot is in play as well, and
  // with the initial -1 neither is.
  bool IsMegaInPlay() const { return _selectedBetIndex >= MegaOption; }
  bool IsUltimateInPlay() const { return _selectedBetIndex >= UltimateOption; }

 private:
  static constexpr int MegaOption = 3, UltimateOption = 4;  // of the bets, the first that win these jackpots
  static constexpr const char *FREE_SPINS = "FreeSpins", *WIN = "Win";

  void OnCreated() override;
  void OnInitializing() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnReachedEndOfSpin() override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;
  // None of the three bet controls steps the bet itself: each opens the same chooser, marked as
  // not coming from the load.
  void OnIncrementBetPerLine() override { showChooseBetPopup(false); }
  void OnDecrementBetPerLine() override { showChooseBetPopup(false); }
  void OnMaxBet() override { showChooseBetPopup(false); }

  void CollectCoins();
  void animateFuCoin(const Ref<SlotSymbol>& coin);
  void checkForFuPotCoinsState(int count);
  int countJackpotSymbols() const;
  bool toggleJackpotHighlighter(int weight);
  void resetMachineLightsAnimator();
  void toggleReelsShaderValue(bool isFreeSpins);

  void showChooseBetPopup(bool fromLoad);
  void OnBetChosen(const AnyData& choice);
  void TellBetOption(int index, Action<> onFailed);
  void ShowJackpotLocks();

  Ref<Object> FuPot, FuPotCoins, ChooseBetPopup, DragonsObject;
  Ref<Object> NoticeWindowUltimate, DisabledJackpotUltimate, NoticeWindowMega, DisabledJackpotMega;
  Ref<Animator> MachineLightsAnimator;
  std::vector<Ref<Object>> Reels, JackpotsHighlighter;
  float MAX_COINS_COUNTER = 100;

  std::vector<objectLogic::BetOption> _betOptions;
  // -1 stands for no choice yet, and lies below both jackpot thresholds.
  int _selectedBetIndex = -1;
  Job _hideDragons;

  // Boost.Describe records these fields under their C++ names, so renaming one also changes its
  // described name. The bet options, the chosen index and the dragons' job are left out.
  BOOST_DESCRIBE_CLASS(SlotGame_1131, (SlotCallbacks), (), (),
                       (FuPot, FuPotCoins, ChooseBetPopup, DragonsObject, NoticeWindowUltimate, DisabledJackpotUltimate,
                        NoticeWindowMega, DisabledJackpotMega, MachineLightsAnimator, Reels, JackpotsHighlighter,
                        MAX_COINS_COUNTER))
};
