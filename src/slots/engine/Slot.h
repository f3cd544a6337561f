// The machine: it loads its game from the server, turns its reels to what the server deals, and shows what that pays.
// What is special about one machine is in its SlotCallbacks class, which hears of every step through SlotEvents.
//
// Grids are [row, reel], from the top left and from 0. "reelKey" counts reels from 0, "reelIndex" from 1.
#pragma once

#include "engine/basics/Grid.h"
#include "engine/motion/Tween.h"
#include "player/balance/PlayCoinFlyEffectCommand.h"
#include "records/convertableObjects.h"
#include "slots/engine/SlotEvents.h"
#include "slots/engine/SlotSetup.h"

class AnimatedWinMultiplier;
class SlotCallbacks;
class SlotCompute;
class SlotCredits;
class SlotReel;
class SlotWinLines;
class SlotWins;
namespace UIlogic {
class PopupBase;
}
namespace UIlogic::Main {
class SlotOverrides;
}
namespace objectLogic {
struct SlotsInitGameResponse;
struct WinningLine;
struct WinPosition;
}  // namespace objectLogic

// The other components of the machine's object. Each may be absent.
struct SlotComponents {
  Ref<SlotCredits> credits;
  Ref<SlotWins> wins;
  Ref<SlotCompute> compute;
  Ref<UIlogic::Main::SlotOverrides> Overrides;
  Ref<::AnimatedWinMultiplier> AnimatedWinMultiplier;
  Ref<SlotWinLines> winLines;
};

// A wild that lies over several cells.
struct BigRandomSymbol {
  Ref<Object> randObject;
  Grid<int> position;  // a row for each cell: its row and its reel
  int symbolIndex = 0;
  bool notRemoveOnSpin = false;
  int numOfCols = 0;
  std::string animSoundName;

  bool Covers(int row, int reelKey) const;
};

class Slot : public SlotSetup, public SlotEvents {
 public:
  static constexpr const char* FEATURE_KEY_LOUNGE = "loungeRoom";
  static constexpr const char* FEATURE_KEY_HIGH_ROLLER = "highRollerRoom";
  static constexpr const char* FEATURE_KEY_TOURNAMENT = "tr";
  static constexpr const char* HIGH_ROLLER_OVERRIDE_KEY = "HighRollerPopupOverride";  // a preference
  static constexpr const char* FIRE_SPIN_JOB = "FireSpin";
  static constexpr const char* END_OF_SPIN_JOB = "CheckForSpecialFeaturesEndOfSpin";

  static inline Ref<Slot> instance;
  static inline SpritePtr FreeSpinsCurrentSymbol;  // of machines that choose one

  // ---- State and look-ups (Slot.cpp)
  Shared<objectLogic::SlotsInitGameResponse> Settings;  // none until the server has sent them
  SlotComponents refs;
  std::map<int, Ref<SlotReel>> reels;  // by key
  SlotMode mode = SlotMode::none;      // change it with setMode
  SlotSpinMode SpinMode = SlotSpinMode::none;
  bool isFastMode = false;
  bool disableSpin = false;    // a pop-up of this spin is still to come
  bool isLoginEnding = false;  // whatever the machine asked now would be played unseen
  int emptySymbolIndex = 0;
  int ScatterSymbolIndex = 0, BonusSymbolIndex = 0, JackpotSymbolIndex = 0, WildSymbolIndex = 0;  // 0: there is none
  Ref<Object> SlotController, SlotsRoomPanel;

  SlotState GetSlotState() const { return state; }
  void setState(SlotState newState);
  void setMode(SlotMode newMode);
  void SetEnable() { disableSpin = false; }
  void SetDisable() { disableSpin = true; }
  bool FastMode() const { return isFastMode; }
  float Hurried(float seconds) const { return isFastMode ? seconds / spinTimeFastDivider : seconds; }
  bool IsInBonusMode() const { return mode == SlotMode::bonusFeature || mode == SlotMode::bonusAndFreeSpins; }
  bool IsInFreeSpinsMode() const { return mode == SlotMode::freeSpins || mode == SlotMode::bonusAndFreeSpins; }
  bool IsInOneOf(const std::vector<SlotMode>& modes) const {
    return modes.empty() || std::ranges::count(modes, mode) > 0;
  }
  bool IsWinLinesActive() const;
  static bool IsVoraStoryMode();
  std::string CheckSlotsFeatureKey() const;  // the room in which it is played, as requests name it
  bool CheckIfUnderWaterSpin() const;
  std::int64_t GetMaxBetBySlot() const;  // on each line; -1: no limit
  static int GetParticipatingRows();     // -1: all

