// Midnight Vault: its jackpots are locked below a bet, and its cabinet raises the alarm at a win.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "slots/engine/SlotCallbacks.h"

class SlotGame_1132 : public SlotCallbacks {
 public:
  void OnClick_TapToPlay();

 private:
  static constexpr const char *FREE_SPINS_ANIM = "FreeSpins", *WIN_ANIM = "Win";

  void OnInitializing() override;
  void OnSlotObjectsReady() override { UpdateJackpotsArray(); }
  void OnSlotReady() override { UpdateJackpotsArray(); }  // free spins that go on have a bet of their own
  void OnChangedBet() override { UpdateJackpotsArray(); }
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnShowFreeSpinsSymbolsWin() override;
  void UpdateJackpotsArray();
  void LightTapToPlay();
  void ShowLight(const char* trigger);

  Ref<Object> disabledJackpot;
  Ref<Button> tapToPlayObj;
  Ref<SpriteRenderer> ReelColorSprite;
  Color ReelWinColor;
  Ref<Animator> MachineLightAnimator;
  Ref<Text> minBetText;

  Color _originalReelColor;
  bool _isShowingAnim = false;
  std::int64_t _minBetQualified = 0;

  BOOST_DESCRIBE_CLASS(SlotGame_1132, (SlotCallbacks), (OnClick_TapToPlay), (),
                       (disabledJackpot, tapToPlayObj, ReelColorSprite, ReelWinColor, MachineLightAnimator, minBetText))
};
