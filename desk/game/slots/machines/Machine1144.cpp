// Clover Sevens: five jackpots for sevens, and coins that fill a bar, which earns three turns of a wheel.
#include "desk/game/slots/Sevens.h"

namespace desk::slots {
namespace {

// Adds a bar of coins and a wheel to the Sevens machine. Spins gather coins and an amount in
// seat.own until AwardFeatures finds the bar full and lets BeginWheel draw all the wedges into
// seat.bonus. SpinProgressWheel then uncovers them one by one, pays after the last and clears
// both, so that a new bar begins at nothing.
constexpr const char* FULL_BAR = "full bar";
constexpr int Coin = 13, CoinsForTheWheel = 40, CoinsForABet = 20, Turns = 3;
constexpr int Wedges[] = {1, 3, 1, 2, 1, 10, 2, 5};  // against the clock, from the top

struct CloverSevens : Sevens {
  using Sevens::Sevens;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, FULL_BAR}; }

  // Who comes back to the wheel turns it again from the start, to the same wedges.
  void AddToGameData(Json& data, Seat& seat) const override {
    At(data, "isBonusGame") = {};
    // Nothing is paid before the last turn, so starting over can't pay twice.
    if (!seat.bonus.IsNull()) At(seat.bonus, "turned") = 0;
    At(data, "progressBar") = Bar(seat);
  }

  // A lucky coin fills the bar at once. A full one waits for the next spin that brings nothing else, coin or no coin.
  void AwardFeatures(Round& round) const override {
    // The base goes first, because featureCount must already include its features when the wheel
    // is considered below.
    Sevens::AwardFeatures(round);
    Seat& seat = round.seat;
    int landed = round.window.Count(Coin);
    std::int64_t coins = seat.own["coins"].Int();
    if (landed > 0) {
      std::int64_t added = round.dice.OneIn(200) ? CoinsForTheWheel - coins : landed;
      // A bar that waits may hold 40 coins or more, which would make the lucky addition zero or
      // negative. It is never less than what landed.
      added = std::max<std::int64_t>(added, landed);
      At(seat.own, "coins") = coins += added;
      // Each coin is worth a twentieth of the bet that brought it. With 15 coins and a bet of 100,
      // a lucky coin adds 25 * 5 = 125.
      At(seat.own, "amount") = seat.own["amount"].Int() + added * (round.totalBet / CoinsForABet);
    }
    if (coins >= CoinsForTheWheel && !round.isFree && round.featureCount == 0) BeginWheel(round);
    if (round.isShown) At(round.answer, "progressBar") = Bar(seat);
  }

  static void BeginWheel(Round& round) {
    round.Mark(FULL_BAR);
    // All turns are drawn now and kept, so the later steps need no dice. The same wedge may come
    // up more than once.
    for (int turn = 0; turn < Turns; ++turn)
      Append(At(round.seat.bonus, "wedges"), round.dice.Below(std::size(Wedges)));
  }

  // The percentage is rounded down, 37 for 15 coins, and passes 100 while a full bar waits.
  // isComplete follows the wheel, not the number of coins.
  Json Bar(const Seat& seat) const {
    return Json::Object{{"gameId", about.id},
                        {"count", seat.own["coins"].Int()},
                        {"percent", 100 * seat.own["coins"].Int() / CoinsForTheWheel},
                        {"amount", seat.own["amount"].Int()},
                        {"amountForSymbol", seat.totalBet / CoinsForABet},
                        {"isComplete", !seat.bonus.IsNull()},
                        {"spinsLeft", Turns}};
  }

  Json SpinProgressWheel(const Json&, Seat& seat) const override {
    if (seat.bonus.IsNull()) return {};
    std::int64_t turned = seat.bonus["turned"].Int() + 1, wedge = 0, times = 0;
    At(seat.bonus, "turned") = turned;
    // Sums the factors of all turns so far and leaves the latest wedge in wedge. Wedges 5, 1 and 7
    // give 10 + 3 + 5 = 18 times the amount.
    for (int turn = 0; turn < turned; ++turn) times += Wedges[wedge = seat.bonus["wedges"][turn].Int()];
    std::int64_t won = times * seat.own["amount"].Int();
    if (turned == Turns) {
      seat.Pay(won);
      seat.bonus = seat.own = {};
    }
    // The angle is four full rounds and 45 degrees for each wedge: wedge 5 gives 1440 + 225 =
    // 1665.
    return Json::Object{{"deg", 4 * 360 + wedge * 360 / std::ssize(Wedges)},
                        {"winMultiplier", Wedges[wedge]},
                        {"remainingSpins", Turns - turned},
                        {"totalWin", won},
                        {"totalVoraCoins", seat.Coins()},
                        {"voraCoinsStr", seat.CoinsText()}};
  }

  void PlayBonusStep(Seat& seat) const override { SpinProgressWheel({}, seat); }
};
REGISTER_MACHINE(CloverSevens, {.id = 1144,
                                .title = "Clover Sevens",
                                .unlockLevel = 23,
                                .symbols = UsualSymbols({{Sevens::Seven, SymbolKind::Plain, 2, {50, 200, 777}, {}, 2},
                                                         {Sevens::Scatter, SymbolKind::Scatter, 3},
                                                         {Coin, SymbolKind::Other, 2}}),
                                .payPercent = 74,
                                .bigWinFrom = 5,
                                .jackpot = JackpotKind::Classic,
                                .jackpotBets = {8, 20, 60, 200, 777}});

}  // namespace
}  // namespace desk::slots
