/*
 * Holds what a machine remembers of one player between visits, and passes coins on to the player's
 * wallet. Read fills the seat from the kept Json and Write gives the same fields back, so a new
 * field belongs in both. The usual bet isn't kept and has to be set before Read.
 */
#include "desk/game/slots/Seat.h"

#include "desk/game/Documents.h"
#include "desk/game/Wallet.h"

namespace desk::slots {

// Counts the amount even without a player, which is how simulated spins add up their bonus games.
std::int64_t Seat::Pay(std::int64_t amount) {
  paid += amount;
  return player ? desk::Pay(*player, amount) : 0;
}

std::int64_t Seat::Coins() const {
  return player ? desk::Coins(*player) : 0;
}

std::string Seat::CoinsText() const {
  return player ? desk::CoinsText(*player) : "";
}

void Seat::Read(const Json& kept) {
  totalBet = usualBet;
  const Json& since = kept["jackpotSince"];
  // Without a kept time, jackpots begin to grow now.
  jackpotSince = since.IsNull() ? Now() : since.Int();
  // A new seat stays at the usual bet.
  if (kept.IsNull()) return;
  auto number = [&](const char* key) { return static_cast<int>(kept[key].Int()); };
  totalBet = kept["totalBet"].Int();
  locksBy = kept["locksBy"].Int();
  freeSpins = {number("left"),  number("granted"),    number("played"),
               number("offer"), number("multiplier"), kept["won"].Int()};
  for (std::size_t meter = 0; meter < MostMeters; ++meter) pots[meter] = kept["pots"][meter].Int();
  bonus = kept["bonus"];
  own = kept["own"];
}

Json Seat::Write() const {
  return Json::Object{{"totalBet", totalBet},
                      {"locksBy", locksBy},
                      {"left", freeSpins.left},
                      {"granted", freeSpins.granted},
                      {"played", freeSpins.played},
                      {"offer", freeSpins.offer},
                      {"multiplier", freeSpins.multiplier},
                      {"won", freeSpins.won},
                      {"pots", Json::List(pots, pots + MostMeters)},
                      {"jackpotSince", jackpotSince},
                      {"bonus", bonus},
                      {"own", own}};
}

}  // namespace desk::slots
