// The plain records that the parts of a machine share: what a spin has won, and what a scene says of its symbols.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "core/Names.h"
#include "engine/platform/Sound.h"
#include "records/slots/Cells.h"

BOOST_DEFINE_ENUM_CLASS(SetsType, normal, scatter, bonus, jackpot, wild)

// ---- Wins

struct SlotWinSpin {
  std::int64_t totalWon = 0;
  std::string totalWonStr;            // the server's text, for big numbers
  std::int64_t totalWonAdjusted = 0;  // what the end of the spin is told
  bool isJackpotWin = false;
};

// One line that pays.
struct SlotWinData {
  explicit SlotWinData(int line = 0) : lineNumber(line) {}
  void setPaid(int pay) {
    paid = pay;
    readout = std::to_string(matches) + " " + setName + " pays " + std::to_string(pay);
  }

  int lineNumber;
  std::int64_t paid = 0;
  int matches = 0;
  SetsType setType = SetsType::normal;
  int setIndex = 0;
  std::string setName;
  std::string readout;  // for the remarks line
  std::vector<Ref<Object>> symbols;
  std::vector<objectLogic::WinPosition> winPositions;
};

struct SlotScatterHitData {
  explicit SlotScatterHitData(int reelIndex = 0) : reel(reelIndex) {}

  bool wasAnticipating = false;
  int reel;
  int hits = 0;
  SetsType setType = SetsType::normal;
  int setIndex = 0;
  std::string setName;
  Ref<Object> symbol;
};

// What the big-win pop-ups show.
struct BigWinData {
  std::int64_t lastTSE = 0;  // the server's stamp on the spin's answer
  std::int64_t winAmount = 0;
  bool isFromFreeSpins = false;
  std::int64_t totalBet = 0;
};

// What the pop-ups at the end of free spins show.
struct FreeSpinsSummary {
  int totalSpins = 0;
  std::int64_t totalWinAmount = 0;
  std::string totalWinAmountStr;  // for big numbers: shown in place of the count
  int slotId = 0;
};

// ---- What a machine's scene fills in

BOOST_DEFINE_ENUM_CLASS(LinkPosition, Top, Mid, Bottom)

BOOST_DEFINE_ENUM_CLASS(SymbolAnimationType, anim, tweenIn, tweenOut, fade, layered, tint, none, childAnim)

struct SlotSymbolInfo {
  std::vector<Ref<Object>> linkedSymbol;
  bool active = true;
  int link = 0;
  std::string linkName;
  bool linked = false;
  LinkPosition linkPosition = LinkPosition::Top;
  bool isWild = false;
  int clampPerReel = 0, clampTotal = 0;  // it appears at most so often on one reel, and on all
  int symbolIndex = 0;
  bool perReelFrequency = false, perReelFreeSpinsFrequency = false;
  SymbolAnimationType animType = SymbolAnimationType::anim;
  bool isSticky = false, isLong = false, isEmpty = false;
  BOOST_DESCRIBE_CLASS(SlotSymbolInfo, (),
                       (linkedSymbol, active, link, linkName, linked, linkPosition, isWild, clampPerReel, clampTotal,
                        symbolIndex, perReelFrequency, perReelFreeSpinsFrequency, animType, isSticky, isLong, isEmpty),
                       (), ())
};

// How often a symbol passes by on each reel.
struct FrequencyWrapper {
  FrequencyWrapper() = default;
  explicit FrequencyWrapper(int numberOfReels) : freq(static_cast<size_t>(numberOfReels), 1) {}
  std::vector<int> freq;
  BOOST_DESCRIBE_CLASS(FrequencyWrapper, (), (freq), (), ())
};

// Symbols that pay together.
struct SetsWrapper {
  SetsType typeofSet = SetsType::normal;
  std::vector<int> symbols;
  int scatterCount = 0;
  bool allowWilds = true;
  BOOST_DESCRIBE_CLASS(SetsWrapper, (), (typeofSet, symbols, scatterCount, allowWilds), (), ())
};

// What a set pays for one match, two matches, and so on.
struct PaysWrapper {
  std::vector<std::int64_t> pays;
  std::vector<bool> anticipate;  // the following reels, after so many matches
  SoundClipPtr paySound, anticipationSound;
  BOOST_DESCRIBE_CLASS(PaysWrapper, (), (pays, anticipate, paySound, anticipationSound), (), ())
};

// A pay line: its row on each reel.
struct LinesWrapper {
  std::vector<int> positions;
  BOOST_DESCRIBE_CLASS(LinesWrapper, (), (positions), (), ())
};

struct SymbolParam {
  int value = 0;
  bool isAnim = false;
  BOOST_DESCRIBE_CLASS(SymbolParam, (), (value, isAnim), (), ())
};
