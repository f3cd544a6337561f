// The steps of a bonus round: picks, re-spins, wheels, and the choice of free spins.
#pragma once

#include "records/convertableObjects.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/SlotResumeRecords.h"

namespace objectLogic {

// The constructors that take a game also fill slotsFeatureKey from the running machine. A request
// made with the default constructor has no key until someone sets it.
struct SlotsBonusGameRequest : convertableObjects {
  std::string slotsFeatureKey, storyId;
  int gameId = 0;
  // The member starts at 0, which counts as a pick, while the constructor below passes -1 unless
  // told otherwise. A default-made request that picks nothing therefore has to be set to -1 by
  // hand.
  int selectedId = 0;  // -1: nothing is picked
  bool isFirstRow = false;

  SlotsBonusGameRequest() = default;
  explicit SlotsBonusGameRequest(int gameId, int selectedId = -1, bool isFirstRow = false);
  SlotsBonusGameRequest(std::string storyId, int gameId);
  // The description lists the members by hand. A field added above but not here compiles, yet code
  // that walks the description will not see it.
  BOOST_DESCRIBE_CLASS(SlotsBonusGameRequest, (convertableObjects),
                       (slotsFeatureKey, storyId, gameId, selectedId, isFirstRow), (), ())
};

// ---- Picks: "slot/slots_bonus_game" ----

struct BonusGameRevealed {
  int value = 0;
  bool revealed = false;
  bool qualified = false;  // counts for the player's bet
  int index = 0;
  BOOST_DESCRIBE_CLASS(BonusGameRevealed, (), (value, revealed, qualified, index), (), ())
};

// Differs only by its capital from personalJackpot, the record used for resetJackpot below. The
// two are separate types.
struct PersonalJackpot {
  int value = 0;  // of the options that win it
  std::int64_t totalWin = 0;
  std::string totalWinStr;
  BOOST_DESCRIBE_CLASS(PersonalJackpot, (), (value, totalWin, totalWinStr), (), ())
};

// Picks and battle steps share this record, so fields that belong to the other kind keep their
// defaults. CoinsOf takes the balance from newTotal and voraCoinsStr, and turns to totalAmount
// only when a battle has ended without one.
struct SlotsBonusGameResponse : convertableObjects {
  std::int64_t winAmount = 0;  // of this pick
  int selectedId = 0;
  std::int64_t currentGameAmount = 0;        // of the round so far
  std::int64_t newTotal = 0;                 // the balance after the round
  // Test for -1 before testing for a blank, since -1 is also below 1. In {500, -1, 0} the first
  // box held 500, the second was picked and the third is blank.
  std::vector<std::int64_t> winningAmounts;  // of all boxes, at the end: -1 is the picked one, below 1 a blank
  std::int64_t bet = 0, multiplier = 0;
  int index = 0;
  std::vector<BonusGameRevealed> revealed;
  // Not the same flag as `completed` below, which is the one that CoinsOf reads.
  bool isCompleted = false;
  int jackpotIndexWin = 0;
  std::vector<PersonalJackpot> personalJackpot;
  std::int64_t totalWin = 0;
  std::string voraCoinsStr;
  std::int64_t voraCoinsQuintillion = 0;
  std::string totalWinStr;
  // The full name is needed because the member personalJackpot above hides the type of the same
  // name inside this struct.
  Shared<::objectLogic::personalJackpot> resetJackpot;
  int gameID = 0;
  // A step of a battle.
  int type = 0;  // who was hit
  // Optional, so that a step without a start can be told from one that starts at 0.
  std::optional<int> startIndex;
  std::int64_t amount = 0, totalAmount = 0;
  std::string totalAmountStr;
  int freeSpinAmount = 0, freeSpinType = 0;
  float left = 0, right = 0;  // life, in percent
  bool completed = false;
  BOOST_DESCRIBE_CLASS(SlotsBonusGameResponse, (convertableObjects),
                       (winAmount, selectedId, currentGameAmount, newTotal, winningAmounts, bet, multiplier, index,
                        revealed, isCompleted, jackpotIndexWin, personalJackpot, totalWin, voraCoinsStr,
                        voraCoinsQuintillion, totalWinStr, resetJackpot, gameID, type, startIndex, amount, totalAmount,
                        totalAmountStr, freeSpinAmount, freeSpinType, left, right, completed),
                       (), ())
};

// The base is named in the description too, so the shared step fields are described along with
// these three.
struct AODBattleResponse : SlotsBonusGameResponse {
  int lifeGood = 0, lifeEvil = 0;
  std::int64_t currentAmount = 0;
  BOOST_DESCRIBE_CLASS(AODBattleResponse, (SlotsBonusGameResponse), (lifeGood, lifeEvil, currentAmount), (), ())
};
struct Combination {
  int type = 0, coins = 0;
  BOOST_DESCRIBE_CLASS(Combination, (), (type, coins), (), ())
};
// currentAmount is declared here and in AODBattleResponse, not in the base, so code that holds
// only a SlotsBonusGameResponse cannot reach it.
struct AODTOCLResponse : SlotsBonusGameResponse {
  std::int64_t currentAmount = 0;
  int picks = 0, totalPicks = 0;
  std::vector<Combination> combinations;
  BOOST_DESCRIBE_CLASS(AODTOCLResponse, (SlotsBonusGameResponse), (currentAmount, picks, totalPicks, combinations), (),
                       ())
};
// Adds no fields; it is a type of its own so that it can be registered under its own name.
struct BattleBonusGame : SlotsBonusGameResponse {
  BOOST_DESCRIBE_CLASS(BattleBonusGame, (SlotsBonusGameResponse), (), (), ())
};

// ---- Re-spins and wheels: "slot/spin_bonus_selector_reel" ----

struct SymbolItem {
  // The description keeps these names exactly as spelled, capitals included, so renaming a member
  // also renames it there.
  int Symbol = 0, Index = 0, Amount = 0, OptionId = 0, Weight = 0;
  BOOST_DESCRIBE_CLASS(SymbolItem, (), (Symbol, Index, Amount, OptionId, Weight), (), ())
};

struct AggsOption {
  int type = 0, minMultiple = 0, maxMultiple = 0, picks = 0;
  std::vector<int> dragonMultiple;
  BOOST_DESCRIBE_CLASS(AggsOption, (), (type, minMultiple, maxMultiple, picks, dragonMultiple), (), ())
};

struct WheelWedgePrize {
  float toValue = 0, multi = 0;
  BOOST_DESCRIBE_CLASS(WheelWedgePrize, (), (toValue, multi), (), ())
};
struct WheelOfFortuneWin {
  // Starts at 0, so a 0 alone does not prove that a wedge was sent.
  int uiIndex = 0;  // the wedge
  Shared<WheelWedgePrize> prize;
  BOOST_DESCRIBE_CLASS(WheelOfFortuneWin, (), (uiIndex, prize), (), ())
};

// Carries the state of a re-spin or wheel bonus after one step. Its end is flagged by isComplete,
// and `type` is text here, while SlotsBonusGameResponse uses isCompleted and a number.
struct SlotsBonusGameSelectionResponse : convertableObjects {
  float deg = 0;
  int gameID = 0;
  Shared<SymbolItem> symbolItem;
  int selectedId = 0;
  int freeSpinAmount = 0, freeSpinType = 0, freeSpinsMultiplier = 0;
  std::string type;
  std::int64_t totalWin = 0;  // so far
  std::string totalWinStr;
  Shared<::objectLogic::personalJackpot> personalJackpot, resetJackpot;
  // Read the cells through At(), because their positions are stored crosswise. A position with col
  // 2 and row 4 means row 2 on reel 4.
  std::vector<WinTable> winTable;
  int spinCount = 0;  // re-spins left
  Grid<int> finalSymbol;
  int multiplier = 0;
  std::vector<std::int64_t> respinCoinsMultipleArray;  // for coins that the table lacks
  bool isComplete = false;
  std::int64_t grandJackpotWin = 0;
  std::string grandJackpotWinStr;
  std::int64_t totalVoraCoins = 0;  // the balance after the bonus
  std::string voraCoinsStr;
  std::int64_t voraCoinsQuintillion = 0;
  // Already contained in totalVoraCoins, so it must not be added again. A balance of 1000 and a
  // bonus of 200 arrive as a total of 1200 and a delta of 200.
  std::int64_t deltaVoraCoins = 0;  // what the bonus added to it
  std::string deltaVoraCoinsStr;
  std::vector<AggsOption> aggsOptions;
  std::vector<int> players;
  std::vector<std::vector<int>> symbolsForRespinLinkGame;  // those that stay for the next re-spin
  std::vector<std::vector<int>> winningSymbols;            // those that began the bonus
  // Nested lists may differ in length, unlike the rows of finalSymbol. GridOf turns such lists
  // into a grid and pads the short ones.
  std::vector<std::vector<int>> _aFinalSymbolCombo, _aFinalSymbolComboUI;
  Shared<IsFreeSpins> isFreeSpins;
  int _amountOfScatterSymbols = 0, scattersCounter = 0, isFreeSpinsWin = 0;
  std::vector<WinningLine> _aWinningLine;
  int amountOfBonusGameSymbols = 0;
  Shared<WheelOfFortuneWin> wheelOfFortuneWin;
  std::int64_t deltaVoraCoinsSum = 0;
  std::string deltaVoraCoinsSumStr;
  BOOST_DESCRIBE_CLASS(SlotsBonusGameSelectionResponse, (convertableObjects),
                       (deg, gameID, symbolItem, selectedId, freeSpinAmount, freeSpinType, freeSpinsMultiplier, type,
                        totalWin, totalWinStr, personalJackpot, resetJackpot, winTable, spinCount, finalSymbol,
                        multiplier, respinCoinsMultipleArray, isComplete, grandJackpotWin, grandJackpotWinStr,
                        totalVoraCoins, voraCoinsStr, voraCoinsQuintillion, deltaVoraCoins, deltaVoraCoinsStr,
                        aggsOptions, players, symbolsForRespinLinkGame, winningSymbols, _aFinalSymbolCombo,
                        _aFinalSymbolComboUI, isFreeSpins, _amountOfScatterSymbols, scattersCounter, isFreeSpinsWin,
                        _aWinningLine, amountOfBonusGameSymbols, wheelOfFortuneWin, deltaVoraCoinsSum,
                        deltaVoraCoinsSumStr),
                       (), ())
};

// ---- The choice of free spins: "slot/start_free_spins_selection" ----

struct freeSpinsSelectRequest : convertableObjects {
  int gameId = 0, selectedId = 0;

