// What the game knows of each kind of prize: its row in PrizeKinds.cpp. A kind that only one feature names is added
// there, with the server's number:
//
//   const auto CLOVER = PrizeKind::New("CLOVER", {AvailablePrizes(35), "Clover"});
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

  static Words Told;   // as the server has worded it
  static Words Count;  // "3"

  AvailablePrizes type;
  const char* name;               // "Scratch Card"
  Words* text = Told;             // what stands beside its picture; none: nothing may stand there
  Words* amount = Count;          // "x3"
  objectLogic::Rewards reward{};  // as what the summary of a purchase lists it; 0: not at all

  // By this name the tables of pictures know it.
  static AvailablePrizes New(const char* name, const PrizeKind& kind);
  static std::span<const PrizeKind> All();
  static const PrizeKind* Find(AvailablePrizes type);
};
