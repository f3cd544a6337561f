// The coins of a completed room. The server pays them just after the spin's answer, and only a push tells of them.
#pragma once

#include "core/Names.h"
#include "engine/motion/Routine.h"
#include "engine/scene/Object.h"

class RoomPrize : public Component {
 public:
  void Expect(std::int64_t coins);    // where no pop-up comes to pay them, they are paid when the machine rests
  void Pay(const Ref<Object>& from);  // once; where a later balance has them already, they only fly

 private:
  Routine PayIfNobodyDoes();
  bool IsInBalance() const;

  std::int64_t _coins = 0;
  int _ownAnswer = 0;  // the last one whose balance lacks them
  bool _wasOvertaken = false;
  std::weak_ptr<const void> _player;
  BOOST_DESCRIBE_CLASS(RoomPrize, (Component), (), (), ())
};
