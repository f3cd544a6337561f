// All that a machine's scene says about its Slot. Every reference may be left out.
#pragma once

#include "core/Names.h"
#include "engine/content/Designed.h"
#include "engine/drawing/Graphic.h"
#include "engine/motion/Ease.h"
#include "engine/text/Text.h"
#include "slots/engine/RNGManager.h"
#include "slots/engine/SlotKitData.h"

// The rule for one kind of special symbol.
struct ScatterConfig {
  int MinValue = 0;                      // after so many have landed, the following reels anticipate
  std::vector<bool> ReelsParticipating;  // from the left
  bool SpecificRows = false;             // only those on the machine's participating rows count
  bool SingleRow = false;                // wilds: only on the last of these rows

  bool TakesPart(int reelKey) const;
  int CountReelsFrom(int reelKey) const;
  BOOST_DESCRIBE_CLASS(ScatterConfig, (), (MinValue, ReelsParticipating, SpecificRows, SingleRow), (), ())
};

namespace slotkit {

// One entry of the bet table.
struct BetsWrapper {
  double value = 0;  // on each line
  bool canBet = true;
};

// How the machine's designer left the setup tool. The game doesn't read it.
struct SaveEditor {
  bool autoCompute = false;
  float returnPercent = 0;
  std::int64_t returnTotalWon = 0, returnTotalBet = 0;
  std::string returnData;
  int returnPercentItterations = 10000;
  bool showBasicSettingsPanel = false, showSymbolSetupPanel = false, symbolDeclarations = false, showOccurences = false;
  bool showSymbolSetsPanel = false, showLinesSetupPanel = false, showReturnPanel = false, showNotificationsPanel = true;
  bool showExtrasPanel = false, showProgressBarPanel = false;
  BOOST_DESCRIBE_CLASS(SaveEditor, (),
                       (autoCompute, returnPercent, returnTotalWon, returnTotalBet, returnData,
                        returnPercentItterations, showBasicSettingsPanel, showSymbolSetupPanel, symbolDeclarations,
                        showOccurences, showSymbolSetsPanel, showLinesSetupPanel, showReturnPanel,
                        showNotificationsPanel, showExtrasPanel, showProgressBarPanel),
                       (), ())
};

}  // namespace slotkit

// The reels: their shape, their symbols and their pace. Lengths are in the machine's own units.
class SlotReelSetup : public Designed {
 public:
  int numberOfReels = 3;
  int reelHeight = 5;  // symbols on a reel: the visible rows and the hidden ones
  int reelIndent = 1;  // hidden at each end; a result lands in the window only with 2
  float horizontalReelPaddingPercent = 0, verticalSymbolPaddingPercent = 0;
  Ref<Object> reelCenter;  // none: the machine's own place
  bool useCenterReelsObj = false;
  Ref<Object> SymbolsMask;  // a rectangle with a Clip: the reels turn inside it

  // By symbol index. The third template gives the size of a cell.
  std::vector<Ref<Object>> symbolPrefabs, symbolBgPrefabs;
  std::vector<SlotSymbolInfo> symbolInfo;
  bool usePool = true;
  bool symbleInit = false;  // the reels begin with the symbols of symbolArray
  std::vector<SymbolParam> symbolArray;
  bool IdexOfAnimate = false;  // some of them move

  // What scrolls by while the reels wait for the server.
  pRNGs activeRNG{};
  bool isClassic = false;  // an empty cell after each symbol
  std::vector<int> symbolFrequencies, symbolFreeSpinsFrequencies;
  std::vector<FrequencyWrapper> reelFrequencies, reelFreeSpinsFrequencies;

  // Seconds.
  float spinTime = 1, spinTimeIncPerReel = 0.5f, spinTimeFastDivider = 2;
  float spinningSpeed = 0.033f;  // of one step
  float easeOutTime = 0.5f;      // of the last one
  Ease reelEase = Ease::OutElastic;
  float autoSpinInterval = 1.5f;

  ScatterConfig FreeSpinsConfig, BonusGameConfig, JackpotGameConfig, WildGameConfig;
  Ref<Object> ReelAnticipationPrefab, ReelAnticipationJackpotPrefab;
  float ReelAnticipationResultTimer = 2;
  float reelAntPosY = 0, reelAntPadX = 0, ReelAnticipationOffsetY = 0;
  Vec2 ReelAnticipationScale;  // none: the effect's own
  Color ReelAnticipationMaterialColor;
  std::shared_ptr<Material> ReelAnticipationMaterial;
  bool IgnoreReelAnticipationSound = false, HandleAnticipationLogicWithinSlot = false;
  bool IgnoreAnticipatorDuringBonusGame = false;

  int reelViewHeight() const { return reelHeight - 2 * reelIndent; }

