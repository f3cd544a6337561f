// What the server fixes for one visit to a machine: bets, lines, pays, meters, and what was left unfinished.
#pragma once

#include "records/convertableObjects.h"
#include "records/slots/BetWeights.h"
#include "records/slots/ClientData.h"
#include "records/slots/JackpotRecords.h"
#include "records/slots/MachineFeatureRecords.h"
#include "records/slots/SlotResumeRecords.h"

namespace BoosterUtils {
// Declared by name only, because the response holds them through Shared. Code that looks inside
// them needs their full definitions.
struct AlbumBooster;
struct MiniGameBooster;
}  // namespace BoosterUtils

namespace objectLogic {

struct SlotsInitGameRequest : convertableObjects {
  int gameId = 0;
  // Not filled by the constructor, unlike the key of SlotsBonusGameRequest, so the caller has to
  // set it.
  std::string slotsFeatureKey;

  // The default argument makes this the default constructor as well, and explicit keeps a bare int
  // from turning into a request.
  explicit SlotsInitGameRequest(int gameId = 0) : gameId(gameId) {}
  BOOST_DESCRIBE_CLASS(SlotsInitGameRequest, (convertableObjects), (gameId, slotsFeatureKey), (), ())
};

struct PayList {
  std::int64_t pay = 0;
  // Three matching symbols are stored as 2. WinningLine::num_win counts the symbols themselves, so
  // take one off before comparing the two.
  int occur = 0;  // matching symbols, less one
  BOOST_DESCRIBE_CLASS(PayList, (), (pay, occur), (), ())
};
struct PayTableList {
  // Look an entry up by this number and not by its place in the list, as nothing here ties the two
  // together.
  int num = 0;  // the symbol
  std::vector<PayList> payList;
  BOOST_DESCRIBE_CLASS(PayTableList, (), (num, payList), (), ())
};

struct WheelWedge {
  bool isJackpot = false;
  // A wedge with 2.5 pays 2500 on a total bet of 1000.
  float multi = 0;  // of the total bet
  BOOST_DESCRIBE_CLASS(WheelWedge, (), (isJackpot, multi), (), ())
};

struct BetOption {
  int index = 0;
  std::int64_t totalBet = 0;
  BOOST_DESCRIBE_CLASS(BetOption, (), (index, totalBet), (), ())
};
struct SpecialBetOptions {
  std::vector<BetOption> betOptions;
  // The spelling differs from selectedIndex in SlotsChangeBetRequest, and the description repeats
  // it, so a rename has to change both places.
  int selctedIndex = 0;
  bool fromLoad = false;  // the choice opened by itself, at the start
  BOOST_DESCRIBE_CLASS(SpecialBetOptions, (), (betOptions, selctedIndex, fromLoad), (), ())
};
struct SlotsChangeBetRequest : convertableObjects {
  int gameId = 0, selectedIndex = 0;

  explicit SlotsChangeBetRequest(int gameId = 0, int selectedIndex = 0)
      : gameId(gameId), selectedIndex(selectedIndex) {}
  BOOST_DESCRIBE_CLASS(SlotsChangeBetRequest, (convertableObjects), (gameId, selectedIndex), (), ())
};

// Outcomes that a developer may ask for.
struct ScriptedSpin {
  int id = 0;
  std::string name;
  BOOST_DESCRIBE_CLASS(ScriptedSpin, (), (id, name), (), ())
};
struct adminScriptedSpins {
  std::vector<ScriptedSpin> scriptedSpins;
  BOOST_DESCRIBE_CLASS(adminScriptedSpins, (), (scriptedSpins), (), ())
};
struct adminScriptedSpinsReq : convertableObjects {
  // Text, although ScriptedSpin::id is a number, so an id has to be converted before it is put
  // here.
  std::string selectedId;  // "-1": none
  int gameId = 0;
  BOOST_DESCRIBE_CLASS(adminScriptedSpinsReq, (convertableObjects), (selectedId, gameId), (), ())
};

// The bet weights are a base and not a member, so their fields are read directly from the
// response. The description names both bases, which keeps the inherited fields described without
// listing them again.
struct SlotsInitGameResponse : convertableObjects, BetWeights {
  int gameId = 0, tournamentGameId = 0;
  // Doubles, while the qualifying bets are 64-bit integers, so a comparison between them converts
  // the integer.
  std::vector<double> betOptions;
  int defualtBetIndex = 0, linesNum = 0;
  std::vector<std::vector<WinPosition>> winningLines;  // the cells of each line; empty: lines aren't drawn
  std::vector<PayTableList> payTableList, payTableListFS;
  std::vector<std::vector<int>> customReels;
  std::vector<int> s_aRandSymbols;
  std::vector<int> wildCols;
  // A list that was sent but is empty still replaces wildCols and leaves no wild reels. Only a
  // missing one lets wildCols count.
  std::optional<std::vector<int>> tableIndexWild;  // in place of wildCols
  Shared<ClientData> clientData;
  // The leading scope is needed because the member takes the name of its own type; personalJackpot
  // below does the same.
  Shared<::objectLogic::adminScriptedSpins> adminScriptedSpins;

