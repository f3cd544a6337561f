// Star of the Fair: a pair of high symbols, or of wilds, keeps the last reel turning while the camera closes in.
#pragma once

#include "slots/machines/prize_wheel/PrizeWheelMachine.h"

class SlotGame_1158 : public PrizeWheelMachine {
 public:
  SlotGame_1158() : PrizeWheelMachine({"SlotGame_1158", "WoW_CamMovement_", "WoW_Wheel_Spin"}) {}

 private:
  void OnRegularSymbolLanded(int symbol, int reelIndex, int row) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void OnReelLand(int reelIndex) override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;

  void ReadPays(PayLists lists) override;
  void WriteWedge(int index, const Decimal& amount) override;
  void onWheelStoppedSpinning() override;
  void ShowBalance() override;

  bool isAnticipatorSpin = false;  // two wilds have landed

  BOOST_DESCRIBE_CLASS(SlotGame_1158, (PrizeWheelMachine), (), (), ())
};

class Paytable_1158 : public WheelPaytable {
  void OnEnabled() override;

  bool getFromSlot = false;  // it is the pop-up's
  BOOST_DESCRIBE_CLASS(Paytable_1158, (WheelPaytable), (), (), (getFromSlot))
};
