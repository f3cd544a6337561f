// Elf Workshop: a wheel of three jackpots and four kinds of free spins.
#include "desk/game/slots/DrawnPrize.h"

namespace desk::slots {
namespace {

// Turns the prize that the base machine has drawn into a look for the free spins. A prize is known
// by its place in the list given at registration, so these names must stay in the order of that
// list. Arrange changes the window in free spins only, and leaves it alone for TripleWins, whose
// factor of 3 stands in the list itself.
enum Wedge { Major, RandomWilds, Grand, WildReel, Minor, StickyWilds, TripleWins };
constexpr int StickyWild = 12, ThirdReel = 2;

struct ElfWorkshop : DrawnPrizeMachine {
  using DrawnPrizeMachine::DrawnPrizeMachine;

  void AddToGameData(Json& data, Seat& seat) const override {
    DrawnPrizeMachine::AddToGameData(data, seat);
    NameWildReel(data, seat);
  }

  void Arrange(Round& round) const override {
    if (!round.isFree) return;
    int wedge = PrizeOf(round.seat);
    if (wedge == RandomWilds) DropRandomWilds(round);
    if (wedge == StickyWilds) StickWilds(round);
    if (wedge == WildReel) round.window.FillReel(ThirdReel, wild);
    if (round.isShown) NameWildReel(round.answer, round.seat);
  }

  static void NameWildReel(Json& answer, const Seat& seat) {
    if (seat.freeSpins.left > 0 && PrizeOf(seat) == WildReel) Append(At(answer, "tableIndexWild"), ThirdReel);
  }

  void StickWilds(Round& round) const {
    // The cells are kept with the seat, so a wild at row 1, reel 3 is stored as [1, 3] and written
    // again at every later spin.
    Json& stuck = At(round.seat.own, "stuck");
    // New wilds are gathered before the old cells are written. One that lands on a stuck cell is
    // listed twice, which changes nothing.
    for (auto [row, reel] : round.window.CellsOf(wild)) Append(stuck, Json::List{row, reel});
    for (const Json& cell : stuck.Elements()) round.window.at[cell[0].Int()][cell[1].Int()] = StickyWild;
  }
};
REGISTER_MACHINE(ElfWorkshop,
                 {.id = 1129,
                  .title = "Elf Workshop",
                  .unlockLevel = 15,
                  .symbols = UsualSymbols({BonusForScatter, {StickyWild, SymbolKind::Wild}}),
                  .payPercent = 62,
                  .bigWinFrom = 4,
                  .jackpot = JackpotKind::Classic,
                  .jackpotBets = {10, 30, 200}},
                 std::vector<DrawnPrize>{
                     {3, {}, 1}, {8, {6}}, {1, {}, 2}, {8, {8}}, {7, {}, 0}, {8, {6}}, {8, {8, 3}}});

}  // namespace
}  // namespace desk::slots
