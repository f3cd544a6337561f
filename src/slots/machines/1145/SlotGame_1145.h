// Prairie Stampede, and the pop-up of its jackpot.
#pragma once

#include "slots/machines/buffalo/BuffaloMachine.h"
#include "slots/machines/common/CountedJackpot.h"

class SlotGame_1145 : public StampedeMachine {
  BOOST_DESCRIBE_CLASS(SlotGame_1145, (StampedeMachine), (), (), ())
};

namespace UIlogic {

// Reports the jackpot's start to the slot on creation, and settles while reading its data whether
// the amount counts up unasked.
class Jackpot_1145 : public CountedJackpot {
 public:
  // Assigned in the body because an initializer list can't name an inherited member.
  Jackpot_1145() { maxTweenTime = 20; }

 private:
  void OnCreated() override;
  void Read(const AnyData& data) override;

  BOOST_DESCRIBE_CLASS(Jackpot_1145, (CountedJackpot), (), (), ())
};

}  // namespace UIlogic
