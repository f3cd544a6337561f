// One spin: what the game asks, and the answer that decides all that it shows.
#pragma once

#include "records/convertableObjects.h"
#include "records/slots/BetWeights.h"
#include "records/slots/MachineFeatureRecords.h"

namespace Vora::Clubs {
struct ClubInfo;
}

namespace objectLogic {

struct LevelInfo;
struct personalJackpot;
struct personalJackpotClassicWin;
struct RetentionChestData;
struct SlotsBonusGameSelectionResponse;

struct SpinRequest : convertableObjects {
  static constexpr int LastOldMachine = 1155;  // later ones are of the redesign
  int lastLine = 0;                            // how many lines the machine has
  double totalPay = 0;
  int gameId = 0;
  bool isHybrid = false, isTutorial = false;
  int betIndex = 0;
  std::int64_t userTodayWinsRecord = 0;
  bool isFreeSpins = false;
  int userClub = 0;
  std::string slotsFeatureKey;  // the room: "", "highRollerRoom", "loungeRoom" or "tr"
  bool isSpinRedesign = false, isUnderwaterSpin = false;

  SpinRequest() = default;
  SpinRequest(int gameId, int lines, double bet, bool isFreeSpins, bool isTutorial, std::string slotsFeatureKey,
              bool isUnderwaterSpin, bool isSpinRedesign);
  BOOST_DESCRIBE_CLASS(SpinRequest, (convertableObjects),
                       (lastLine, totalPay, gameId, isHybrid, isTutorial, betIndex, userTodayWinsRecord, isFreeSpins,
                        userClub, slotsFeatureKey, isSpinRedesign, isUnderwaterSpin),
                       (), ())
};

struct UserLevel {
  std::int64_t experiencePoints = 0;
  int levelNumber = 0, vipPoints = 0;
  double experiencePercent = 0;
  BOOST_DESCRIBE_CLASS(UserLevel, (), (experiencePoints, levelNumber, vipPoints, experiencePercent), (), ())
};

struct TierInfo {
  int userLevel = 0;
  bool isNewTier = false;
  int nextNewTierLevel = 0;
  BOOST_DESCRIBE_CLASS(TierInfo, (), (userLevel, isNewTier, nextNewTierLevel), (), ())
};

// What a spin did for the player's level, piggy bank and club.
struct ScoreResult {
  Shared<TierInfo> tierInfo;
  Shared<UserLevel> userLevel;
  Shared<LevelInfo> levelInfo;  // of a new level
  bool multiXp = false, isNewLevel = false;
  std::int64_t piggyAmount = 0;
  bool piggyMaxedOut = false, piggyMaxedOutFirstTime = false;
  std::int64_t iCurrMoney = 0;  // the balance after a new club has paid
  bool isShowLevelUpPopup = false;
  std::vector<std::string> uiRestrictions, unlockedRestrictions;
  Shared<Vora::Clubs::ClubInfo> club;
  std::string voraCoinsStr;
  std::int64_t iCurrMoneyQuintillion = 0;
  std::string totalWinStr;
  BOOST_DESCRIBE_CLASS(ScoreResult, (),
                       (tierInfo, userLevel, levelInfo, multiXp, isNewLevel, piggyAmount, piggyMaxedOut,
                        piggyMaxedOutFirstTime, iCurrMoney, isShowLevelUpPopup, uiRestrictions, unlockedRestrictions,
                        club, voraCoinsStr, iCurrMoneyQuintillion, totalWinStr),
                       (), ())
};

struct SlotHuntSpinData {
  int countOfHuntItems = 0;
  std::vector<Position> coordinates;
  BOOST_DESCRIBE_CLASS(SlotHuntSpinData, (), (countOfHuntItems, coordinates), (), ())
};

// The balance at each moment of a spin.
struct SpinBalances {
  std::int64_t iMoneyBeforeWin = 0;  // after the bet. 0: the bet was not covered; below 0: leave the balance alone
  std::int64_t iMoneyCurrent = 0;    // after the win; below 0 and without a text: leave it alone
  std::int64_t iMoneyCurrentQuintillion = 0;
  std::string iMoneyBeforeWinStr, voraCoinsStr, voraCoinsStrBeforeJackpot, voraCoinsStrAfterJackpot,
      levelUpVoraCoinsStr;
  BOOST_DESCRIBE_CLASS(SpinBalances, (),
                       (iMoneyBeforeWin, iMoneyCurrent, iMoneyCurrentQuintillion, iMoneyBeforeWinStr, voraCoinsStr,
                        voraCoinsStrBeforeJackpot, voraCoinsStrAfterJackpot, levelUpVoraCoinsStr),
                       (), ())
};

// What only some machines have.
struct SpinSpecialties {
  std::vector<WinningLine> aWinningLineFS;  // of a second grid that plays inside the spin
  std::vector<std::vector<int>> aFinalSymbolCombo_fs;
  std::optional<std::vector<int>> tableIndexWild;  // reels that are wild in the next spin; none: as in the game data
  Shared<SpreadSymbolData> hugeSymbolUI;
  Shared<HotZoneData> hotZoneData;
  Grid<int> randomWilds;     // a row for each: its row, its reel
  int randomWildsReels = 0;  // below 0: none to wait for
  std::vector<Grid<int>> randomWildsBig;
  Grid<int> cRandomWilds;
  int randomWildTypes = 0;
  Shared<Position> randomWildLocation;
  Shared<ProgressBar> progressBar;
  Shared<UnderwaterProgressBar> underwaterProgressBar;
  std::vector<std::vector<LongSymbol>> longSymbols;  // by reel
  Shared<FuPotBonusGame> fuPotBonusGame;
  std::vector<std::int64_t> respinCoinsMultipleArray;  // for coins that no table lists
  Shared<SlotsBonusGameSelectionResponse> reSpinBonusGame;
  int nextTableIndex = 0;
  std::vector<WinTable> onCollect;
  Shared<BeltData> beltData;
  Shared<BeltResult> beltResult;
  std::vector<WinLineTypeCalculation> winLineTypeCalculation;
  std::vector<ReplacedRowsObject> replacedRows;
  std::vector<ExtendedWinTable> winTableWithoutBonus;  // coins that pay in the spin itself
  BOOST_DESCRIBE_CLASS(SpinSpecialties, (),
                       (aWinningLineFS, aFinalSymbolCombo_fs, tableIndexWild, hugeSymbolUI, hotZoneData, randomWilds,
                        randomWildsReels, randomWildsBig, cRandomWilds, randomWildTypes, randomWildLocation,
                        progressBar, underwaterProgressBar, longSymbols, fuPotBonusGame, respinCoinsMultipleArray,
                        reSpinBonusGame, nextTableIndex, onCollect, beltData, beltResult, winLineTypeCalculation,
                        replacedRows, winTableWithoutBonus),
                       (), ())
};

struct SpinResponse : convertableObjects, SpinBalances, SpinSpecialties, BetWeights {
  Grid<int> finalSymbol;    // (row, reel)
  Grid<int> finalSymbolUI;  // shown instead, unless empty
  std::vector<WinningLine> winningLine;
  std::int64_t totalWin = 0;
  std::string totalWinStr;
  bool isBigWin = false, isFiveOfAKind = false;

