// The sign on an event's side button in a machine, for as long as the bet counts for nothing there. The button's widget
// says so, too, but only for some seconds.
#pragma once

#include "core/Names.h"

class RaiseYourBet : public Component {
 public:
  void ShowWhile(std::function<bool()> isBetTooLow);  // asked only while there is a bet
  void Check();                                       // when something else than the bet has changed

 private:
  void OnLateFrame() override;

  std::function<bool()> _isBetTooLow;
  BOOST_DESCRIBE_CLASS(RaiseYourBet, (Component), (), (), ())
};
