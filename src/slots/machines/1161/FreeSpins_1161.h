// The pop-ups that take the Tide King under water, and up again.
#pragma once

#include "slots/engine/popups/FreeSpinsPopups.h"

class FreeSpins_1161 : public UIlogic::FreeSpins {
 public:
  // SlotGame_1161 sets it again at the start of each free spin.
  static constexpr int SLOT_MULTI_VALUE = 2;

  void initPopup(const AnyData& data) override;
  void OnStartPressed() override;

  BOOST_DESCRIBE_CLASS(FreeSpins_1161, (UIlogic::FreeSpins), (), (), ())
};

class FreeSpinsEnd_1161 : public UIlogic::FreeSpinsEndPopup {
 public:
  void initPopup(const AnyData& data) override;
  // A close that doesn't come from the button takes the same way up.
  void ClosePopup() override { Surface(); }

 private:
  void Surface();
  void EndFreeSpins();

  // Raised by the first Surface; later calls then return at once.
  bool _isClosing = false;

  BOOST_DESCRIBE_CLASS(FreeSpinsEnd_1161, (UIlogic::FreeSpinsEndPopup), (), (), ())
};
