// A cabinet with a column of bulbs on each side: a win lights them one by one, and then they flash.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "slots/engine/SlotCallbacks.h"

class BulbMachine : public SlotCallbacks {
 protected:
  static constexpr int FLASH_BUBBLE_REAPETRATE = 3;

  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  virtual void ShowWinOnCabinet();

  bool _restsLit = false;  // between the shows
  Color offColor{0.5f, 0.5f, 0.5f, 1}, onColor;
  std::vector<Ref<Graphic>> BulbsLeft, BulbsRight;

 private:
  void doLightBubbleEffect();
  void flashBulbs();
  Sequence LightInTurn(const std::vector<Ref<Graphic>>& bulbs);
  void Switch(bool isOn);
  void StopShow();

  Tween tintSequenceLeft, tintSequenceRight, flashBulbsAnim;
  BOOST_DESCRIBE_CLASS(BulbMachine, (SlotCallbacks), (), (offColor, onColor, BulbsLeft, BulbsRight), ())
};

// One whose jackpot icons also nod in turn.
class SevensMachine : public BulbMachine {
 protected:
  void OnInitializing() override { doJackpotSymbolAnims(); }

 private:
  void doJackpotSymbolAnims();

  std::vector<Ref<Animator>> JackpotIconsAnim;
  BOOST_DESCRIBE_CLASS(SevensMachine, (BulbMachine), (), (), (JackpotIconsAnim))
};
