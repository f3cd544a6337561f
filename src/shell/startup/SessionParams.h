// What is remembered for as long as the program runs.
#pragma once

namespace UIlogic {

class SessionParams {
 public:
  static inline bool IsMaxBetPopupShown = false;  // the hint on the button of the highest bet
};

}  // namespace UIlogic

using UIlogic::SessionParams;
