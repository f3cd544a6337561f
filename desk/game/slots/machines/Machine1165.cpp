// Geode Grotto: no lines. Each gem pays what it says, times the multiplier of a hot zone that it lies in; in a red zone
// stones hide more of them. Every free spin has a zone.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Pays a window gem by gem. Arrange may throw jackpot gems into it, then AwardFeatures draws a
// zone and sends each cell through PayCell, which adds coins to the round and gathers everything
// else in a Haul. The marks and the free spins follow from the Haul once all cells are done, so
// that several coins of spins make one grant. The zone has to be drawn first, as it decides what
// the stones hide and what each gem is multiplied by.
constexpr int Diamond = 1, SpinsCoin = 2, Mini = 3, Super = 7, FirstStone = 8;
constexpr const char *HOT_ZONE = "hot zone", *RED_ZONE = "red zone";

struct Size {
  int reels, rows;
};
// Reels come before rows here, unlike in a Cell. A size that is listed more often is drawn more
// often, as are the numbers in the lists below.
const std::vector<Size> ZoneSizes{{2, 2}, {2, 2}, {3, 3}, {3, 3}, {3, 3}, {3, 4}, {3, 4}, {4, 4}, {5, 4}};
const std::vector<int> Multipliers{2, 2, 2, 2, 3, 3, 5}, SpinsOfACoin{3, 3, 4, 5};
const std::vector<int> DiamondLineBets{4, 4, 4, 8, 8, 8, 12, 20, 20, 40};
constexpr int SpinsForAJackpot[] = {150, 600, 3000, 15000, 100000};  // by level
constexpr int HalfBetsToQualify[] = {0, 1, 2, 4};                    // of the usual bet, from the minor on

struct Zone {
  // Without a zone the last cell lies before the first, so Covers is false for every cell.
  Cell first, last{-1, -1};
  int multiplier = 1;
  bool isRed = false;

  bool Covers(Cell cell) const {
    return cell.row >= first.row && cell.row <= last.row && cell.reel >= first.reel && cell.reel <= last.reel;
  }
};

// What the gems of one spin come to, beside their coins.
struct Haul {
  int spins = 0;
  bool isMultiplied = false, isRevealed = false, isJackpot = false;
};

std::vector<Symbol> Symbols() {
  // The jackpot gems, 3 to 7, aren't among these: Arrange puts them in, and a stone may hide the
  // Mini.
  std::vector<Symbol> symbols{{Diamond, SymbolKind::Other, 48}, {SpinsCoin, SymbolKind::Other, 1, {}, {0, 2, 4}}};
  for (int stone = FirstStone; stone < FirstStone + 4; ++stone) symbols.push_back({stone, SymbolKind::Other, 230});
  return symbols;
}

