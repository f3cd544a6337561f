// The pop-ups of Geode Grotto.
#pragma once

#include "slots/engine/popups/FreeSpinsPopups.h"
#include "slots/engine/popups/Paytable.h"
#include "slots/machines/common/FanfareJackpot.h"

class SlotGame_1165;

// Its spins begin once the machine has changed its looks.
class FreeSpins_1165 : public UIlogic::FreeSpins {
 public:
  void initPopup(const AnyData& data) override;
  void OnStartPressed() override;

 private:
  Ref<Object> _blackBgObject;
  Ref<SlotGame_1165> _slotGame1165;

  BOOST_DESCRIBE_CLASS(FreeSpins_1165, (UIlogic::FreeSpins), (), (), (_blackBgObject))
};

// Also takes the jackpot of a gem, which it only counts: the spin has paid it.
class JackpotWinPopup_1165 : public FanfareJackpot {
  void Read(const AnyData& data) override;
  void PlayOpeningSounds() override;
  void Pay() override;

  float _restoreSlotBgMusicAfterSeconds = 6.5f;
  bool _isOfGem = false;

  BOOST_DESCRIBE_CLASS(JackpotWinPopup_1165, (FanfareJackpot), (), (), (_restoreSlotBgMusicAfterSeconds))
};

class Paytable_1165 : public UIlogic::SymbolPaytable {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePaytable();

 private:
  Ref<Animator> _animator;

  BOOST_DESCRIBE_CLASS(Paytable_1165, (UIlogic::SymbolPaytable), (ClosePaytable), (), (_animator))
};