  Ref<SlotReel> ReelAt(int reelKey) const;               // none when there is none
  Ref<SlotSymbol> SymbolAt(int reelKey, int row) const;  // the same
  Ref<Object> GetMPFSymbol(int reelKey, int row) const;  // none, and an error in the log
  Ref<Object> GetMPFSymbol(const objectLogic::Position& cell) const;
  Ref<Object> GetMPFSymbol(const objectLogic::WinPosition& cell) const;
  Vec2 GetSymbolTransformPosition(const objectLogic::Position& cell) const;  // where it rests, in the world
  Vec2 GetSymbolTransformPosition(int reelKey, int row) const;
  Vec2 LocalPlaceOf(const Object& object) const;      // in the machine's own units
  std::pair<float, float> GetGameMaskValues() const;  // the window's top and bottom, in the world
  int getSymbolCountCurrentlyTotal(int symbolIndex) const;

  void TintAllSymbols(bool isActive);         // true lights them
  void ToggleTintBackgroundMask(bool state);  // true darkens it
  void logError(const std::string& text) const;
  void logConfigError(const std::string& text) const { logError(text); }

  // ---- Loading and leaving (SlotLoading.cpp)
  void SetSlotReady();
  void EndTutorial();
  void CreateSlotsRoomFeature();
  void PlaySilentMusic();
  void StopSilentMusic();

  // ---- Pools (SlotPools.cpp). What is taken out is shown, and still needs a parent and a place.
  Ref<Object> getSymbolFromPool(int symbolIndex);
  void returnSymbolToPool(const Ref<SlotSymbol>& symbol);
  void removeSymbolFromPool(const Ref<Object>& symbol);
  Ref<Object> MakeSymbol(int symbolIndex, const Ref<Object>& parent) const;  // a new one
  Ref<Object> getSpreadedFromPool();
  void returnSpreadedToPool(const Ref<Object>& spread);
  Ref<Object> getWinboxFromPool(int symbolIndex);
  void returnWinboxToPool(const Ref<Object>& box, int symbolIndex = 0);
  void removeWinboxesOnSpin();
  const std::vector<Ref<Object>>& GetWinboxPool() const { return poolWinbox; }
  Ref<Object> getReelAntFromPool(bool isJackpotAnt);
  void returnReelAntToPool();
  void ToggleIgnoreTintDuringBonus(bool state);

  // ---- From the press to the server's answer (SlotSpin.cpp)
  Shared<objectLogic::SpinResponse> SpinResponse;  // none from the start of a spin until its answer
  Grid<int> suppliedResult;                        // on which the reels stop
  bool useSuppliedResult = false;
  bool waitingForResult = false, waitingForAnimations = false;  // either keeps the reels turning
  std::optional<std::vector<int>> tableIndexWild;  // keys of the reels that are all wild; none: those of the game data
  std::vector<std::vector<int>> CustomReels;       // the server's strips
  int UseCustomTableIndex = 0;
  int GlobalSpinCount = -1;  // 0 after the first answer
  std::int64_t progressBarFillingSymbolAmount = 0;
  std::vector<BigRandomSymbol> instatiedRandomBigSymbols;

  bool TakesPlayersSpin() const;  // FireSpin would start one, and no pop-up of the last one is still to come
  bool TakesPlayersBet() const;   // nor are there spins to come that were won with another bet
  bool IsAtRest() const;          // nothing goes on, and nothing will without the player
  void FireSpin();
  void StopAnyOtherFireSpin();
  void spin();  // starts one, or stops the one that runs
  void SpinWaitForResult();
  bool TakesStop() const;
  void Snap();
  void StopAllReels();
  void spinsComplete(std::shared_ptr<convertableObjects> answer, std::shared_ptr<objectLogic::NetworkError> error);
  void supplyResultToSpin(const Shared<objectLogic::SpinResponse>& answer);
  void ShowSpinError(const std::shared_ptr<objectLogic::NetworkError>& error);
  // For steps of a feature that the player may try again: after several failures in a row it offers the way out.
  void NoteFeatureStep(bool hasFailed);
  void FireInsufficientCreditsEvent() { OnSpinInsufficentCredits(); }
  bool isSpinRedesign() const;
  bool HasSpinFailed() const { return _hasSpinFailed; }  // the reels stop on a grid that means nothing
  void StopReelSounds(bool force);

