// What the game knows of each kind of prize: its row in PrizeKinds.cpp.
#pragma once

#include <span>
#include <string>

#include "records/prizes/PrizeTypes.h"

namespace objectLogic {
enum class Rewards;
struct AvailablePrizesData;
}  // namespace objectLogic

struct PrizeKind {
  using Words = std::string(const objectLogic::AvailablePrizesData& prize);

  AvailablePrizes type;
  const char* name;               // "Scratch Card"
  Words* text;                    // what stands beside its picture; none: nothing may stand there
  Words* amount;                  // "x3"
  objectLogic::Rewards reward{};  // as what the summary of a purchase lists it; 0: not at all

  static std::span<const PrizeKind> All();
  static const PrizeKind* Find(AvailablePrizes type);
};