  BOOST_DESCRIBE_CLASS(
      SlotReelSetup, (Designed),
      (numberOfReels, reelHeight, reelIndent, horizontalReelPaddingPercent, verticalSymbolPaddingPercent, reelCenter,
       useCenterReelsObj, SymbolsMask, symbolPrefabs, symbolBgPrefabs, symbolInfo, usePool, symbleInit, symbolArray,
       IdexOfAnimate, activeRNG, isClassic, symbolFrequencies, symbolFreeSpinsFrequencies, reelFrequencies,
       reelFreeSpinsFrequencies, spinTime, spinTimeIncPerReel, spinTimeFastDivider, spinningSpeed, easeOutTime,
       reelEase, autoSpinInterval, FreeSpinsConfig, BonusGameConfig, JackpotGameConfig, WildGameConfig,
       ReelAnticipationPrefab, ReelAnticipationJackpotPrefab, ReelAnticipationResultTimer, reelAntPosY, reelAntPadX,
       ReelAnticipationOffsetY, ReelAnticipationScale, ReelAnticipationMaterialColor, ReelAnticipationMaterial,
       IgnoreReelAnticipationSound, HandleAnticipationLogicWithinSlot, IgnoreAnticipatorDuringBonusGame),
      (), ())
};

// The game around the reels: how it shows wins, and its pop-ups, backgrounds and sounds.
class SlotSetup : public SlotReelSetup {
 public:
  int gameId = 0;
  bool debugMode = false;
  bool IsScenceStartAnimated = false;  // then the scene calls SetSlotReady when its intro is over
  Ref<Object> Canvas;
  slotkit::SaveEditor edsave;

  // The set at position p belongs to symbol p + 1.
  std::vector<SetsWrapper> symbolSets;
  std::vector<std::string> symbolSetNames;
  std::vector<PaysWrapper> setPays;
  std::vector<LinesWrapper> lines;

  Ref<Object> lineboxPrefab;  // the frame around a paying symbol
  int displayLineBoxes = 0;
  bool useWinFrameInFSOnly = false, playAlwaysAllWins = false, ShowPlayingLinesInController = true;
  bool ShowEnvelopeBet = true;  // a sign beside the reels tells which envelope this bet may win
  Ref<Text> WinMultiplierText;
  bool isSmallText = false;

  int spreadedSymbolNumber = 0;  // in a win it spreads over its reel; 0: none does
  Ref<Object> spreadedSymbolPrefab;
  bool PreventSpreadSymbol = false, PreventSpreadSymbolOnWildColumn = false, IgnoreTableIndexWild = false;
  Ref<Object> ProgressBarFillingSprite;
  int ProgressBarFillingSymbol = 0;
  bool IgnoreBetOptionsChange = false;

  // Templates of pop-ups.
  Ref<Object> CustomBigWin, Paytable, FreeSpins, ReFreeSpins, FreeSpinsEndPopup, BonusGame, Jackpot;
  bool shouldUseNewGenericEndPopup = true, shouldUseFreeSpinsSpecialTransition = false, IgnoreBonusGamePrefab = false;
  bool FreeSpinsMayWinNothing = false;  // all of them together; elsewhere that is reported as a fault
  bool WithBlackBg = true, WithBlackBg_Jackpot = true;
  int maxErrorToSHowPopups = 1;

  Ref<Object> FreeSpinsBg;
  float FreeSpinsBgFadeIn = 1;
  Ref<Graphic> GameMask, GameMaskFreeSpins;  // what lies behind the symbols
  bool UseSpecificGameMaskColor = false;
  Color GameMaskColor;

  int winSoundsCount = 1, spinSoundsCount = 1;
  int spinSoundsInterval = 1;  // spins for each piece of spin music

  BOOST_DESCRIBE_CLASS(SlotSetup, (SlotReelSetup),
                       (gameId, debugMode, IsScenceStartAnimated, Canvas, edsave, symbolSets, symbolSetNames, setPays,
                        lines, lineboxPrefab, displayLineBoxes, useWinFrameInFSOnly, playAlwaysAllWins,
                        ShowPlayingLinesInController, ShowEnvelopeBet, FreeSpinsMayWinNothing, WinMultiplierText,
                        isSmallText, spreadedSymbolNumber, spreadedSymbolPrefab, PreventSpreadSymbol,
                        PreventSpreadSymbolOnWildColumn, IgnoreTableIndexWild, ProgressBarFillingSprite,
                        ProgressBarFillingSymbol, IgnoreBetOptionsChange, CustomBigWin, Paytable, FreeSpins,
                        ReFreeSpins, FreeSpinsEndPopup, BonusGame, Jackpot, shouldUseNewGenericEndPopup,
                        shouldUseFreeSpinsSpecialTransition, IgnoreBonusGamePrefab, WithBlackBg, WithBlackBg_Jackpot,
                        maxErrorToSHowPopups, FreeSpinsBg, FreeSpinsBgFadeIn, GameMask, GameMaskFreeSpins,
                        UseSpecificGameMaskColor, GameMaskColor, winSoundsCount, spinSoundsCount, spinSoundsInterval),
                       (), ())
};