  // ---- What an answer brings beside its grid (SlotResults.cpp)
  int WinMultiplier = 0;
  std::vector<slotkit::BetsWrapper> betsPerLine;

  void checkForPopups();
  void ShowBigWinPopup(const BigWinData& data);
  void ShowBalanceAfterSpin();  // without a jackpot, which its pop-up adds
  // What the machine's answers have told may show: up to that balance, or one win of it. A text wins.
  static void ShowBalance(std::int64_t upTo, const std::string& text, CoinFlight flight = {});
  static void ShowWin(std::int64_t win, const std::string& text = {});
  void UpdateUserLevel();
  void UpdatePiggyAmount();
  void UpdateJackpots(const AnyData& jackpots = {});
  void OnJackpotStart() { OnJackPotStart(); }
  void OnJackpotEnded();
  void IncrementBet();
  void DecrementBet();
  void MaxBet();
  void BetChanged() { OnChangedBet(); }
  void buildBetsArray(const std::vector<double>& betOptions);
  void ChangeBetOptions(const std::vector<double>& betOptions) { buildBetsArray(betOptions); }
  void checkForBetOptionsChange();
  void SetWinMultiplier(int multiplier);
  void ShowWinMultiplier();
  void WinMultiplierOnComplete();

  // ---- From the first landing to the next spin (SlotLanding.cpp)
  int freeSpinsSymbolsCount = 0, bonusGameSymbolsCount = 0, jackpotSymbolsCount = 0, wildSymbolsCount = 0;
  float ShowWinTime = 0;  // by so much the win is shown later

  const ScatterConfig& ConfigOf(SetsType kind) const;
  void StopNextReel(int reelIndex);
  void symbolLanded(SetsType kind, const Ref<Object>& symbol, int reelIndex);
  void regularSymbolLanded(int symbolIndex, int reelIndex, int row) {
    OnRegularSymbolLanded(symbolIndex, reelIndex, row);
  }
  void HandleAnticipationOnReel(int reelIndex) { OnHandleAnticipationOnReel(reelIndex); }
  bool ignoreAnticipation() const { return mode == SlotMode::bonusFeature && IgnoreAnticipatorDuringBonusGame; }
  void showWins(const SlotWinSpin& win);
  void showWinsOnly(const SlotWinSpin& win);
  void InvokeWinLine(const SlotWinSpin& win, std::int64_t timesBet) { OnAllWinsComputed(win, timesBet); }
  void computedWinLine(const SlotWinDataPtr& win) { OnLineWinComputed(win); }
  void displayedWinLine(const SlotWinDataPtr& win, bool isFirstLoop) { OnLineWinDisplayed(win, isFirstLoop); }
  void displayedAllWinLines(const std::vector<SlotWinDataPtr>& wins) { OnAllLinesWinDisplayed(wins); }
  void beginDelayOnWin(const SlotWinDataPtr& win) { OnBeginDelayBetweenLineWinDisplayed(win); }
  bool checkForSpreadedSymbols();
  void CheckForSpecialFeaturesEndOfSpin();
  void CheckForSpecialSymbolsAnim();
  void OnAnimBonusSymbols();
  void AnimateFreeSpinsSymbols();
  void SpecialSymbolAnimEnd();
  void ContinueSlotPostPopups();
  std::int64_t GetAmountForSymbol(int row, int reelKey) const;

  // ---- Free spins (SlotFreeSpins.cpp)
  int freeSpinsTotalNumber = 0, freeSpinsLeftSpins = 0;
  bool IsLastFreeSpins = false;
  bool endFreeSpinsNoWins = false;  // there is no summary: they end when the reels stop

  bool IsFreeSpins() const { return freeSpinsLeftSpins > 0; }
  void ShowFreeSpinsPopup(const Ref<Object>& popup) { OnShowFreeSpinsPopup(popup); }
  void StartFreeSpins(int freeSpinsNumber, bool fromStart = false);
  void AddAdditionalFreeSpins(int additionalFreeSpins);
  void updateFreeSpinsNumber(int left);
  void ShowEndFreeSpinsPopup(bool openPopup = false, std::optional<FreeSpinsSummary> summary = {});
  void EndFreeSpins();

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStart() override;
  void OnDisabled() override;

 private:
  static constexpr const char* SPIN_ERROR_POPUP = "slots_error_popup";
  using Objects = std::vector<Ref<Object>>;

