// The re-spin bonus of each machine that has it.
#pragma once

#include "slots/machines/respin_bonus/ReSpinJackpotBonus.h"

namespace UIlogic {

// Counts its spins with one of three numbers.
class NumberedReSpins : public ReSpinJackpotBonus {
 protected:
  void ShowCounter() override { SpinsRemaining->SetActive(true); }
  void changeRemainingSpins() override;
  void HideCounter() override { SpinsRemaining->SetActive(false); }

  Ref<Object> SpinsRemaining;
  std::vector<Ref<Object>> SpinsRemainingNumbers;
  BOOST_DESCRIBE_CLASS(NumberedReSpins, (ReSpinJackpotBonus), (), (SpinsRemaining, SpinsRemainingNumbers), ())
};

class BonusGame_1136 : public NumberedReSpins {
  void OnCreated() override;
  BOOST_DESCRIBE_CLASS(BonusGame_1136, (NumberedReSpins), (), (), ())
};

// Free spins double it, also when it goes on at the next visit, before they do.
class BonusGame_1138 : public NumberedReSpins {
  void ShowEndPanel() override;
  Tween HideEndPanel() override;
  void Double();

  Ref<Object> EndPopup2xImage;
  std::string _total;  // none: it isn't doubled
  BOOST_DESCRIBE_CLASS(BonusGame_1138, (NumberedReSpins), (), (), (EndPopup2xImage))
};

class BonusGame_1141 : public NumberedReSpins {
  BOOST_DESCRIBE_CLASS(BonusGame_1141, (NumberedReSpins), (), (), ())
};

// Counts its spins with three flames.
class BonusGame_1137 : public ReSpinJackpotBonus {
  enum class REMAINING_NUMBERS { ZERO = 0, ONE, TWO, THREE };
  static constexpr const char *START_TRIGGER = "Start", *MISS_TRIGGER = "Miss", *RESET_TRIGGER = "Reset";
  static constexpr const char* OUTRO_ANIM = "ReSpin_Outro";

  void OnCreated() override { _hasHugeCoins = true; }
  void ShowCounter() override;
  void changeRemainingSpins() override;
  void doSpinsAnim(int count, const char* trigger);
  void HideCounter() override;

  Ref<Object> spinsRemainingParent;
  Ref<Animator> spinsRemainingAnim;
  REMAINING_NUMBERS currentNumber = REMAINING_NUMBERS::THREE;
  BOOST_DESCRIBE_CLASS(BonusGame_1137, (ReSpinJackpotBonus), (), (), (spinsRemainingParent, spinsRemainingAnim))
};

}  // namespace UIlogic

// Its panels fade in and out.
class BonusGame_1147 : public ReSpinJackpotBonus {
  void OnCreated() override;
  void ShowCounter() override;
  void changeRemainingSpins() override { spinsRemainText->Set(std::to_string(_leftSpinsCounter)); }
  void HideCounter() override;
  void ShowRunningWin() override;
  void ShowEndPanel() override { endPopup_Panel->GetObject().SetActive(true); }
  Tween HideEndPanel() override { return Tween::Fade(endPopup_Panel, 0, 0.4); }

  Ref<FadeGroup> spinsRemaining_Panel, endPopup_Panel;
  Ref<Object> bonusWinFrame_Panel;
  Ref<Text> spinsRemainText;
  BOOST_DESCRIBE_CLASS(BonusGame_1147, (ReSpinJackpotBonus), (), (),
                       (spinsRemaining_Panel, endPopup_Panel, bonusWinFrame_Panel, spinsRemainText))
};