  // Has to be asked for, since the constructor below would otherwise suppress it.
  freeSpinsSelectRequest() = default;
  // Both arguments are plain ints, so the compiler will not notice if they are swapped: the game
  // comes first.
  freeSpinsSelectRequest(int gameId, int selectedId) : gameId(gameId), selectedId(selectedId) {}
  BOOST_DESCRIBE_CLASS(freeSpinsSelectRequest, (convertableObjects), (gameId, selectedId), (), ())
};
struct freeSpinsSelectResponse : convertableObjects {
  int freeSpinsNumber = 0;
  BOOST_DESCRIBE_CLASS(freeSpinsSelectResponse, (convertableObjects), (freeSpinsNumber), (), ())
};

// ---- The wheel of a full progress bar: "slot/slots_progress_bar_spin" ----

struct LeprechaunWheelResponse : convertableObjects {
  int deg = 0, winMultiplier = 0, remainingSpins = 0;
  // Only totalVoraCoins, together with voraCoinsStr, goes into the reported money. totalWin is not
  // reported as a separate win.
  std::int64_t totalWin = 0, totalVoraCoins = 0;
  std::string voraCoinsStr;
  std::int64_t voraCoinsQuintillion = 0;
  std::string totalWinStr;
  BOOST_DESCRIBE_CLASS(LeprechaunWheelResponse, (convertableObjects),
                       (deg, winMultiplier, remainingSpins, totalWin, totalVoraCoins, voraCoinsStr,
                        voraCoinsQuintillion, totalWinStr),
                       (), ())
};

}  // namespace objectLogic
