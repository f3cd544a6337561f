/*
 * Adds two symbols to a hold and spin machine, running the steps of the base class first and then
 * its own. Arrange leaves a collector in the window only where no re-spins are won, and
 * AwardFeatures lets it pay the coins that show. A double is decided when the bonus is won, waits
 * as a flag in seat.bonus, and is dropped by SpinSelector when one spin is left.
 */
#include "desk/game/slots/LinkAndCollect.h"

namespace desk::slots {
namespace {

constexpr int CollectLine = 777, CellsForAFreeCoin = 14, BonusesForADouble = 5;

Description WithSymbols(Description description) {
  description.symbols = UsualSymbols({{11, SymbolKind::Other, 0},
                                      HoldAndSpin::UsualCoins,
                                      {LinkAndCollect::Scatter, SymbolKind::Scatter, 6, {}, {0, 2, 4}},
                                      {LinkAndCollect::Collector, SymbolKind::Other, 4, {}, {4}}});
  description.bigWinFrom = 9;
  return description;
}

}  // namespace

LinkAndCollect::LinkAndCollect(Description description)
    : HoldAndSpin(WithSymbols(std::move(description)), CellsForAFreeCoin) {}

std::vector<std::string> LinkAndCollect::Features() const {
  return {BIG_WIN, FREE_SPINS, BONUS, COLLECT, JACKPOT};
}

void LinkAndCollect::AddToGameData(Json& data, Seat& seat) const {
  At(data, "s_aRandSymbols") = Json::List{1, 6, 13, 2, 7, 3, 14, 8, 4, 13, 5, 9, 15, 10, 17, 2, 13, 3, 16, 4};
  HoldAndSpin::AddToGameData(data, seat);
}

// ---- A spin

void LinkAndCollect::Arrange(Round& round) const {
  HoldAndSpin::Arrange(round);
  // Won re-spins leave no collector, or AwardFeatures would also collect the coins that began
  // them.
  KeepAtMost(round, Collector, WinsReSpins(round) ? 0 : 1);
}

void LinkAndCollect::AwardFeatures(Round& round) const {
  HoldAndSpin::AwardFeatures(round);
  // The mark is there only once the base class has awarded, so this comes after it.
  if (round.Has(BONUS) && round.dice.OneIn(BonusesForADouble)) {
    At(round.seat.bonus, "doubleIsDue") = true;
    round.Mark(DOUBLE);
  }
  if (round.window.Count(Collector) > 0 && round.window.Count(PlainCoin) > 0)
    Collect(round, round.window.CellsOf(Collector).front());
}

void LinkAndCollect::Collect(Round& round, Cell collector) const {
  Coins coins;
  TakeCoins(round, coins);
  ResetJackpotsOf(coins, round.seat);
  round.Mark(HasJackpot(coins) ? JACKPOT : COLLECT);
  std::int64_t sum = 0;
  std::vector<Cell> cells{collector};
  for (const Coin& coin : coins) {
    sum += coin.amount;
    cells.push_back(coin.cell);
  }
  AddWin(round, CollectLine, Collector, cells, sum);
  if (!round.isShown) return;
  At(round.answer, "reSpinBonusGame/winTable") = WinTable(coins);  // they land with what they will pay
  // Joins after the sum is made, so it shows the total without adding to it: coins of 100 and 250
  // give it 350.
  coins.push_back({collector, Collector, sum});
  At(round.answer, "onCollect") = WinTable(coins);
}

// ---- The bonus

Json LinkAndCollect::SpinSelector(const Json& question, Seat& seat) const {
  if (seat.bonus["doubleIsDue"].Bool() && seat.bonus["left"].Int() == 1) DropDouble(seat);
  return HoldAndSpin::SpinSelector(question, seat);
}

// The double comes with what would have been the last spin, and like any coin it brings all three back.
void LinkAndCollect::DropDouble(Seat& seat) const {
  Coins coins = Held(seat);
  Window board = WindowOf(coins, *seat.dice);
  Cell cell;
  // Draws cells until one holds no coin, so at least one must be free.
  do cell = {seat.dice->Below(about.rows), seat.dice->Below(about.reels)};
  while (board.at[cell.row][cell.reel] >= PlainCoin);
  coins.push_back({cell, Double, seat.totalBet});

  Json::List kept;
  for (Coin& coin : coins) {
    // The double itself keeps its one total bet, and other symbols keep their amounts; a plain 300
    // becomes 600.
    if (coin.symbol == PlainCoin) coin.amount *= 2;
    kept.push_back(Kept(coin));
  }
  At(seat.bonus, "coins") = kept;
  At(seat.bonus, "left") = 4;  // this spin takes one
  At(seat.bonus, "doubleIsDue") = false;
}

}  // namespace desk::slots
