// For who only hands kinds of prizes on. Who names one takes AvailablePrizes.h, and is compiled anew with each new
// kind.
#pragma once

#include <boost/describe/enum.hpp>

namespace objectLogic {

enum class AvailablePrizes;

// The genie of a genie stamp.
BOOST_DEFINE_ENUM_CLASS(WildGenieType, None, RegularWildGenie, DiamondWildGenie)

}  // namespace objectLogic

using objectLogic::AvailablePrizes;
using objectLogic::WildGenieType;
