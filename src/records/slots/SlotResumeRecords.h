// Where a player left a machine in the middle of something, so that it goes on from there.
#pragma once

#include "core/Names.h"
#include "engine/records/Record.h"

namespace objectLogic {

struct WheelOfFortuneWin;
struct WinTable;

struct IsBonusGame {
  int gameId = 0;
  std::int64_t totalBet = 0;
  int multiplier = 0, scattersCounter = 0;
  std::vector<std::vector<int>> winningSymbols, finalSymbol;  // by reel
  std::vector<Shared<WinTable>> winTable;
  bool withinUnderwater = false, minBetQualified = false;
  Shared<WheelOfFortuneWin> wheelOfFortuneWin;
  BOOST_DESCRIBE_CLASS(IsBonusGame, (),
                       (gameId, totalBet, multiplier, scattersCounter, winningSymbols, finalSymbol, winTable,
                        withinUnderwater, minBetQualified, wheelOfFortuneWin),
                       (), ())
};

// The way of playing them that the player chose, where a machine offers a choice.
struct SpecialFreeSpins {
  int optionID = 0;  // 0 or more: chosen
  int bookSymbol = 0;
  std::vector<int> optionSymbol;
  int multiplier = 0;
  BOOST_DESCRIBE_CLASS(SpecialFreeSpins, (), (optionID, bookSymbol, optionSymbol, multiplier), (), ())
};

struct IsFreeSpins {
  std::int64_t bet = 0;  // on each line
  int lines = 0;
  int number = 0;           // left
  int freeSpinsNumber = 0;  // granted
  std::int64_t totalWin = 0;
  std::string totalWinStr;
  std::int64_t totalWinCounter = 0;
  Shared<SpecialFreeSpins> special;
  BOOST_DESCRIBE_CLASS(IsFreeSpins, (),
                       (bet, lines, number, freeSpinsNumber, totalWin, totalWinStr, totalWinCounter, special), (), ())
};

}  // namespace objectLogic
