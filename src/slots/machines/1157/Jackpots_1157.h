// The jackpots for 5 to 15 symbols, in one set for each level of the water. The two lowest are multiples of the bet;
// the others tick. The highest always shows, and the others take turns beside it.
#pragma once

#include "engine/motion/Animator.h"
#include "slots/engine/jackpots/JackpotMeters.h"
#include "ui/widgets/ButtonCustom.h"

namespace objectLogic {
struct StaticJackpotsMultiplier;
}

class JackpotButton_1157 : public ButtonCustom {
 public:
  enum class JackpotType {
    NONE,
    JACKPOT_5,
    JACKPOT_6,
    JACKPOT_7,
    JACKPOT_8,
    JACKPOT_9,
    JACKPOT_10,
    JACKPOT_11,
    JACKPOT_12,
    JACKPOT_13,
    JACKPOT_14,
    JACKPOT_15
  };
  enum class JackpotState { NONE, Active, Locked, TapToUnlock };

  void SetType(JackpotType type);
  JackpotType MyType() const { return jackpotType; }
  void SetJackpotButtonState(JackpotState state);
  void ToggleLockObject(bool shown);
  void ToggleTapToUnlockObject(bool shown);
  void ToggleWonObject(bool shown);
  void UpdateJackpotSum(std::int64_t coins);

  Ref<Text> JackpotText;

 private:
  JackpotType jackpotType = JackpotType::NONE;
  Ref<Text> SymbolsText;
  Ref<Object> WinObject, TapToUnlockObject, LockObject;

  BOOST_DESCRIBE_CLASS(JackpotButton_1157, (ButtonCustom), (JackpotText, ToggleWonObject), (),
                       (SymbolsText, WinObject, TapToUnlockObject, LockObject))
};

class Jackpots_1157 : public JackpotClassic {
 public:
  using Texts = std::vector<Ref<Text>>;

  void SetJackpotsAccordingToWaterLevel(bool isUnderWater);
  Texts GetJackpotAmountTexts() const override;  // of all that can be won now, also of those that don't tick

 private:
  void OnCreated() override;
  void SetUp(const Settings& settings) override;
  void SetStaticJackpots(const std::vector<objectLogic::StaticJackpotsMultiplier>& multipliers);
  void Update(const AnyData& jackpot, const AnyData& linked) override;
  Texts BuildLadder(const Ref<Animator>& set, const Ref<Object>& buttonTemplate);  // the amounts that tick
  void ShowNextRungs();
  void SetJackpotsByBet();
  void UpdateStaticJackpots();
  void OnJackpotButtonClicked();
  void RaiseBet();
  void ToggleCustomButtons(bool state);

  Ref<Animator> AboveWaterAnimator, BelowWaterAnimator;  // of the two sets
  Ref<Object> AboveWaterButton, BelowWaterButton;        // templates
  float animatorsInterval = 5;

  std::vector<Ref<JackpotButton_1157>> JackpotsButtons;
  Texts AboveWaterJackpotAmountTexts, UnderWaterJackpotAmountTexts;
  int jackpot_05_multiplier = 0, jackpot_06_multiplier = 0;
  int _lowestShown = 0;
  bool _isUnderWater = false;
  bool _raisesBet = false;  // a jackpot was tapped

  BOOST_DESCRIBE_CLASS(Jackpots_1157, (JackpotClassic), (), (),
                       (AboveWaterAnimator, BelowWaterAnimator, AboveWaterButton, BelowWaterButton, animatorsInterval))
};
