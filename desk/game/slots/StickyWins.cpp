/*
 * Runs a bonus that a winning free spin opens and a chain of re-spins carries on, with seat.bonus
 * as the state between calls. AwardFeatures notes the paying cells, the win and the scatters
 * there; SpinSelector then stops the reels anew, lays the held cells over them and pays the whole
 * window again. Once the win stops growing or no cell is free, what it has grown by is paid.
 */
#include "desk/game/slots/StickyWins.h"

namespace desk::slots {
namespace {

constexpr int ScattersInBar = 3, ReSpinsForAScatter = 7;

}  // namespace

std::vector<Symbol> StickyWins::Symbols() {
  return UsualSymbols(
      {{1, SymbolKind::Wild, 4, {}, {1, 2, 3, 4}}, {10, SymbolKind::Jackpot, 2}, {11, SymbolKind::Scatter, 2}});
}

void StickyWins::AddToGameData(Json& data, Seat& seat) const {
  if (seat.bonus.IsNull()) return;
  At(data, "isFreeSpins") = With(Series(seat), {{"freeSpinsNumber", seat.freeSpins.left}});
  // The bonus will tell its whole win. A series that was given since has nothing of it yet.
  At(data, "isFreeSpins/totalWin") = std::max<std::int64_t>(0, seat.freeSpins.won - seat.bonus["paid"].Int());
  At(data, "isBonusGame/winningSymbols") = seat.bonus["held"];
  At(data, "isBonusGame/scattersCounter") = seat.bonus["scatters"].Int() % ScattersInBar;
}

// Free spins bring no feature but their own, and the first of them always wins.
void StickyWins::Arrange(Round& round) const {
  if (!round.isFree) return;
  KeepAtMost(round, jackpot, 0);
  // Two at most, so that a bonus starts with its bar unfilled and FillBar, which then gets one
  // scatter at a time, can't step over a multiple of three.
  KeepAtMost(round, scatter, ScattersInBar - 1);
  // Below(8) gives 0 to 7, so row 1 starts with three equal symbols from 2 to 9.
  if (round.seat.freeSpins.played == 1) std::fill_n(round.window.at[1], 3, 2 + round.dice.Below(8));
}

Round StickyWins::PayAgain(Seat& seat, const Window& window, Window& held) const {
  Round round{seat,  *seat.dice, seat.totalBet, seat.totalBet / about.lines, true, seat.player != nullptr,
              &held, window};
  PayLines(round);
  return round;
}

void StickyWins::AwardFeatures(Round& round) const {
  if (!round.isFree) return Machine::AwardFeatures(round);
  if (round.win == 0) return;
  Window held{about.rows, about.reels};
  PayAgain(round.seat, round.window, held);
  int scatters = round.window.Count(scatter);
  round.seat.bonus =
      Json::Object{{"held", held.ToJson()}, {"paid", round.win}, {"won", round.win}, {"scatters", scatters}};
  if (!round.isShown) return;
  At(round.answer, "isBonusGameWin") = true;
  At(round.answer, "reSpinBonusGame") = Json::Object{{"winningSymbols", held.ToJson()}, {"scattersCounter", scatters}};
}

int StickyWins::FillBar(Seat& seat, int scatters) const {
  std::int64_t all = seat.bonus["scatters"].Int() + scatters;
  At(seat.bonus, "scatters") = all;
  // Without the test for zero, a bar resting at 3 would award its spins again on a turn with no
  // scatter.
  if (scatters == 0 || all % ScattersInBar != 0) return 0;
  // 3 scatters take the first award, 6 the second, and counts past the list repeat the last; the
  // list must not be empty.
  int spins = _awards[std::min<std::size_t>(all / ScattersInBar, _awards.size()) - 1];
  seat.freeSpins.left += spins;
  seat.freeSpins.granted += spins;
  return spins;
}

Json StickyWins::SpinSelector(const Json&, Seat& seat) const {
  if (seat.bonus.IsNull()) return {};
  Window held = Window::FromJson(seat.bonus["held"]);
  Round turn{seat, *seat.dice};
  StopReels(turn);
  KeepAtMost(turn, jackpot, 0);
  KeepAtMost(turn, scatter, 0);
  // Placed before the held cells, so a scatter that lands on one of them is covered and doesn't
  // count.
  if (seat.dice->OneIn(ReSpinsForAScatter))
    turn.window.at[seat.dice->Below(about.rows)][seat.dice->Below(about.reels)] = scatter;
  for (int row = 0; row < about.rows; ++row)
    for (int reel = 0; reel < about.reels; ++reel)
      if (held.at[row][reel]) turn.window.at[row][reel] = held.at[row][reel];

  const Round round = PayAgain(seat, turn.window, held);
  int scatters = round.window.Count(scatter);
  // Goes by the previous win, so it must come before "won" is overwritten below. A 0 in held marks
  // a free cell.
  bool isComplete = round.win <= seat.bonus["won"].Int() || held.Count(0) == 0;
  Json::Object answer{{"_aFinalSymbolCombo", round.window.ToJson()},
                      {"_aWinningLine", round.answer["winningLine"]},
                      {"symbolsForRespinLinkGame", held.ToJson()},
                      {"_amountOfScatterSymbols", scatters},
                      {"isFreeSpinsWin", FillBar(seat, scatters)},
                      {"totalWin", round.win},
                      {"isComplete", isComplete}};
  At(seat.bonus, "held") = held.ToJson();
  At(seat.bonus, "won") = round.win;
  if (!isComplete) return answer;

  // A first win of 200 that ends at 350 pays 150 here.
  std::int64_t growth = round.win - seat.bonus["paid"].Int();  // the spin that began it has paid its own win
  seat.freeSpins.won += growth;
  PayBonus(answer, seat, growth);
  answer["deltaVoraCoins"] = round.win;
  answer["deltaVoraCoinsSum"] = round.win;
  answer["isFreeSpins"] = With(Series(seat), {{"freeSpinsNumber", seat.freeSpins.left}});
  return answer;
}

}  // namespace desk::slots
