// Star of the Fair, Deco Diamonds and Sunset Sevens: three classic reels, one line, and a wheel that the last reel
// wins.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

// Judges three symbols on the middle row of each spin. PayLines pays the first combination that
// fits, and with it at most one; AwardFeatures sees whether the last reel shows the wheel and
// draws its wedge at once. The wedge waits in the seat's bonus until SpinSelector pays it, so the
// outcome is settled before the player turns the wheel. Whether a machine has a jackpot changes
// its pays, what a joker may replace, and its pay table.
constexpr int PayRow = 2, LastReel = 2;
constexpr int Joker = 1, Cherry = 2, Bar1 = 3, Bar2 = 4, Bar3 = 5, Seven = 6, Top = 7, Wheel = 8, Blank = 9;
// The same number as Wheel, which has no row in that table. PayList must therefore never ask PayOf
// for it.
constexpr int AnyBar = 8;         // its number in the pay table
constexpr int HighestBet = 10;    // times the usual one
constexpr int JackpotWedges = 2;  // the first ones, drawn as one

// In total bets. With these the game's short amounts are exact at every bet.
constexpr int Wedges[] = {500, 500, 5,  20, 10, 50, 5,   10, 100, 5, 20, 10,
                          200, 5,   10, 50, 20, 5,  100, 10, 20,  5, 50, 10};

Description Classic(Description about) {
  using enum SymbolKind;
  // These settings replace whatever the machine's own description says; its jackpot is only read,
  // and must be set by then.
  about.reels = 3;
  about.rows = 5;
  about.lines = 1;
  about.shapes = {{PayRow, PayRow, PayRow}};
  about.blank = Blank;
  about.bigWinFrom = 25;
  // Where the wild doesn't stand in for the top symbol, the others pay more.
  auto pays = [&](int usual, int raised) { return std::vector{about.jackpot == JackpotKind::None ? usual : raised}; };
  about.symbols = {{Joker, Wild, 3, {300}},         {Cherry, Plain, 5, {20}},         {Bar1, Plain, 7, pays(10, 15)},
                   {Bar2, Plain, 5, pays(25, 30)},  {Bar3, Plain, 4, pays(35, 50)},   {Seven, Plain, 3, pays(60, 90)},
                   {Top, Plain, 2, pays(150, 250)}, {Wheel, Other, 1, {}, {LastReel}}};
  return about;
}

class PrizeWheel : public Machine {
 public:
  explicit PrizeWheel(Description about) : Machine(Classic(std::move(about))) {}

  std::vector<std::string> Features() const override { return {BIG_WIN, BONUS}; }

  void PayLines(Round& round) const override {
    const int* line = round.window.at[PayRow];
    auto all = [&](int lowest, int highest) {
      // A joker fits into any range, so three jokers pass every one of these tests. That's why
      // they are asked for before the others.
      return std::all_of(line, line + 3,
                         [&](int each) { return each == Joker || (each >= lowest && each <= highest); });
    };
    // Only true top symbols count here. With a jackpot, two of them and a joker pay nothing, while
    // three jokers pay as sevens.
    if (HasJackpot() && std::count(line, line + 3, Top) == 3) return PayTopLine(round);
    if (!HasJackpot() && all(Joker, Joker)) return Pay(round, Joker, "Wild", PayOf(Joker, 3));
    if (!HasJackpot() && all(Top, Top)) return Pay(round, Top, "Diamond", PayOf(Top, 3));
    for (auto [symbol, row] :
         {std::pair{Seven, "Seven"}, {Bar3, "Bar3"}, {Bar2, "Bar2"}, {Bar1, "Bar1"}, {Cherry, "CherryX3"}})
      if (all(symbol, symbol)) return Pay(round, symbol, row, PayOf(symbol, 3));
    // The bars have consecutive numbers, which makes them a range. Three of a kind have been paid
    // by now, so this is for mixed ones, such as Bar1, joker, Bar3.
    if (all(Bar1, Bar3)) return Pay(round, Bar1, "AnyBar", AnyBarPay);
    if (std::count(line, line + 3, Cherry) == 0) return;
    // One or two, since three were paid as CherryX3 above, so the index stays within
    // FewCherriesPay. A cherry and a joker count as two and pay 3 bets.
    auto cherries = std::count_if(line, line + 3, [](int each) { return each == Cherry || each == Joker; });
    Pay(round, Cherry, cherries == 1 ? "CherryX1" : "CherryX2", FewCherriesPay[cherries - 1], true);
  }

