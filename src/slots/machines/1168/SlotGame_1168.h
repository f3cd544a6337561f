// Sunset Sevens: its camera also goes up for a jackpot on the line, and comes down by itself.
#pragma once

#include "slots/machines/common/AnticipatingReel.h"
#include "slots/machines/prize_wheel/JackpotWheelMachine.h"

namespace Slots::_1168 {

class SlotGame_1168 : public JackpotWheelMachine {
 public:
  SlotGame_1168()
      : JackpotWheelMachine({"SlotGame_1168", "TS_CamMovement_", "TS_Wheel_Spin", "Missing", "JackpotBell"}) {}

 private:
  bool IsJackpot() const { return _isJackpotWin || forceWheelJackpotAnimations; }

  void OnSlotObjectsReady() override;
  void OnSlotReady() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnChangedBet() override;
  void OnReachedEndOfSpin() override;

  void PlayIntro() override;
  void ResetSlotAnimations() override;
  bool IsShowUnderWay() const override { return _isJackpotShown || JackpotWheelMachine::IsShowUnderWay(); }
  void CelebrateLine(const std::string& row);
  void ShowJackpotLine();

  void MoveCameraUp(float startDelay) override;
  bool IsWide(bool isJackpotWedge) const override { return isJackpotWedge || forceWheelJackpotAnimations; }
  void Celebrate(bool isJackpot) override;
  void onWheelStoppedSpinning() override;
  void onWinButtonClicked() override;
  void postWheelWinLogic() override;
  void PlayWheelWinAnimations();
  void SetSlotMode();
  float DownSeconds() const { return CameraSeconds(_isJackpotWin ? "JPWinDown" : "RegularDown"); }

  Ref<Animator> PaylineAnimator;
  Ref<Text> _jackpotMinBetText;
  bool forceWheelJackpotAnimations = false;

  std::int64_t _minBetToQualify = 0;
  bool _isJackpotWin = false;    // of the last spin
  bool _isJackpotShown = false;  // until the camera is back from it
  bool _isInSlotMode = true;     // the camera is at the reels, or on its way there
  Job _nextStep;                 // of a celebration, which the player may cut short

  BOOST_DESCRIBE_CLASS(SlotGame_1168, (JackpotWheelMachine), (), (),
                       (PaylineAnimator, _jackpotMinBetText, forceWheelJackpotAnimations))
};

class Paytable_1168 : public JackpotWheelPaytable {
  BOOST_DESCRIBE_CLASS(Paytable_1168, (JackpotWheelPaytable), (), (), ())
};

class SlotReel_1168 : public AnticipatingReel {
  BOOST_DESCRIBE_CLASS(SlotReel_1168, (AnticipatingReel), (), (), ())
};

class SlotOverrides_1168 : public ReelFactory {
  Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1168>(); }
  BOOST_DESCRIBE_CLASS(SlotOverrides_1168, (ReelFactory), (), (), ())
};

}  // namespace Slots::_1168
