// Deep Dive Lab: a full beaker takes the machine under water, where a fourth row plays and wins are multiplied.
#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "slots/engine/SlotCallbacks.h"

class BonusGame_1157;
class Jackpots_1157;
class Tooltip1157;
namespace objectLogic {
struct UnderwaterProgressBar;
}

// Two things are kept apart: isUnderWater is the level that the machine shows,
// underwaterProgressBar what the server last told. CheckGameStatus brings the first in line with
// the second, except during free spins or a bonus. As a spin goes by, OnSpinBegin sets the
// multiplier, OnSpinDone reads the new bar and may surface, and OnReachedEndOfSpin opens a bonus,
// returns to one or lets a dive begin.
class SlotGame_1157 : public SlotCallbacks {
 public:
  static constexpr const char* CrowdWowSound = "CrowdWow";

  bool IsUnderWaterSpin() const override { return isUnderWater; }
  std::int64_t MaxBetPerLine() const override { return GetDefaultMaxBet(); }
  // Judges the answer that it is given, not the stored bar, which may still be that of an earlier
  // spin.
  bool BringsMore(const objectLogic::SpinResponse& answer) const override;
  int ParticipatingRows() const override { return GetParticipatingRows(); }
  // The number changes as a dive begins, not when its animation is over.
  int GetParticipatingRows() const { return isUnderWater ? 3 : 2; }  // the last one, from 0
  std::int64_t GetDefaultMaxBet() const { return defaultBet; }

  // The callback runs once the level is reached: after the animation, or at once if the machine is
  // there already.
  void SetUnderWaterByResult(bool goesUnder, Action<> callback = {});
  // The callback runs when the announcement has closed.
  void showAnnouncement(const std::string& text, Action<> callback = {});
  // StartBonusGame also calls this when it has no template, so it must not rely on a bonus having
  // run.
  void OnBonusGameEnd();

 private:
  // ---- The hooks of a spin (SlotGame_1157.cpp)
  void OnStart() override;
  void OnInitializing() override;
  void OnSlotReady() override;
  void OnDestroySlot() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnSpinDoneNoWins() override;
  void OnLineWinDisplayed(const SlotWinDataPtr& win, bool isFirstLoop) override;
  void OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>& data) override;
  void OnShowWinMultiplier() override;
  void OnReachedEndOfSpin() override;
  void FinishSpin();
  void SlotOnHitBonusGame() {}  // who listens opens the bonus in the engine's place
  bool IsInFeature() const;
  void BlowBubbles();
  void PlayClip(const SoundClipPtr& clip, double delay = 0);

  // ---- The level of the water (SeaLevel.cpp)
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;
  void getUpdatedUnderwaterProgressBar(bool init);
  bool HasUnderwaterSpins() const;
  bool HasNewsOfWater() const;  // a dive, or a higher multiplier
  void CheckGameStatus();
  // True if an announcement was opened; the callback then has to make the dive. If false, the
  // caller goes on itself.
  bool checkIfCompletedProgressBar(Action<> callback);
  void checkForUnderwaterMultiplier();
  void SetUnderwaterMultiplier(int multiplier);
  void BeginLevelChange();
  void setSlotSeaLevel(bool goesUnder, Action<> callback);
  void CompleteLevelChange(const Action<>& callback);
  void updateLinesTexts(std::int64_t lines);
  void SetGameAudio();
  void updateSlotControllerBetText();
  void OnSetSpecialFeatures();
  void checkForSlotSpecialFeature();
  void StartBonusGame();

  // ---- Beaker, bets and tooltips (Beaker.cpp)
  void OnChangedBet() override;
  void updateProgressBar(float percent = -1);  // -1: as the server says
  void checkForCurrentMaxBetTooltip();
  void updateBetOptions();
  void TakeBet(std::int64_t chosen);
  std::vector<double> getNewBetOptionsWithCurrentBetOption();
  void setNewBetIndex();
  void checkForUnderwaterSpinsTooltip();
  void toggleUnderwaterSpinsTooltip(bool state, bool doImmediate);
  void showTooltip(int tipNum, bool forceClose = false);
  void ShowTooltips(int first, int later);

  Ref<Animator> SlotMainAnimator, SegmentJackpotAnimator;
  std::vector<Ref<Text>> LinesNumberTexts;
  Ref<Jackpots_1157> JackpotsPanel;
  Ref<Object> AnnouncementObject, bonusGame1157_TEMPLATE, UnderwaterTooltip_TEMPLATE;
  Ref<Object> WaterObject, BubblesObject, WinMultiplierObject;
  Ref<Graphic> ProgressBarRenderer;
  std::vector<Ref<Tooltip1157>> TooltipObjects;
  float endValueY = -2.33f, startValueY = -5;  // of the tooltip that counts the spins: shown and hidden
  SoundClipPtr UnderwaterMusic, GoingUnderWaterSound, GoingAboveWaterSound, PreUnderwaterTransitionSound;
  SoundClipPtr EmptyBeakerBarSound, RaiseBackBeakerBarSound, ProgressBarCompletedSound, NewMultiplierSound;
  std::vector<SoundClipPtr> BeakerBarSounds;

  bool isUnderWater = false;
  // Null until the settings or an answer bring one. An answer without a bar leaves the last in
  // place.
  Shared<objectLogic::UnderwaterProgressBar> underwaterProgressBar;
  // Already doubled: a 3 from the server is kept as 6. The slot's own number can differ, since
  // surfacing clears just this one.
  int currentUnderwaterMultiplier = 0;
  // MaxBetPerLine answers with it, so it is also the limit for the player's bets: 2,000 here is
  // 50,000 on 25 lines.
  std::int64_t defaultBet = 0;              // on each line, of the last spin at sea level
  // While it is set, FinishSpin and OnBonusGameEnd leave it to CompleteLevelChange to send the
  // machine on.
  bool isPlayingSeaLevelAnimation = false;  // or its announcement
  // The second flag stays set while the beaker is full, so its sound comes once for each fill.
  bool showingAnnouncement = false, startedProgressBarSequence = false;
  // Set while a bonus runs; OnReachedEndOfSpin then hands the spin to it instead of ending it.
  Ref<BonusGame_1157> bonusGame1157;
  // Taken when a bonus interrupts free spins, and given to their closing pop-up if the bonus came
  // with the last of them.
  std::optional<FreeSpinsSummary> _freeSpinsSoFar;  // the answers of a bonus don't tell

  float previousValue = -1;
  bool playedEmptyBeakerBarSound = false, playedRaiseBackBeakerBarSound = false;
  Tween fillGaugeTween, underwaterTooltipTween;
  Ref<Object> underwaterTooltip;
  std::string activeTooltipName;
  std::vector<double> previousBetOptions;
  double currentBetOption = -1;

  BOOST_DESCRIBE_CLASS(SlotGame_1157, (SlotCallbacks), (), (),
                       (SlotMainAnimator, SegmentJackpotAnimator, LinesNumberTexts, JackpotsPanel, AnnouncementObject,
                        bonusGame1157_TEMPLATE, UnderwaterTooltip_TEMPLATE, WaterObject, BubblesObject,
                        WinMultiplierObject, ProgressBarRenderer, TooltipObjects, endValueY, startValueY,
                        UnderwaterMusic, GoingUnderWaterSound, GoingAboveWaterSound, PreUnderwaterTransitionSound,
                        EmptyBeakerBarSound, RaiseBackBeakerBarSound, ProgressBarCompletedSound, NewMultiplierSound,
                        BeakerBarSounds))
};
