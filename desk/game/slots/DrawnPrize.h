// Machines whose bonus ends in free spins of one of several kinds, or in a jackpot.
#pragma once

#include "desk/game/slots/Machine.h"

namespace desk::slots {

// In the place of the scatter: these machines give their free spins through the bonus alone.
inline const Symbol BonusForScatter{11, SymbolKind::Bonus, 6, {}, {0, 2, 4}};

struct DrawnPrize {
  int weight = 1;
  FreeSpinsOffer freeSpins;
  int meter = -1;  // of a jackpot, in place of free spins
};

class DrawnPrizeMachine : public Machine {
 public:
  DrawnPrizeMachine(Description description, std::vector<DrawnPrize> prizes);

  void AddToGameData(Json& data, Seat& seat) const override;
  void StopReels(Round& round) const override;
  void AwardFeatures(Round& round) const override;
  void BeginBonus(Round& round) const override;
  Json SpinSelector(const Json& question, Seat& seat) const override;

 protected:
  static int PrizeOf(const Seat& seat) { return static_cast<int>(seat.own["prize"].Int()); }  // the last one won
  Json GivePrize(Seat& seat) const;                                                           // and ends the bonus
  void DropRandomWilds(Round& round) const;

 private:
  std::vector<DrawnPrize> _prizes;
  std::vector<int> _lots;
};

// Free spins that a bonus gave while nobody watched are told with the next paid spin.
void TellOwedFreeSpins(Round& round);

}  // namespace desk::slots
