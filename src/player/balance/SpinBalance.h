// A machine shows the coins of a spin long after the server has booked them. A purchase that is answered meanwhile
// brings a balance that has them all, and the machine must neither go back behind it nor add them again.
#pragma once

namespace SpinBalance {

inline bool isOvertaken = false;  // from such a purchase until the next machine, or its next answer

}  // namespace SpinBalance