  void AwardFeatures(Round& round) const override {
    if (round.window.at[PayRow][LastReel] != Wheel) return;
    round.Mark(BONUS);
    int wedge = 0;
    // A wedge stands with a chance of 5 in its own number, or else another is drawn: 5 always
    // stands, 50 once in ten times and 500 once in a hundred.
    do wedge = round.dice.Below(std::ssize(Wedges));
    while (round.dice.Below(Wedges[wedge]) >= 5);  // the richer, the rarer
    round.seat.bonus = Json::Object{{"uiIndex", wedge}};
    if (!round.isShown) return;
    At(round.answer, "isBonusGameWin") = true;
    At(round.answer, "reSpinBonusGame/wheelOfFortuneWin") = round.seat.bonus;
  }

  Json SpinSelector(const Json&, Seat& seat) const override {
    if (seat.bonus.IsNull()) return {};
    Json::Object answer;
    // Pays by the stored wedge and not by anything in the question: index 3 is worth 20 total
    // bets.
    PayBonus(answer, seat, Wedges[seat.bonus["uiIndex"].Int()] * seat.totalBet);
    return answer;
  }

  void AddToGameData(Json& data, Seat& seat) const override {
    for (int index = 0; int multi : Wedges)
      Append(At(data, "wheelOfFortune"), Json::Object{{"multi", multi}, {"isJackpot", index++ < JackpotWedges}});
    Json::List table =
        ListOf(std::array{Bar1, Bar2, Bar3, Seven, Top, Cherry, AnyBar}, [&](int number) { return PayList(number); });
    // Three jokers have a pay of their own only where there is no jackpot.
    if (!HasJackpot()) table.push_back(PayList(Joker));
    At(data, "payTableList") = table;
    if (!seat.bonus.IsNull()) At(data, "isBonusGame/wheelOfFortuneWin") = seat.bonus;
  }

 protected:
  bool HasJackpot() const { return about.jackpot != JackpotKind::None; }

  virtual void WinTopLine(Round& round) const { WinJackpot(round, 0, {{PayRow, 0}, {PayRow, 1}, {PayRow, 2}}); }

 private:
  static constexpr int AnyBarPay = 2, FewCherriesPay[] = {1, 3};

  void PayTopLine(Round& round) const {
    // With the jackpot locked, three top symbols still win their ordinary pay.
    if (IsJackpotLocked(round)) return Pay(round, Top, "WOW", PayOf(Top, 3));
    WinTopLine(round);
  }

  void Pay(Round& round, int symbol, const char* row, std::int64_t bets, bool isAlone = false) const {
    if (!round.isShown) return AddWin(round, 1, symbol, {}, bets * round.lineBet);
    std::vector<Cell> cells;
    // With isAlone only the symbol and the jokers are pointed out: cherry, Bar1, joker gives reels
    // 0 and 2.
    for (int reel = 0; reel < about.reels; ++reel)
      if (int here = round.window.at[PayRow][reel]; !isAlone || here == symbol || here == Joker)
        cells.push_back({PayRow, reel});
    AddWin(round, 1, symbol, cells, bets * round.lineBet);
    // The name goes on the last line in the list, so AddWin must have added this one before.
    At(At(round.answer, "winningLine").MakeList().back(), "winLineType") = row;
  }

  Json PayList(int number) const {
    Json::List pays;
    // The game counts from zero: occur 0 is one cherry for 1 bet, 1 is two for 3, and 2 is all
    // three.
    if (number == Cherry)
      for (int occur = 0; int pay : FewCherriesPay) pays.push_back(Json::Object{{"occur", occur++}, {"pay", pay}});
    pays.push_back(Json::Object{{"occur", 2}, {"pay", number == AnyBar ? AnyBarPay : PayOf(number, 3)}});
    return Json::Object{{"num", number}, {"payList", pays}};
  }
};

REGISTER_MACHINE(PrizeWheel, {.id = 1158, .title = "Star of the Fair", .unlockLevel = 11});
REGISTER_MACHINE(PrizeWheel, {.id = 1162,
                              .title = "Deco Diamonds",
                              .unlockLevel = 27,
                              .jackpot = JackpotKind::Classic,
                              .jackpotBets = {500},
                              .leastJackpotBet = HighestBet});

struct SunsetSevens : PrizeWheel {
  using PrizeWheel::PrizeWheel;

  // Its game celebrates the jackpot as a line, which pays nothing beside it.
  void WinTopLine(Round& round) const override {
    // This comes first, since the total below is read from round.jackpot.
    PrizeWheel::WinTopLine(round);
    if (!round.isShown) return;
    AddWin(round, 1, Top, {{PayRow, 0}, {PayRow, 1}, {PayRow, 2}}, 0);
    At(round.answer, "totalWin") = round.jackpot;
  }
};
REGISTER_MACHINE(SunsetSevens, {.id = 1168,
                                .title = "Sunset Sevens",
                                .unlockLevel = 38,
                                .ribbon = "NEW",
                                .jackpot = JackpotKind::Classic,
                                .jackpotBets = {500},
                                .leastJackpotBet = HighestBet});

}  // namespace
}  // namespace desk::slots
