// Marble Bull: every spin begins with a cabinet at rest.
#pragma once

#include "slots/machines/buffalo/BuffaloMachine.h"

class SlotGame_1160 : public StampedeMachine {
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  bool HasWonJackpot() const override;

  BOOST_DESCRIBE_CLASS(SlotGame_1160, (StampedeMachine), (), (), ())
};
