// Royal Nile: a king and a queen in one row turn themselves and all between them into coins, which pay at once or
// help to win the bonus.
#include "desk/game/slots/HoldAndSpin.h"

namespace desk::slots {
namespace {

// Looks in each row of a paid spin for a king and a queen, and mints a coin for every cell from
// one to the other. With enough coins in the window, those of the matches included, the re-spins
// begin; otherwise the coins pay at once in place of the lines. Free spins, and spins without a
// match, take the usual way of HoldAndSpin.
constexpr const char* ROYAL_MATCH = "royal match";
constexpr int Queen = 10, King = 11;

std::vector<Symbol> Symbols() {
  using enum SymbolKind;
  return UsualSymbols({{9, Wild, 5, {}, {1, 2, 3, 4}},
                       {Queen, Plain, 2, {50, 200, 1000}},
                       {King, Plain, 2, {60, 250, 1500}},
                       {12, Scatter, 3},
                       {HoldAndSpin::PlainCoin, Other, 2, {}, {}, 2}});
}

// From the first of them to the last of the other kind.
std::vector<Cell> MatchIn(const Window& window, int row) {
  const int* symbols = window.at[row];
  // The leftmost royal with a partner to its right decides, and the inner loop comes from the
  // right to find the farthest partner. Queen, 3, queen, king, 5 gives reels 0 to 3.
  for (int first = 0; first < window.reels; ++first) {
    if (symbols[first] != Queen && symbols[first] != King) continue;
    for (int last = window.reels - 1; last > first; --last) {
      // Queen and King add up to 21, so 21 less the one is the other: 21 - 10 = 11.
      if (symbols[last] != Queen + King - symbols[first]) continue;
      std::vector<Cell> cells;
      for (int reel = first; reel <= last; ++reel) cells.push_back({row, reel});
      return cells;
    }
  }
  return {};
}

struct RoyalNile : HoldAndSpin {
  using HoldAndSpin::HoldAndSpin;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, BONUS, ROYAL_MATCH}; }

  void AwardFeatures(Round& round) const override {
    Coins coins = round.isFree ? Coins{} : MatchRows(round);
    if (coins.empty()) return HoldAndSpin::AwardFeatures(round);
    round.Mark(ROYAL_MATCH);
    WriteLooseValues(round);
    // WinsReSpins searches the window for the matches again, so the royals must still stand in it
    // here.
    if (WinsReSpins(round)) {
      TakeCoins(round, coins);
      BeginReSpins(round, coins);
      At(round.seat.bonus, "replacedRows") = round.answer["replacedRows"];
      return;
    }
    Pay(round, coins);
    AwardScatters(round);
  }

  // With the coins of its royal matches.
  bool WinsReSpins(const Round& round) const override {
    if (round.isFree) return HoldAndSpin::WinsReSpins(round);
    int coins = round.window.Count(PlainCoin);
    // A plain coin inside a match is in the count already. Four plain coins and a match of four
    // cells, one of them such a coin, make 4 + 3 = 7.
    for (int row = 0; row < about.rows; ++row)
      for (Cell cell : MatchIn(round.window, row)) coins += !IsOnCoin(round, cell);
    return std::cmp_greater_equal(coins, CoinsForTheBonus);
  }

  static bool IsOnCoin(const Round& round, Cell cell) { return round.window.at[cell.row][cell.reel] == PlainCoin; }

  Coins MatchRows(Round& round) const {
    Coins coins;
    for (int row = 0; row < about.rows; ++row) {
      Json locations;
      for (Cell cell : MatchIn(round.window, row)) {
        // A plain coin that lies in the match stays plain; the other cells draw their kind. Rounds
        // that aren't shown need the coins too, and leave out only the locations.
        coins.push_back(Mint(round.seat, cell, IsOnCoin(round, cell) ? PlainCoin : AnyCoin(round.seat)));
        if (round.isShown) Append(locations, Json::Object{{"rowIndex", cell.row}, {"columnIndex", cell.reel}});
      }
      if (!locations.IsNull()) Append(At(round.answer, "replacedRows"), Json::Object{{"locations", locations}});
    }
    return coins;
  }

  void AddToGameData(Json& data, Seat& seat) const override {
    HoldAndSpin::AddToGameData(data, seat);
    if (!seat.bonus.IsNull()) At(data, "replacedRows") = seat.bonus["replacedRows"];
  }

  // In place of its lines, which the coins lie on, and never less than those.
  void Pay(Round& round, Coins coins) const {
    std::int64_t lines = std::exchange(round.win, 0), sum = 0;
    for (const Coin& coin : coins) sum += coin.amount;
    // The first coin makes up the difference: lines of 500 against three coins of 100 raise it to
    // 300. There must be a first one, which AwardFeatures has seen to before it calls this.
    if (sum < lines) coins.front().amount += lines - sum;
    if (round.isShown) At(round.answer, "winningLine") = Json::List{};
    if (HasJackpot(coins)) round.Mark(JACKPOT_COIN);
    ResetJackpotsOf(coins, round.seat);
    for (const Coin& coin : coins) {
      round.win += coin.amount;
      if (!round.isShown) continue;
      Append(At(round.answer, "winTableWithoutBonus"),
             Json::Object{{"position", Position(coin.cell)}, {"symbolNumber", coin.symbol}, {"totalWin", coin.amount}});
    }
  }
};
REGISTER_MACHINE(RoyalNile,
                 {.id = 1164,
                  .title = "Royal Nile",
                  .unlockLevel = 56,
                  .ribbon = "SPECIAL",
                  .lines = 25,
                  .symbols = Symbols(),
                  .payPercent = 38,
                  .bigWinFrom = 5,
                  .freeSpins = {{6}}},
                 HoldAndSpin::HugeSymbols);

}  // namespace
}  // namespace desk::slots
