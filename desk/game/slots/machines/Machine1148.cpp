// Madame Mystra: in free spins a featured symbol on three reels or more fills them, and pays on every line.
#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {
namespace {

// Gives the free spins a featured symbol, whose number is all that seat.own holds. It is drawn
// when scatters win the spins, or by SpinSelector if none is there yet. PayLines reads it in each
// free spin and adds a win of its own to those of the base.
constexpr int FirstFeatured = 2, LastFeatured = 9, ReelsToExpand = 3, NoPayline = 701;

struct MadameMystra : Machine {
  using Machine::Machine;

  static int Featured(const Seat& seat) { return static_cast<int>(seat.own.Int()); }
  // Below(8) gives 0 to 7, so the result is 2 to 9. It is never 0, which SpinSelector takes to
  // mean that no symbol is drawn.
  static int DrawFeatured(Dice& dice) { return FirstFeatured + dice.Below(LastFeatured - FirstFeatured + 1); }

  // Before the first free spin the crystal ball is shown again.
  void AddToGameData(Json& data, Seat& seat) const override {
    if (seat.freeSpins.left > 0 && seat.freeSpins.played > 0)
      At(data, "isFreeSpins/special") = Json::Object{{"optionID", 0}, {"bookSymbol", Featured(seat)}};
  }

  void PayLines(Round& round) const override {
    Machine::PayLines(round);
    if (!round.isFree) return;
    const int symbol = Featured(round.seat);
    // Holds a row for each reel that shows the symbol, and -1 for the others. If a reel shows it
    // more than once, the last cell listed counts.
    std::vector<int> rows(about.reels, -1);
    for (auto [row, reel] : round.window.CellsOf(symbol)) rows[reel] = row;
    const int reels = about.reels - static_cast<int>(std::ranges::count(rows, -1));
    // The reels needn't be neighbours: the symbol on the first, third and fifth pays as three of a
    // kind.
    if (reels < ReelsToExpand) return;

    const std::int64_t amount = PayOf(symbol, reels) * round.totalBet;
    // The win counts in every round, shown or not. Only the answer below depends on isShown.
    round.win += amount;
    if (!round.isShown) return;
    Append(At(round.answer, "aFinalSymbolCombo_fs"), Json::List(rows.begin(), rows.end()));
    Append(At(round.answer, "aWinningLineFS"),
           Json::Object{{"line", NoPayline}, {"amount", amount}, {"num_win", reels}});
  }

  void AwardFeatures(Round& round) const override {
    // This must come before the base call, which can grant the spins and so change freeSpins.left.
    // Scatters during free spins leave the symbol as it is.
    if (round.seat.freeSpins.left == 0 && !round.isFree && round.window.Count(scatter) >= 3)
      round.seat.own = DrawFeatured(round.dice);
    Machine::AwardFeatures(round);
    TellOwedFreeSpins(round);
  }

  Json SpinSelector(const Json&, Seat& seat) const override {
    if (seat.freeSpins.left == 0) return {};
    if (Featured(seat) == 0) seat.own = DrawFeatured(*seat.dice);  // a letter has brought them
    return Json::Object{{"symbolItem", Json::Object{{"Symbol", Featured(seat)}, {"Amount", seat.freeSpins.left}}}};
  }
};
REGISTER_MACHINE(MadameMystra, {.id = 1148,
                                .title = "Madame Mystra",
                                .unlockLevel = 25,
                                .symbols = UsualSymbols({{12, SymbolKind::Jackpot, 2}}),
                                .payPercent = 62,
                                .bigWinFrom = 4,
                                .freeSpins = {{8}},
                                .jackpot = JackpotKind::Classic,
                                .jackpotBets = {10, 50, 500}});

}  // namespace
}  // namespace desk::slots
