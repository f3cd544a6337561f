// Dragon Keep: wilds and scatters bounce as they land, and the castle darkens for a win.
#pragma once

#include "slots/engine/popups/Jackpot.h"
#include "slots/machines/respin_bonus/ReSpinMachine.h"

class SlotGame_1137 : public ReSpinMachine {
  static constexpr const char *LOGO_SOUND = "logo_1", *STOP_TRIGGER = "StopReel";
  static constexpr int STOP_REELNUM_WILD = 1, STOP_REELNUM_SCATTER = 12;

  void OnPlayIntroSounds() override;
  void OnSpinBegin(const SlotWinDataPtr&) override { enableDisableBlackOverlay(false); }
  void OnReelLand(int reelIndex) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnShowFreeSpinsSymbolsWin() override;
  void enableDisableBlackOverlay(bool state);

  Ref<Object> blackOverlay;

  BOOST_DESCRIBE_CLASS(SlotGame_1137, (ReSpinMachine), (), (), (blackOverlay))
};

// What the clips of its jackpot pop-ups call.
class SlotGameAnimationEvent_1137 : public Component {
 public:
  void OnFinishedAppearAnimation();
  void OnFinishedOutroAnimation();

 private:
  Ref<UIlogic::Jackpot> jackpot;
  BOOST_DESCRIBE_CLASS(SlotGameAnimationEvent_1137, (Component), (OnFinishedAppearAnimation, OnFinishedOutroAnimation),
                       (), (jackpot))
};
