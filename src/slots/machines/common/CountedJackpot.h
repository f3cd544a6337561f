// The jackpot pop-up that machines build their own on. It also knows the jackpots of coins, and with
// UpdateUserCoins="false" it leaves the balance to the bonus that has opened it.
#pragma once

#include "slots/engine/popups/Jackpot.h"

class CountedJackpot : public UIlogic::Jackpot {
 public:
  void initPopup(const AnyData& data) override;

 protected:
  void Read(const AnyData& data) override;
  void Pay() override;

  BOOST_DESCRIBE_CLASS(CountedJackpot, (UIlogic::Jackpot), (), (), ())
};
