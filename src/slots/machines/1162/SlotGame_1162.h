// Deco Diamonds: the wheel machine with a jackpot for three diamonds at the highest bet.
#pragma once

#include "slots/machines/common/AnticipatingReel.h"
#include "slots/machines/prize_wheel/JackpotWheelMachine.h"

// Changes two steps of the wheel machine: how a win is shown, and what follows when the wheel
// stops.
class SlotGame_1162 : public JackpotWheelMachine {
 public:
  SlotGame_1162() : JackpotWheelMachine({"SlotGame_1162", "WoW_DD_CamMovement_", "WoW_DD_Wheel_Spin"}) {}

 private:
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void onWheelStoppedSpinning() override;

  BOOST_DESCRIBE_CLASS(SlotGame_1162, (JackpotWheelMachine), (), (), ())
};

// The inherited paytable, registered under this machine's own name.
class Paytable_1162 : public JackpotWheelPaytable {
  BOOST_DESCRIBE_CLASS(Paytable_1162, (JackpotWheelPaytable), (), (), ())
};

// Takes all its behaviour from its base; SlotOverrides_1162 puts it on the reel objects.
class SlotReel_1162 : public AnticipatingReel {
  BOOST_DESCRIBE_CLASS(SlotReel_1162, (AnticipatingReel), (), (), ())
};

// Differs from its base only in the class of reel that it adds.
class SlotOverrides_1162 : public ReelFactory {
  Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1162>(); }
  BOOST_DESCRIBE_CLASS(SlotOverrides_1162, (ReelFactory), (), (), ())
};
