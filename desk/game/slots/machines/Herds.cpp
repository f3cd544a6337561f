// Prairie Stampede, Marble Bull and Savanna Horns: the best symbol comes in herds, and five reels of it win the
// jackpot.
#include "desk/game/slots/Machine.h"

namespace desk::slots {
namespace {

constexpr const char* STAMPEDE = "stampede";  // a win with a reel that is full of the herd
constexpr int Buffalo = 12;

Description WithHerds(Description about) {
  about.symbols = UsualSymbols({{Buffalo, SymbolKind::Plain, 2, {20, 60, 200}, {}, 4}});
  about.jackpot = JackpotKind::Classic;
  about.jackpotBets = {200};
  return about;
}

struct Herd : Machine {
  explicit Herd(Description about) : Machine(WithHerds(std::move(about))) {}

  std::vector<std::string> Features() const override { return {BIG_WIN, FREE_SPINS, JACKPOT, STAMPEDE}; }

  static bool IsFull(const Window& window, int reel) {
    return window.at[0][reel] == Buffalo && window.at[1][reel] == Buffalo && window.at[2][reel] == Buffalo;
  }

  // A herd that sets out from the left may stop at any reel. One on the last four takes the first along.
  void Arrange(Round& round) const override {
    Window& window = round.window;
    if (round.dice.OneIn(round.isFree ? 8 : 50))
      for (int reel = 0; reel < about.reels && (reel < 2 || round.dice.OneIn(4)); ++reel)
        window.FillReel(reel, Buffalo);
    if (IsFull(window, 1) && IsFull(window, 2) && IsFull(window, 3) && IsFull(window, 4)) window.FillReel(0, Buffalo);
  }

  void PayLines(Round& round) const override {
    int full = 0;
    for (int reel = 0; reel < about.reels; ++reel) full += IsFull(round.window, reel);
    if (full == about.reels) {
      WinJackpot(round, 0, round.window.CellsOf(Buffalo));
      if (round.isShown) At(round.answer, "personalJackpotClassicWin/aWinningLine") = Json::List{};
      return;
    }
    Machine::PayLines(round);
    if (full > 0 && round.win > 0) round.Mark(STAMPEDE);
  }
};

REGISTER_MACHINE(Herd,
                 {.id = 1145, .title = "Prairie Stampede", .unlockLevel = 7, .ribbon = "ONFIRE", .payPercent = 65});
REGISTER_MACHINE(Herd, {.id = 1160, .title = "Marble Bull", .unlockLevel = 23, .payPercent = 60, .freeSpins = {{10}}});
REGISTER_MACHINE(Herd, {.id = 1166, .title = "Savanna Horns", .unlockLevel = 35, .payPercent = 72, .freeSpins = {{6}}});

}  // namespace
}  // namespace desk::slots
