// Gorilla Gorge: a gorilla takes the prize that the belt carries over its reel, and over the middle one a better one.
#include "desk/game/slots/Levels.h"
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Lets a gorilla take the prize that stands over its reel on a belt kept in seat.own, one for paid
// and one for free spins. Arrange decides whether and where it lands, and AwardFeatures pays it
// and then moves the belt on by one reel. PrizeOver serves both steps, so the bet is checked
// against the same prize that is paid.
constexpr const char* GORILLA = "gorilla";
constexpr int Gorilla = 13, MiddleReel = 2, NoPayline = 701;
// Numbers below 1000 are multiples of the bet. The jackpots must stay consecutive, since prize -
// Mini is the jackpot's index and prize + 1 the next better one.
constexpr int FreeSpinsPrize = 1000, Mini = 1001, Minor = 1002, Major = 1003, Grand = 1004, PlainPrize = 4;

// A belt lists the prizes over the reels of its next spin.
struct GorillaGorge : Machine {
  GorillaGorge()
      : Machine({.id = 1152,
                 .title = "Gorilla Gorge",
                 .unlockLevel = 27,
                 .symbols = UsualSymbols({{11, SymbolKind::Plain, 3, {60, 250, 1200}}, {Gorilla, SymbolKind::Other}}),
                 .payPercent = 64,
                 .bigWinFrom = 4,
                 .jackpot = JackpotKind::Classic,
                 .jackpotBets = {10, 20, 50, 500}}) {
    jackpot = Gorilla;
  }

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, GORILLA}; }

  static Json& Belt(Seat& seat, bool isFree) {
    // A belt is made at first use, and the reference leads into the seat, so callers change the
    // stored belt itself.
    Json& belt = At(seat.own, isFree ? "freeBelt" : "belt");
    if (belt.IsNull()) belt = isFree ? Json::List{2, 3, 2, 5, 1} : Json::List{2, FreeSpinsPrize, 1, Mini, 3};
    return belt;
  }

  static void MakePlain(Json& belt) {
    for (Json& prize : belt.MakeList())
      if (prize.Int() >= FreeSpinsPrize) prize = PlainPrize;
  }

  // The belt waits for the player with the bet that has brought its prizes, since a higher one takes them away.
  void AddToGameData(Json& data, Seat& seat) const override {
    if (seat.own["lastBet"].IsNull()) At(seat.own, "lastBet") = seat.usualBet;
    At(data, "beltBet") = seat.own["lastBet"];
    At(data, "beltSymbols") = Belt(seat, seat.freeSpins.left > 0);
    for (int prize : {Minor, Major, Grand}) Append(At(data, "minBetQualifiedArray"), MinBet(seat, prize));
  }

  std::int64_t MinBet(const Seat& seat, int prize) const {
    // Mini and all lesser prizes are open to any bet. Minor, Major and Grand need one, two and
    // three times the measure.
    return prize < Minor ? 0 : BetReaching((prize - Mini) * seat.MeasureOfLocks(), about.lines);
  }

  void Arrange(Round& round) const override {
    Seat& seat = round.seat;
    // The exchange stores the new bet and compares the old one. After a raise, a belt of 2, 1000,
    // 1, 1001, 3 becomes 2, 4, 1, 4, 3.
    if (round.totalBet > std::exchange(At(seat.own, "lastBet"), round.totalBet).Int()) MakePlain(Belt(seat, false));

    if (!round.dice.OneIn(round.isFree ? 4 : 11)) return;
    int reel = round.dice.Below(about.reels), prize = PrizeOver(round, reel);
    // If the bet is too low for the prize, no gorilla lands at all.
    if (round.totalBet >= MinBet(seat, prize)) round.window.at[round.dice.Below(about.rows)][reel] = Gorilla;
  }

  static int PrizeOver(Round& round, int reel) {
    int prize = static_cast<int>(Belt(round.seat, round.isFree)[reel].Int());
    // DrawPrize never gives Grand, so the step up ends there at the latest, and Grand can be won
    // over the middle reel only.
    return reel == MiddleReel && prize >= Mini ? prize + 1 : prize;
  }

  void AwardFeatures(Round& round) const override {
    // The prize must be taken before the belt moves, or another one would stand over the reel.
    if (round.window.Count(Gorilla) > 0) TakePrize(round, round.window.CellsOf(Gorilla));
    const int next = DrawPrize(round);
    auto& belt = Belt(round.seat, round.isFree).MakeList();
    std::rotate(belt.begin(), belt.begin() + 1, belt.end());
    belt.back() = next;
    if (!round.isShown) return;
    At(round.answer, "beltData/nextBeltSymbol") = next;
    At(round.answer, "beltData/symbolArray") = Belt(round.seat, false);
    At(round.answer, "beltData/newSymbolArrayFS") = Belt(round.seat, true);
  }

  void TakePrize(Round& round, const std::vector<Cell>& cells) const {
    // The middle reel doubles plain prizes and free spins: a 5 there pays 10 bets. Jackpots aren't
    // doubled, as PrizeOver has already raised them.
    const int reel = cells.front().reel, prize = PrizeOver(round, reel), times = reel == MiddleReel ? 2 : 1;
    if (round.isShown) At(round.answer, "beltResult/gorillaIndex") = reel;
    if (prize >= Mini) return WinJackpot(round, prize - Mini, cells);
    round.Mark(prize == FreeSpinsPrize ? FREE_SPINS : GORILLA);
    if (prize != FreeSpinsPrize) return AddWin(round, NoPayline, Gorilla, cells, prize * times * round.totalBet);
    GrantFreeSpins(round.seat, {10 * times});
    if (round.isShown) At(round.answer, "isFreeSpinsWin") = 10 * times;
  }

  static int DrawPrize(Round& round) {
    static const std::vector<int> Coins{1, 1, 1, 2, 2, 2, 3, 5};
    // Of 1000 lots, 3 give Major, 12 Minor, 50 Mini and 70 free spins. The fixed 999 falls past
    // them all, so free spins add plain prizes only.
    int lot = round.isFree ? 999 : round.dice.Below(1000);
    return lot < 3 ? Major : lot < 15 ? Minor : lot < 65 ? Mini : lot < 135 ? FreeSpinsPrize : round.dice.AnyOf(Coins);
  }
};
REGISTER_MACHINE(GorillaGorge);

}  // namespace
}  // namespace desk::slots
