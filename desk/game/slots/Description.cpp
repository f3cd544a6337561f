/*
 * Gives the symbols that a machine has when its description names none, and lets a machine put its
 * own in their place.
 */
#include "desk/game/slots/Description.h"

namespace desk::slots {

std::vector<Symbol> UsualSymbols(const std::vector<Symbol>& own) {
  using enum SymbolKind;
  std::vector<Symbol> symbols{{1, Plain, 9, {10, 25, 80}},
                              {2, Plain, 9, {10, 25, 80}},
                              {3, Plain, 8, {10, 30, 100}},
                              {4, Plain, 7, {15, 40, 120}},
                              {5, Plain, 7, {15, 50, 150}},
                              {6, Plain, 5, {25, 80, 250}},
                              {7, Plain, 5, {30, 100, 300}},
                              {8, Plain, 4, {40, 150, 500}},
                              {9, Plain, 4, {50, 200, 1000}},
                              {10, Wild, 5, {}, {1, 2, 3, 4}},
                              {11, Scatter, 3}};
  for (const Symbol& symbol : own) {
    // The old entry goes first, so that no number is there twice: a bonus given as 11 takes the
    // scatter's place.
    std::erase_if(symbols, [&](const Symbol& usual) { return usual.number == symbol.number; });
    symbols.push_back(symbol);
  }
  return symbols;
}

}  // namespace desk::slots
