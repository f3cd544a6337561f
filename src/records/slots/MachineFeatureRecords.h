// What single machines find in their game data and spins: bars, pots, belts, zones and oversized symbols.
#pragma once

#include "records/convertableObjects.h"
#include "records/slots/Cells.h"

namespace objectLogic {

// Also the request for a turn of the wheel that a full bar earns.
struct ProgressBar : convertableObjects {
  std::string id;
  int gameId = 0;
  float percent = 0;
  std::int64_t amount = 0;
  std::string amountStr;
  int count = 0;
  bool isComplete = false;
  std::int64_t amountForSymbol = 0;  // on the symbols that fill the bar
  int winMultiplier = 0;
  int spinsLeft = 0;  // of the wheel
  std::string voraCoinsStr;
  BOOST_DESCRIBE_CLASS(ProgressBar, (convertableObjects),
                       (id, gameId, percent, amount, amountStr, count, isComplete, amountForSymbol, winMultiplier,
                        spinsLeft, voraCoinsStr),
                       (), ())
};

struct UnderwaterProgressBar {
  std::string id;
  int gameId = 0;
  float breakerBarPercent = 0;
  bool isCompletedProgressBar = false;
  int underwaterSpinsLeft = 0, multiplierBarValue = 0;
  float multiplierBarPercent = 0;
  int underwaterMultiplier = 0;
  bool isUnderwater = false, isUnderwaterEnd = false, isUnderwaterWin = false;
  std::int64_t maxBetUnderwater = 0;
  std::optional<bool> forceNewBets;
  BOOST_DESCRIBE_CLASS(UnderwaterProgressBar, (),
                       (id, gameId, breakerBarPercent, isCompletedProgressBar, underwaterSpinsLeft, multiplierBarValue,
                        multiplierBarPercent, underwaterMultiplier, isUnderwater, isUnderwaterEnd, isUnderwaterWin,
                        maxBetUnderwater, forceNewBets),
                       (), ())
};

struct FuPotBonusGame {
  Guid id;
  int gameId = 0;
  int count = 0;  // coins in the pot
  BOOST_DESCRIBE_CLASS(FuPotBonusGame, (), (id, gameId, count), (), ())
};

// One symbol over a block of cells.
struct SpreadSymbolData {
  int symbol = 0;
  Shared<PositionData> startPosition, endPosition;  // top left, bottom right
  BOOST_DESCRIBE_CLASS(SpreadSymbolData, (), (symbol, startPosition, endPosition), (), ())
};

struct HotZoneData {
  Shared<PositionData> startPosition, endPosition;  // top left, bottom right
  int hotZoneMultiplier = 0;
  bool isRedHotZone = false;
  std::vector<ExtendedWinTable> redHotZoneDataArray;
  BOOST_DESCRIBE_CLASS(HotZoneData, (),
                       (startPosition, endPosition, hotZoneMultiplier, isRedHotZone, redHotZoneDataArray), (), ())
};

struct RoyalMatchSymbolLocationData {
  int rowIndex = 0, columnIndex = 0;
  Cell At() const { return {rowIndex, columnIndex}; }
  BOOST_DESCRIBE_CLASS(RoyalMatchSymbolLocationData, (), (rowIndex, columnIndex), (), ())
};
struct ReplacedRowsObject {
  std::vector<RoyalMatchSymbolLocationData> locations;
  BOOST_DESCRIBE_CLASS(ReplacedRowsObject, (), (locations), (), ())
};

struct BeltData {
  std::vector<int> currentBeltSymbolArray, symbolArray, newSymbolArrayFS;
  int nextBeltSymbol = 0;
  BOOST_DESCRIBE_CLASS(BeltData, (), (currentBeltSymbolArray, symbolArray, newSymbolArrayFS, nextBeltSymbol), (), ())
};
struct BeltResult {
  std::int64_t totalWin = 0;
  int multiple = 0;
  bool isMultiple = false;
  int gorillaIndex = 0;  // a reel
  BOOST_DESCRIBE_CLASS(BeltResult, (), (totalWin, multiple, isMultiple, gorillaIndex), (), ())
};

struct LongSymbol {
  int number = 0;
  int position = 0;  // its first row
  int length = 0;
  bool isWild = false;
  BOOST_DESCRIBE_CLASS(LongSymbol, (), (number, position, length, isWild), (), ())
};

struct WinLineTypeCalculation {
  int symbolNumber = 0, count = 0;
  std::string name;
  BOOST_DESCRIBE_CLASS(WinLineTypeCalculation, (), (symbolNumber, count, name), (), ())
};

}  // namespace objectLogic
