// What a machine is, as far as a table can say it.
#pragma once

namespace desk::slots {

enum class SymbolKind {
  Plain,    // pays in lines
  Wild,     // stands in for the plain ones
  Scatter,  // three win free spins
  Bonus,    // three win the bonus game
  Jackpot,  // three or more win a jackpot
  Other,    // means what the machine's own rules say
};

struct Symbol {
  int number = 0;  // from 1, as in the machine's pictures
  SymbolKind kind = SymbolKind::Plain;
  int weight = 0;          // how often it is on a strip
  std::vector<int> pays;   // in line bets, for three in a line, for four and so on
  std::vector<int> reels;  // on which it is, from 0; none: on all
  int stack = 1;           // so many come one above the other
};

// 1 to 5: the cards from 10 to A; 6 to 9: the pictures, the best last; 10: wild; 11: scatter. Then the given ones,
// which take the place of those with their number.
std::vector<Symbol> UsualSymbols(const std::vector<Symbol>& own = {});
inline const Symbol UsualBonus{12, SymbolKind::Bonus, 6, {}, {0, 2, 4}};

struct FreeSpinsOffer {
  int spins = 0;
  int multiplier = 1;
};

enum class JackpotKind {
  None,
  Classic,  // each meter is a multiple of the bet that is played
  // These two are worth the same at every bet, so that a low one must not win them: see leastJackpotBet.
  Personal,     // mini, minor, major and grand
  Progressive,  // one meter, pushed to the game as it grows
};

struct Description {
  int id = 0;
  std::string title;
  int unlockLevel = 1;
  std::string ribbon;  // on its tile: "NEW", "SPECIAL", "ONFIRE", "FEATURED" or "100LINES"

  int reels = 5, rows = 3, lines = 20;
  std::vector<std::vector<int>> shapes;  // of the lines, a row for each reel; none: the usual ones
  std::vector<Symbol> symbols = UsualSymbols();
  int blank = 0;  // of a classic machine: it stands between any two symbols
  // Of the symbols' pays, so much is shown and paid. The test of the odds tells which number is right.
  int payPercent = 100;
  int bigWinFrom = 8;  // total bets

  std::vector<FreeSpinsOffer> freeSpins{{8}};  // with several, the player chooses
  std::vector<int> boxes;                      // of the pick game, in total bets; a 0 ends it

  JackpotKind jackpot = JackpotKind::None;
  std::vector<int> jackpotBets;  // at how many total bets each meter begins, the lowest first; usual ones, if they are
                                 // the same at every bet
  double leastJackpotBet = 0;    // in usual bets: below it no jackpot is won
  bool isHighestLinked = false;  // players of other machines feed that meter, too
};

}  // namespace desk::slots
