// Free spins whose wins stick: the other cells turn again for as long as the win grows. Scatters that land meanwhile
// fill a bar of three, which wins more spins.
#pragma once

#include "desk/game/slots/Machine.h"

namespace desk::slots {

class StickyWins : public Machine {
 public:
  // The spins for the first full bar of a bonus, for the second and so on.
  StickyWins(Description description, std::vector<int> awards)
      : Machine(std::move(description)), _awards(std::move(awards)) {}

  // 1: wild; 2 to 5: cards; 6 to 9: pictures; 10: jackpot; 11: scatter.
  static std::vector<Symbol> Symbols();

  void AddToGameData(Json& data, Seat& seat) const override;
  void Arrange(Round& round) const override;
  void AwardFeatures(Round& round) const override;
  Json SpinSelector(const Json& question, Seat& seat) const override;

 private:
  Round PayAgain(Seat& seat, const Window& window, Window& held) const;  // adds the paying cells to those held
  int FillBar(Seat& seat, int scatters) const;                           // the spins that it wins

  std::vector<int> _awards;
};

}  // namespace desk::slots