  int isFreeSpinsWin = 0;   // above 0: this spin won some
  int freeSpinsNumber = 0;  // left
  std::int64_t freeSpinsTotalWins = 0;
  std::string freeSpinsTotalWinsStr;
  int freeSpinsTotalWinsCounter = 0;  // played
  std::vector<SpecialSymbol> freeSpinsCombo, bonusGameCombo;
  bool isBonusGameWin = false;

  bool isJackpotWin = false;  // the progressive one
  std::int64_t jackpotWinAmount = 0;
  Json jackpots;
  Shared<::objectLogic::personalJackpot> personalJackpot, linkJackpot;
  Shared<::objectLogic::personalJackpotClassicWin> personalJackpotClassicWin;

  Shared<ScoreResult> scoreResult;
  std::vector<double> betOptions;  // new ones, unless empty
  int defualtBetIndex = 0;
  Shared<SlotHuntSpinData> slotsHuntItems;
  Shared<RetentionChestData> retentionBoxChest;
  bool shouldAuthorizeNotifications = false;
  int spinCounter = 0, voraPrize = 0;

  const Grid<int>& ShownGrid() const { return finalSymbolUI.IsEmpty() ? finalSymbol : finalSymbolUI; }
  bool IsWin() const { return totalWin > 0 || !totalWinStr.empty(); }
  // The step of a re-spin bonus as a spin that the reels can stop on. It leaves the balance alone.
  static std::shared_ptr<SpinResponse> OfReSpin(Shared<SlotsBonusGameSelectionResponse> step);
  BOOST_DESCRIBE_CLASS(SpinResponse, (convertableObjects, SpinBalances, SpinSpecialties, BetWeights),
                       (finalSymbol, finalSymbolUI, winningLine, totalWin, totalWinStr, isBigWin, isFiveOfAKind,
                        isFreeSpinsWin, freeSpinsNumber, freeSpinsTotalWins, freeSpinsTotalWinsStr,
                        freeSpinsTotalWinsCounter, freeSpinsCombo, bonusGameCombo, isBonusGameWin, isJackpotWin,
                        jackpotWinAmount, jackpots, personalJackpot, linkJackpot, personalJackpotClassicWin,
                        scoreResult, betOptions, defualtBetIndex, slotsHuntItems, retentionBoxChest,
                        shouldAuthorizeNotifications, spinCounter, voraPrize),
                       (), ())
};

}  // namespace objectLogic
