// Madame Mystra: in free spins one symbol is featured. It wears a frame, and grows over the reels on which it pays.
#pragma once

#include "engine/drawing/Sprite.h"
#include "engine/motion/Routine.h"
#include "slots/engine/SlotCallbacks.h"

class SlotReel;

class SlotGame_1148 : public SlotCallbacks {
 public:
  static constexpr const char* prefsCrystalSpriteNum = "Crystal1148Symbol";

  // Frames the featured symbol, also in the pool; false takes all frames off.
  static void markSelectedSymbol(bool state, bool keepsDancing = false);

 private:
  void OnInitializing() override;
  void OnDestroySlot() override;
  void OnApplicationQuit() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSuppliedResults() override;
  void OnReelLand(int reelIndex) override;
  void OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) override;
  void OnSpinDoneNoWins() override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnReachedEndOfSpin() override;
  void OnFreeSpinsEnd() override;

  void RecallFeaturedSymbol();
  void Feature(int symbolNumber);
  void Expand();
  Routine doScaleSymbolInReel(std::vector<Ref<SlotReel>> reels);
  void ShowFeatureWin();
  void returnOldFeatureToOriginalSymbols();

  std::vector<SpritePtr> crystalSprites;  // from symbol 1 on

  Shared<objectLogic::SpinResponse> featureLineResponse;  // of a spin that expands
  std::vector<Ref<SlotSymbol>> featureSymbols;            // those that show the featured picture for now
  Job _pulse;

  BOOST_DESCRIBE_CLASS(SlotGame_1148, (SlotCallbacks), (), (), (crystalSprites))
};
