// What the type of a stamp or an envelope says: 10 to 14 are one to five stars, 15 to 19 the same with diamonds, 20 to
// 24 glossy.
#pragma once

enum class StampType { Regular = 0, Diamond = 1 };

namespace StampRules {

constexpr int GetStarsCount(int stampType) {
  return stampType % 5 + 1;
}

constexpr StampType GetStampRarityType(int stampType) {
  return stampType >= 15 && stampType <= 19 ? StampType::Diamond : StampType::Regular;
}

}  // namespace StampRules