  // Despite their names, this and isFreeSpins are records with the state to resume, not flags.
  Shared<IsBonusGame> isBonusGame;  // left unfinished
  Shared<IsFreeSpins> isFreeSpins;

  Shared<JackPot> jackPot;
  Shared<::objectLogic::personalJackpot> personalJackpot;
  Shared<LinkJackpot> linkJackpot;
  std::int64_t jackpotMinBet = 0;
  // With {100, 500}, a bet of 300 meets the minimum of the first jackpot but not of the second.
  std::vector<std::int64_t> minBetQualifiedArray;  // of each jackpot, the lowest first
  std::vector<StaticJackpotsMultiplier> staticJackpotsMultipliers;

  Shared<ProgressBar> progressBar;
  Shared<UnderwaterProgressBar> underwaterProgressBar;
  Shared<FuPotBonusGame> fuPotBonusGame;
  Shared<SpecialBetOptions> specialBetOptions;
  std::vector<int> beltSymbols;
  std::int64_t beltBet = 0;  // the one that brought them, in total; 0: the one that the machine opens with
  std::vector<WheelWedge> wheelOfFortune;
  std::vector<ReplacedRowsObject> replacedRows;

  std::vector<std::int64_t> qualifiedForMiniGamesKeys, qualifiedForCollectionModelsItems, slotsHuntQualifiedBets;
  // Paired by index with the ascending bets, so both lists must keep the same length and order.
  // With bets {100, 500, 1000} and envelopes {1, 2, 3}, a bet of 700 gets as far as index 1, whose
  // envelope is 2.
  std::vector<int> albumsQualifiedEnvelopes;  // one for each of albumsQulifiedBets
  Shared<BoosterUtils::MiniGameBooster> miniGameBoosterData;
  Shared<BoosterUtils::AlbumBooster> albumBoosterData;

  // Sent, and of no use to the game.
  std::string numOfSymbols, wildSymbol, freeSpinSymbol, bonusGameSymbol, coinValue, minBet, maxBet;
  int slotsDefaultBetMultiple = 0;
  bool isWildFreeSpinsOnly = false;
  std::vector<std::int64_t> bets;
  BOOST_DESCRIBE_CLASS(SlotsInitGameResponse, (convertableObjects, BetWeights),
                       (gameId, tournamentGameId, betOptions, defualtBetIndex, linesNum, winningLines, payTableList,
                        payTableListFS, customReels, s_aRandSymbols, wildCols, tableIndexWild, clientData,
                        adminScriptedSpins, isBonusGame, isFreeSpins, jackPot, personalJackpot, linkJackpot,
                        jackpotMinBet, minBetQualifiedArray, staticJackpotsMultipliers, progressBar,
                        underwaterProgressBar, fuPotBonusGame, specialBetOptions, beltSymbols, beltBet, wheelOfFortune,
                        replacedRows, qualifiedForMiniGamesKeys, qualifiedForCollectionModelsItems,
                        slotsHuntQualifiedBets, albumsQualifiedEnvelopes, miniGameBoosterData, albumBoosterData,
                        numOfSymbols, wildSymbol, freeSpinSymbol, bonusGameSymbol, coinValue, minBet, maxBet,
                        slotsDefaultBetMultiple, isWildFreeSpinsOnly, bets),
                       (), ())
};

}  // namespace objectLogic