  Ref<SlotCallbacks> Plugin() const;
  void LogFailure(std::string_view text) const;

  // Loading.
  void getSlotsSettings(std::shared_ptr<objectLogic::SlotsInitGameResponse> answer,
                        std::shared_ptr<objectLogic::NetworkError> error);
  void ShowErrorGettingSlotSettings(const std::shared_ptr<objectLogic::NetworkError>& error);
  void LogSlotError(const std::string& text, const std::exception* error = nullptr);
  void showGameNotLoadMsg();
  void ShowErrorPopup(const std::string& name, AnyData texts);
  bool TryLoading(std::string_view failure, const std::function<void()>& step);
  bool Build();
  void CreateReelGameObjects();
  Ref<SlotReel> CreateReel(int reelKey);
  void SaveSymbolsPositions();
  void FindSpecialSymbols();
  void OnFinishedLoadingScene();
  void OnClickReturnedToLobby(bool reload);
  void Open();
  void ShowPanels();
  void TellUntoldWin();
  bool ResumeFeatures();
  bool ResumeBonusGame();
  bool ResumeFreeSpins();

  // Pools.
  void CreateSymbolPool();
  void CreateWinboxPool();
  void AddWinbox();
  void CreateSpreadedPool();
  Ref<Object> CreateAnticipation(const Ref<Object>& original);
  void ReleasePools();

  // Spinning.
  bool MayStartSpin() const;
  bool IsBetCovered() const;
  bool IsWildReel(int reelKey) const;
  void StartSpin();
  void RequestSpin();
  void TakeResult(const Shared<objectLogic::SpinResponse>& answer);
  void TakeBalanceBeforeWin(objectLogic::SpinResponse& answer);
  void TellResult();
  void ReleaseReelsOrShowWilds();
  void StopOnNothing();
  Grid<int> SubstituteGrid() const;
  const objectLogic::WinningLine* CheckForJackpotWinLine() const;
  void PlayReelSounds();
  void PlaySpinMusic();
  void OnPopupOpened(UIlogic::PopupBase& popup);

  // Results.
  bool QueueBonusGame(AnyData data, bool withBlackBackground);
  void HitFreeSpins();
  void HitBonusGame();
  void ShowBalanceAfterLoss();
  void QueueJackpots();
  void ShowLevelUp();
  static void ShowAllWins();

  // Landing.
  void OnReelDoneSpinning(int reelIndex);
  void Anticipate(int reelKey);
  void OnAllReelsStopped(int reelIndex);
  void calculateWins();
  void EndFailedSpin();
  int& CountOf(SetsType kind);
  void ShowTriggerSymbols(const Event<>& show);
  bool IsSpinUnderWay() const;
  void FireNextSpin();

  // Free spins.
  void ShowFreeSpinsBackground();
  void ShowNormalBackground();
  void FadeFreeSpinsMask(float alpha, double seconds);
  void LoadGenericSummary();
  Ref<Object> ChooseSummaryPopup() const;
  void FinishFreeSpins();

  SlotState state = SlotState::ready;
  std::map<std::pair<int, int>, Vec2> symbolsPositionsDictionary;  // by reel key and row; its own units
  bool _isBuilt = false, _isSceneShown = false, _isOpen = false;

  std::vector<Objects> pool;  // by symbol index
  Objects poolWinbox, poolSpreaded, _winboxes;
  Ref<Object> poolContainer, poolWinboxContainer, reelAnticipationObj, reelAnticipationJackpotObj;

  int _spinNumber = 0;                           // of the request that is under way
  bool _awaitsAnswer = false;                    // the first one counts, by whichever road it comes
  std::int64_t _askedTse = 0, _answeredTse = 0;  // the stamps of this request, and of the last one that was answered
  bool _hasSpinFailed = false;
  std::vector<double> _newBets;  // until the machine comes to rest, which may be some spins later
  int numberOfReelsStopped = 0, slotsErrorCount = 0, _failedFeatureSteps = 0;
  int spinSoundCounter = 0, spinNum = 1;
  Job _lastWait;  // for whoever holds the reels and never lets go

  Tween gameMaskFreeSpinsTween;
  Job _hideFreeSpinsBg;
  Ref<Object> _genericFreeSpinsSummaryPrefab;

  BOOST_DESCRIBE_CLASS(Slot, (SlotSetup), (isFastMode, SetSlotReady, WinMultiplierOnComplete, SpecialSymbolAnimEnd), (),
                       ())
};