struct GeodeGrotto : Machine {
  using Machine::Machine;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, HOT_ZONE, RED_ZONE}; }

  void AddToGameData(Json& data, Seat& seat) const override {
    At(data, "winningLines") = Json::List{};
    for (int level = 1; level <= Super - Mini; ++level) Append(At(data, "minBetQualifiedArray"), MinBet(seat, level));
  }

  static std::int64_t MinBet(const Seat& seat, int level) {
    // Multiplied before it is halved, so that half a bet isn't lost. A measure of 300 gives 0, 0,
    // 150, 300 and 600 for levels 0 to 4.
    return level == 0 ? 0 : seat.MeasureOfLocks() * HalfBetsToQualify[level - 1] / 2;
  }

  Cell AnyCell(Dice& dice) const { return {dice.Below(about.rows), dice.Below(about.reels)}; }

  void Arrange(Round& round) const override {
    // Each level has its own throw. Should two hit the same cell, the higher one stays, since it
    // comes later.
    for (int level = 0; level <= Super - Mini; ++level) {
      if (!round.dice.OneIn(SpinsForAJackpot[level])) continue;
      Cell cell = AnyCell(round.dice);
      round.window.at[cell.row][cell.reel] = Mini + level;
    }
  }

  void PayLines(Round&) const override {}

  void AwardFeatures(Round& round) const override {
    const Zone zone = DrawZone(round);
    Haul haul;
    for (int reel = 0; reel < about.reels; ++reel)
      for (int row = 0; row < about.rows; ++row) PayCell(round, {row, reel}, zone, haul);

    // The lowest number in Multipliers is 2, so a multiplier of 1 means that there is no zone.
    if (round.isShown && zone.multiplier > 1) Describe(zone, At(round.answer, "hotZoneData"));
    if (haul.isRevealed || haul.isMultiplied) round.Mark(haul.isRevealed ? RED_ZONE : HOT_ZONE);
    if (haul.isJackpot) round.Mark(JACKPOT);
    if (haul.spins == 0) return;
    // Spins won in a free spin lengthen the run that is under way instead of starting another.
    if (round.isFree)
      round.seat.freeSpins.left += haul.spins, round.seat.freeSpins.granted += haul.spins;
    else
      GrantFreeSpins(round.seat, {haul.spins});
    round.Mark(FREE_SPINS);
    if (round.isShown) At(round.answer, "isFreeSpinsWin") = haul.spins;
  }

  Zone DrawZone(Round& round) const {
    Dice& dice = round.dice;
    if (!round.isFree && !dice.OneIn(5)) return {};
    Size size = dice.AnyOf(ZoneSizes);
    // A zone of three rows in a window of four starts in row 0 or 1, so it can't reach beyond the
    // edge.
    Cell first{dice.Below(about.rows - size.rows + 1), dice.Below(about.reels - size.reels + 1)};
    return {first, {first.row + size.rows - 1, first.reel + size.reels - 1}, dice.AnyOf(Multipliers), dice.OneIn(6)};
  }

  static void Describe(const Zone& zone, Json& data) {
    At(data, "startPosition") = Position(zone.first);
    At(data, "endPosition") = Position(zone.last);
    At(data, "hotZoneMultiplier") = zone.multiplier;
    At(data, "isRedHotZone") = zone.isRed;
  }

  void PayCell(Round& round, Cell cell, const Zone& zone, Haul& haul) const {
    int symbol = round.window.at[cell.row][cell.reel];
    bool isHidden = symbol >= FirstStone;
    if (isHidden && !(zone.isRed && zone.Covers(cell) && round.dice.OneIn(5))) return;
    // One stone in 60 hides a Mini, one in 80 of the rest a coin of spins, and all others a
    // diamond.
    if (isHidden) symbol = round.dice.OneIn(60) ? Mini : round.dice.OneIn(80) ? SpinsCoin : Diamond;
    // On too low a bet the gem pays nothing and its jackpot isn't taken. The Mini asks for no bet,
    // so what a stone hides always passes.
    if (symbol >= Mini && round.totalBet < MinBet(round.seat, symbol - Mini)) return;

    int multiplier = zone.Covers(cell) ? zone.multiplier : 1;
    int spins = symbol == SpinsCoin ? round.dice.AnyOf(SpinsOfACoin) : 0;
    std::int64_t coins = 0;
    // The percentage is taken last and rounds down: 4 line bets of 50 at 78 percent are 156.
    if (symbol == Diamond) coins = round.dice.AnyOf(DiamondLineBets) * round.lineBet * about.payPercent / 100;
    if (symbol >= Mini) coins = TakeJackpot(round.seat, symbol - Mini);
    round.win += coins * multiplier;
    haul.isJackpot |= symbol >= Mini;
    // The zone multiplies spins as well as coins: 4 spins at 3 times are 12.
    haul.spins += spins * multiplier;
    haul.isMultiplied |= multiplier > 1;
    haul.isRevealed |= isHidden;
    if (!round.isShown) return;
    Append(At(round.answer, isHidden ? "hotZoneData/redHotZoneDataArray" : "winTableWithoutBonus"),
           Json::Object{{"position", Position(cell)},
                        {"symbolNumber", symbol},
                        {"multiplier", multiplier},
                        {"totalWinBefore", coins},
                        {"totalWin", coins * multiplier},
                        {"isJackpotWin", symbol >= Mini},
                        {"isFreeSpinWin", spins > 0},
                        {"freeSpinsWinAmountBefore", spins},
                        {"freeSpinsWinAmount", spins * multiplier}});
  }
};
REGISTER_MACHINE(GeodeGrotto, {.id = 1165,
                               .title = "Geode Grotto",
                               .unlockLevel = 44,
                               .ribbon = "SPECIAL",
                               .rows = 4,
                               .symbols = Symbols(),
                               .payPercent = 78,
                               .bigWinFrom = 6,
                               .jackpot = JackpotKind::Classic,
                               .jackpotBets = {5, 15, 50, 200, 1000}});

}  // namespace
}  // namespace desk::slots
