// Two pop-ups of Thorn & Rose that close in their own way.
#pragma once

#include "slots/engine/popups/BonusPopups.h"
#include "slots/engine/popups/FreeSpinsPopups.h"

class LinkedBonusStartPopup1167 : public UIlogic::LinkedBonusStartPopup {
 public:
  void OnStartPressed() override { DestroyAfterOutro(_animator, "BB_Jackpot_Popup_Out"); }

  BOOST_DESCRIBE_CLASS(LinkedBonusStartPopup1167, (UIlogic::LinkedBonusStartPopup), (), (), ())
};

// Free spins that are won again need no tap.
class FreeSpinsRetrigger_1167 : public UIlogic::FreeSpins {
 public:
  void initPopup(const AnyData& data) override;

  BOOST_DESCRIBE_CLASS(FreeSpinsRetrigger_1167, (UIlogic::FreeSpins), (), (), ())
};
