/*
 * Plays a bonus of re-spins in which coins stay on the window until three spins in a row bring no
 * new one or no cell is left. Arrange, PayLines and AwardFeatures work on the round of a spin, and
 * BeginReSpins then writes the coins, the spins left and the multiplier into the seat's bonus.
 * From there SpinSelector plays one re-spin at each call and pays on the last. The methods are
 * const and keep nothing in the machine, so what a bonus needs between calls must be in the seat.
 */
#include "desk/game/slots/HoldAndSpin.h"

#include "engine/basics/Format.h"

namespace desk::slots {
namespace {

using Coin = HoldAndSpin::Coin;
using Coins = HoldAndSpin::Coins;

constexpr int Spins = 3, CellsForANewCoin = 13;
// The repeats are the odds: the eleven entries add up to 33 halves, so a coin is worth one and a
// half total bets on average.
const std::vector<int> HalfBets{1, 1, 1, 1, 2, 2, 2, 3, 4, 6, 10};  // what a coin may be worth

Description WithJackpots(Description description) {
  if (description.jackpot != JackpotKind::None) return description;
  description.jackpot = JackpotKind::Classic;
  description.jackpotBets = {10, 25, 100, 500};
  return description;
}

bool IsJackpot(const Coin& coin) {
  return coin.symbol >= HoldAndSpin::MiniCoin && coin.symbol <= HoldAndSpin::MajorCoin;
}

bool IsTaken(const Coins& coins, Cell cell) {
  // The huge coin is noted at row 0, reel 1 alone, but takes reels 1 to 3 in all rows.
  for (const Coin& coin : coins)
    if (coin.symbol == HoldAndSpin::HugeCoin ? cell.reel >= 1 && cell.reel <= 3
                                             : coin.cell.row == cell.row && coin.cell.reel == cell.reel)
      return true;
  return false;
}

Json LooseValues(const Seat& seat) {
  return ListOf(HalfBets, [&](int halves) { return halves * seat.totalBet / 2; });
}

}  // namespace

HoldAndSpin::HoldAndSpin(Description description, int inFreeSpins)
    : Machine(WithJackpots(std::move(description))), _inFreeSpins(inFreeSpins) {}

std::vector<std::string> HoldAndSpin::Features() const {
  return {BIG_WIN, FREE_SPINS, BONUS};
}

// ---- A spin

void HoldAndSpin::DropHugeSymbol(Round& round) const {
  for (Cell cell : round.window.CellsOf(scatter)) round.window.at[cell.row][cell.reel] = wild;
  // Of 40 throws, one brings the huge scatter and two the huge coin. The symbol goes into the top
  // cell of reel 1, where WinsReSpins and AwardScatters look for it, so it must be set after the
  // reels are filled.
  int chance = round.dice.Below(40);
  if (chance > 2) return;
  for (int reel = 1; reel <= 3; ++reel) round.window.FillReel(reel, Covered);
  round.window.at[0][1] = chance == 0 ? HugeScatter : HugeCoin;
}

void HoldAndSpin::Arrange(Round& round) const {
  if (!round.isFree || _inFreeSpins == Nothing) return;
  if (_inFreeSpins == HugeSymbols) return DropHugeSymbol(round);
  for (int row = 0; row < about.rows; ++row)
    for (int reel = 0; reel < about.reels; ++reel)
      if (round.dice.OneIn(_inFreeSpins)) round.window.at[row][reel] = PlainCoin;
}

bool HoldAndSpin::WinsReSpins(const Round& round) const {
  return round.window.at[0][1] == HugeCoin || std::cmp_greater_equal(round.window.Count(PlainCoin), CoinsForTheBonus);
}

// A window that wins the re-spins shows nothing that looks like another feature.
void HoldAndSpin::PayLines(Round& round) const {
  if (WinsReSpins(round)) KeepAtMost(round, scatter, SymbolsForAFeature - 1);
  Machine::PayLines(round);
}

void HoldAndSpin::AwardFeatures(Round& round) const {
  WriteLooseValues(round);
  if (!WinsReSpins(round)) return AwardScatters(round);
  Coins coins;
  if (round.window.at[0][1] == HugeCoin) {
    round.Mark(HUGE_COIN);
    coins.push_back(Mint(round.seat, {0, 1}, HugeCoin));
  }
  TakeCoins(round, coins);
  BeginReSpins(round, coins);
}

void HoldAndSpin::AwardScatters(Round& round) const {
  if (round.window.at[0][1] == HugeScatter) return WinFreeSpins(round, {{0, 1}});
  Machine::AwardFeatures(round);
}

void HoldAndSpin::WriteLooseValues(Round& round) const {
  if (round.isShown) At(round.answer, "respinCoinsMultipleArray") = LooseValues(round.seat);
}

// ---- Coins

int HoldAndSpin::AnyCoin(const Seat& seat) const {
  int chance = seat.dice->Below(1000);
  // Of 1,000 throws, 1 is a major coin, 7 are minor, 22 mini and 970 plain. A jackpot that the
  // seat may not win becomes a plain coin.
  int coin = chance < 1 ? MajorCoin : chance < 8 ? MinorCoin : chance < 30 ? MiniCoin : PlainCoin;
  return coin == PlainCoin || MayWin(coin - MiniCoin, seat) ? coin : PlainCoin;
}

Coin HoldAndSpin::Mint(Seat& seat, Cell cell, int symbol) const {
  Coin coin{cell, symbol};
  // A jackpot coin only notes its amount here; the meter is taken at the end of the bonus. At a
  // total bet of 1,000, a draw of 3 makes a coin of 1,500, or a huge one of 13,500.
  coin.amount = IsJackpot(coin) ? JackpotAmount(seat, symbol - MiniCoin)
                                : seat.dice->AnyOf(HalfBets) * seat.totalBet / 2 * (symbol == HugeCoin ? 9 : 1);
  return coin;
}

void HoldAndSpin::TakeCoins(Round& round, Coins& coins) const {
  for (Cell cell : round.window.CellsOf(PlainCoin)) {
    if (IsTaken(coins, cell)) continue;
    coins.push_back(Mint(round.seat, cell, AnyCoin(round.seat)));
    round.window.at[cell.row][cell.reel] = coins.back().symbol;
  }
}

bool HoldAndSpin::HasJackpot(const Coins& coins) {
  return std::any_of(coins.begin(), coins.end(), IsJackpot);
}

void HoldAndSpin::ResetJackpotsOf(const Coins& coins, Seat& seat) const {
  // What TakeJackpot returns is left unused, since the coins' own amounts are already in the win.
  for (const Coin& coin : coins)
    if (IsJackpot(coin)) TakeJackpot(seat, coin.symbol - MiniCoin);
}

// ---- The bonus

Json HoldAndSpin::Kept(const Coin& coin) {
  // Held reads these four by their place, so both must change together.
  return Json::List{coin.cell.row, coin.cell.reel, coin.symbol, coin.amount};
}

Coins HoldAndSpin::Held(const Seat& seat) {
  Coins coins;
  for (const Json& kept : seat.bonus["coins"].Elements()) {
    auto small = [&](std::size_t index) { return static_cast<int>(kept[index].Int()); };
    coins.push_back({{small(0), small(1)}, small(2), kept[3].Int()});
  }
  return coins;
}

// The protocol has the reel in "row" here.
Json HoldAndSpin::WinTable(const Coins& coins) {
  return ListOf(coins, [&](const Coin& coin) {
    return Json::Object{{"position", Position({coin.cell.reel, coin.cell.row})},
                        {"symbolNumber", coin.symbol},
                        {"totalWin", coin.amount}};
  });
}

void HoldAndSpin::BeginReSpins(Round& round, const Coins& coins) const {
  round.Mark(BONUS);
  if (HasJackpot(coins)) round.Mark(JACKPOT_COIN);
  // This is written before the test of isShown, so that the bonus can be played on either way. The
  // round's multiplier is kept because the pay comes in a later call.
  Json& kept = round.seat.bonus = Json::Object{{"left", Spins}, {"multiplier", round.multiplier}};
  std::vector<Cell> cells;
  for (const Coin& coin : coins) {
    Append(At(kept, "coins"), Kept(coin));
    cells.push_back(coin.cell);
  }
  if (!round.isShown) return;
  At(round.answer, "isBonusGameWin") = true;
  At(round.answer, "bonusGameCombo") = round.window.Positions(cells);
  At(round.answer, "reSpinBonusGame/winTable") = WinTable(coins);
}

// Plain symbols fill the rest, from a copy of the dice, so that a bonus goes the same way whether or not it is shown.
Window HoldAndSpin::WindowOf(const Coins& coins, const Dice& dice) const {
  Dice filler = dice;
  Window window{about.rows, about.reels};
  for (int row = 0; row < about.rows; ++row)
    for (int reel = 0; reel < about.reels; ++reel)
      window.at[row][reel] = IsTaken(coins, {row, reel}) ? Covered : 2 + filler.Below(7);
  // Coins come after the filling, so that a huge coin's top cell shows it and its other cells stay
  // covered.
  for (const Coin& coin : coins) window.at[coin.cell.row][coin.cell.reel] = coin.symbol;
  return window;
}

void HoldAndSpin::AddToGameData(Json& data, Seat& seat) const {
  if (seat.bonus.IsNull()) return;
  const Coins coins = Held(seat);
  At(data, "isBonusGame/finalSymbol") = WindowOf(coins, *seat.dice).ToJson();
  At(data, "isBonusGame/winTable") = WinTable(coins);
  At(data, "isBonusGame/multiplier") = seat.bonus["multiplier"];
}

Json HoldAndSpin::SpinSelector(const Json&, Seat& seat) const {
  if (seat.bonus["coins"].IsNull()) return {};
  Coins coins = Held(seat);
  // A spin is used up first, and any new coin sets the count back to three. Without one it goes 2,
  // 1, 0, and the bonus ends.
  std::int64_t left = seat.bonus["left"].Int() - 1;
  bool isFull = true;
  for (int reel = 0; reel < about.reels; ++reel) {
    for (int row = 0; row < about.rows; ++row) {
      if (IsTaken(coins, {row, reel})) continue;
      // With six of 15 cells taken, the nine others bring at least one coin in about 51 of 100
      // re-spins.
      if (!seat.dice->OneIn(CellsForANewCoin)) {
        isFull = false;
        continue;
      }
      Append(At(seat.bonus, "coins"), Kept(coins.emplace_back(Mint(seat, {row, reel}, AnyCoin(seat)))));
      left = Spins;
    }
  }
  At(seat.bonus, "left") = left;

  Json::Object answer{{"spinCount", left}, {"isComplete", isFull || left == 0}};
  if (seat.player) {
    answer["finalSymbol"] = WindowOf(coins, *seat.dice).ToJson();
    answer["winTable"] = WinTable(coins);
    answer["respinCoinsMultipleArray"] = LooseValues(seat);
  }
  if (!isFull && left > 0) return answer;

  // The multiplier counts for the grand jackpot, too: with 50,000 from it, 6,000 in coins and a
  // multiplier of 2, the win is 112,000.
  std::int64_t grand = isFull && MayWin(Grand, seat) ? TakeJackpot(seat, Grand) : 0, won = grand;
  for (const Coin& coin : coins) won += coin.amount;
  won *= seat.bonus["multiplier"].Int();
  ResetJackpotsOf(coins, seat);
  answer["grandJackpotWin"] = grand;
  answer["totalWin"] = won;
  if (!seat.CoinsText().empty()) answer["totalWinStr"] = engine::ToText(won, "N0");  // as a rich player's balance
  PayBonus(answer, seat, won);
  return answer;
}

}  // namespace desk::slots
