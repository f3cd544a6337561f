// Totem Thunder: poles as tall as a reel, which may turn wild, and a jackpot that all players feed.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

constexpr int Pole = 9, Empty = 13;  // the pole's picture stands on its lowest cell, with empty ones above

struct TotemThunder : Machine {
  using Machine::Machine;

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, "wild pole"}; }

  // A pole hangs into the window from above, as far as it happens to.
  void Arrange(Round& round) const override {
    Machine::Arrange(round);
    Window shown = round.window;
    bool isAnyWild = false;
    for (int reel = 0; reel < about.reels; ++reel) {
      int length = round.dice.OneIn(round.isFree ? 4 : 7) ? 1 + round.dice.Below(about.rows) : 0;
      bool isWild = length == about.rows && round.dice.OneIn(round.isFree ? 2 : 3);
      isAnyWild |= isWild;
      for (int row = 0; row < length; ++row) {
        round.window.at[row][reel] = isWild ? wild : Pole;
        shown.at[row][reel] = row == length - 1 ? Pole : Empty;
      }
      if (!round.isShown) continue;
      Json::List poles;
      if (length)
        poles.push_back(Json::Object{{"number", Pole}, {"position", 0}, {"length", length}, {"isWild", isWild}});
      Append(At(round.answer, "longSymbols"), poles);
    }
    if (isAnyWild) round.Mark("wild pole");
    if (round.isShown) At(round.answer, "finalSymbolUI") = shown.ToJson();
  }
};
REGISTER_MACHINE(TotemThunder, {.id = 1121,
                                .title = "Totem Thunder",
                                .unlockLevel = 4,
                                .ribbon = "NEW",
                                .symbols = UsualSymbols({{Pole, SymbolKind::Plain, 0, {30, 100, 400}},
                                                         {10, SymbolKind::Wild, 3, {}, {1, 2, 3, 4}},
                                                         {12, SymbolKind::Jackpot, 1}}),
                                .payPercent = 95,
                                .jackpot = JackpotKind::Progressive,
                                .jackpotBets = {60},
                                .leastJackpotBet = 1});

}  // namespace
}  // namespace desk::slots
