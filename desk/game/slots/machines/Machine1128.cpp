// Ruby Sevens: three reels of fruit, five jackpots for sevens, and free spins that pay double.
#include "desk/game/slots/Sevens.h"

namespace desk::slots {
namespace {

// Sets up a three-reel game on the shared Sevens machine by data alone, with a symbol table built
// here and no method overridden, so changes to this game are changes to numbers.
std::vector<Symbol> Symbols() {
  using enum SymbolKind;
  // A line over three reels has room for one winning length only, so each list of pays holds a
  // single amount, and the scatter has none.
  return {{1, Plain, 12, {10}},
          {2, Plain, 10, {15}},
          {3, Plain, 8, {20}},
          {4, Plain, 5, {30}},
          {5, Plain, 4, {40}},
          {6, Plain, 3, {60}},
          {7, Plain, 3, {80}},
          {8, Plain, 2, {100}},
          {9, Plain, 2, {150}},
          {10, Wild, 3, {200}},
          {Sevens::Seven, Plain, 2, {100}, {}, 3},
          {Sevens::Scatter, Scatter, 5}};
}

REGISTER_MACHINE(Sevens, {.id = 1128,
                          .title = "Ruby Sevens",
                          .unlockLevel = 1,
                          .reels = 3,
                          .lines = 10,
                          .symbols = Symbols(),
                          .payPercent = 55,
                          .freeSpins = {{8, 2}},
                          .jackpot = JackpotKind::Classic,
                          .jackpotBets = {5, 15, 50, 200, 777}});

}  // namespace
}  // namespace desk::slots
