// Where one player stands at one machine. It is kept between spins and between visits.
#pragma once

#include "desk/game/slots/Dice.h"
#include "engine/records/Json.h"

namespace desk {
class Player;
}

namespace desk::slots {

using engine::Json;

struct FreeSpins {
  int left = 0, granted = 0, played = 0;
  int offer = 0;  // which the player took; below 0: still to be chosen
  int multiplier = 1;
  std::int64_t won = 0;
};

struct Seat {
  static constexpr int MostMeters = 12;

  Dice* dice = nullptr;
  Player* player = nullptr;   // none: nobody is paid, as in the test of the odds
  std::int64_t usualBet = 0;  // the total bet that the player's level suggested on arrival
  std::int64_t locksBy = 0;   // the usual one by which jackpots lock; 0: that of now. See IsMoreToPlay in Machine.h
  bool isGrandDoubled = false;

  std::int64_t totalBet = 0;  // of the last paid spin, and so of the features that it won
  FreeSpins freeSpins;
  std::int64_t pots[MostMeters] = {};  // by how much each jackpot has grown
  std::int64_t jackpotSince = 0;       // until when they have grown by themselves; 0: they don't
  Json bonus;                          // the game that is under way, as its machine notes it; null: none
  Json own;                            // whatever else the machine remembers

  // Bonus games pay through these. They give the balance as answers name it.
  std::int64_t Pay(std::int64_t amount);
  std::int64_t Coins() const;
  std::int64_t MeasureOfLocks() const { return locksBy > 0 ? locksBy : usualBet; }
  std::string CoinsText() const;
  std::int64_t paid = 0;

  void Read(const Json& kept);
  Json Write() const;
};

}  // namespace desk::slots
