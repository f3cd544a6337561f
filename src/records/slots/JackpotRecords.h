// Jackpot meters, and jackpots won.
#pragma once

#include "records/convertableObjects.h"
#include "records/slots/Cells.h"

namespace objectLogic {

// The player's meters on one machine.
struct personalJackpot : convertableObjects {
  Guid id;
  std::string type;  // "CLASSIC": a meter for each entry of the two lists; "MINORMAJORGRAND": the four named ones
  int gameId = 0;
  std::vector<double> betMultiplier;  // a meter shows its amount and so many total bets
  std::vector<std::int64_t> amount;
  std::int64_t mini = 0, minor = 0, major = 0, grand = 0;
  std::int64_t totalWin = 0;  // in answers to a bonus game
  bool isFromBonusGame = false;
  bool grandJackpotEvent = false;  // the last meter counts double
  BOOST_DESCRIBE_CLASS(personalJackpot, (convertableObjects),
                       (id, type, gameId, betMultiplier, amount, mini, minor, major, grand, totalWin, isFromBonusGame,
                        grandJackpotEvent),
                       (), ())
};

// One more meter, after the personal ones.
struct LinkJackpot {
  std::string id, type;
  int gameId = 0;
  std::vector<double> betMultiplier;
  std::vector<std::int64_t> amount;
  BOOST_DESCRIBE_CLASS(LinkJackpot, (), (id, type, gameId, betMultiplier, amount), (), ())
};

struct JackpotNumWin {
  std::string type;
  int occur = 0;  // jackpot symbols
  int number = 0;
  BOOST_DESCRIBE_CLASS(JackpotNumWin, (), (type, occur, number), (), ())
};

struct personalJackpotClassicWin {
  Shared<::objectLogic::personalJackpot> personalJackpot;  // after the win
  double totalWin = 0;
  Shared<JackpotNumWin> jackpotNumWin;
  bool updateJackpot = false;  // gets a pop-up
  std::vector<WinningLine> aWinningLine;
  std::string totalWinStr;
  bool IsWin() const { return totalWin > 0 || !totalWinStr.empty(); }
  BOOST_DESCRIBE_CLASS(personalJackpotClassicWin, (),
                       (personalJackpot, totalWin, jackpotNumWin, updateJackpot, aWinningLine, totalWinStr), (), ())
};

// What a jackpot's pop-up is given. It never travels.
struct JackpotObject : convertableObjects {
  Shared<WinTable> winTable;
  Shared<ExtendedWinTable> extendedWinTable;
  std::string voraCoinStr;  // the balance afterwards
  std::int64_t voraCoins = 0;
  std::string totalWinStr;
  std::int64_t totalWin = 0;
  Shared<::objectLogic::personalJackpotClassicWin> personalJackpotClassicWin;
  BOOST_DESCRIBE_CLASS(JackpotObject, (convertableObjects),
                       (winTable, extendedWinTable, voraCoinStr, voraCoins, totalWinStr, totalWin,
                        personalJackpotClassicWin),
                       (), ())
};

// The progressive jackpot, which all players feed.
struct JackPot {
  int rate = 0;
  double minBet = 0, maxBet = 0;
  int amountRate = 0;
  std::int64_t jackPotAmount = 0;
  BOOST_DESCRIBE_CLASS(JackPot, (), (rate, minBet, maxBet, amountRate, jackPotAmount), (), ())
};

struct JackPotUpdateClient : convertableObjects {
  std::int64_t amount = 0;
  int gameId = 0;
  BOOST_DESCRIBE_CLASS(JackPotUpdateClient, (convertableObjects), (amount, gameId), (), ())
};

struct StaticJackpotsMultiplier {
  std::string type;
  int occur = 0;
  int multiple = 0;  // of the total bet
  BOOST_DESCRIBE_CLASS(StaticJackpotsMultiplier, (), (type, occur, multiple), (), ())
};

}  // namespace objectLogic
