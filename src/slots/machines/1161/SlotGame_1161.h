// Tide King: five jackpots for pearls, and free spins under water, where every win counts double.
#pragma once

#include "slots/engine/AnimatedWinMultiplier.h"
#include "slots/machines/1161/Jackpot_1161.h"
#include "slots/machines/common/TwoScenesMachine.h"

// Adds nothing to its base but a type of its own, by which the machine refers to its display.
class AnimatedWinMultiplier_1161 : public AnimatedWinMultiplier {
  BOOST_DESCRIBE_CLASS(AnimatedWinMultiplier_1161, (AnimatedWinMultiplier), (), (), ())
};

class SlotGame_1161 : public TwoScenesMachine {
 public:
  // The pop-ups and ChangeScene both come through here, so each way between the scenes has the
  // same clips and sounds.
  void ToggleUnderWaterTransition(bool goesUnder, Action<> callback);

 private:
  using Highlight = Jackpot_1161::JackpotHighlightsTypes;

  void OnStart() override;
  // Sets up the icons' repeating dance, which runs until OnDestroySlot kills it.
  void OnInitializing() override { doJackpotSymbolAnims(); }
  void OnDestroySlot() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  void OnShowWinMultiplier() override;
  // A spin track that still plays gives way, since PlayTrack stops the current one first.
  void OnFreeSpinsStart(int number, bool fromStart) override { PlayTrack(_freeSpinsBgTracks); }
  void OnFreeSpinsEnd() override { StopTrack(); }
  // Going to free spins means going under, so the flag is passed on as it is.
  void ChangeScene(bool toFreeSpins, Action<> callback) override { ToggleUnderWaterTransition(toFreeSpins, callback); }

  void PlayTrack(const std::vector<SoundControlPtr>& tracks);
  void StopTrack();
  void doJackpotSymbolAnims();
  void CreateCoins(int bursts);
  void EnableDisableBlackOverlay(bool shown);
  void EnableDisableJackpotHighlight(Highlight type, bool isLit);

  Ref<Animator> _waterTransitionAnimator;
  Ref<Object> _waterObject, CoinsTemplate, CoinsTrPos;
  SoundControlPtr GoingUnderWaterSound, GoingAboveWaterSound;
  std::vector<SoundControlPtr> _spinTracks, _freeSpinsBgTracks;
  // May be shorter than the number of reels.
  std::vector<SoundClipPtr> landedSymbolSounds;  // by reel
  std::vector<Ref<Animator>> JackpotIconsAnim;
  Ref<SpriteRenderer> WinBlackOverlay;
  Ref<Jackpot_1161> _jackpotController;
  Ref<AnimatedWinMultiplier_1161> _multiplierDisplay;

  // From here down the fields are run-time state and stay out of the description below. This one
  // holds the last jackpot lit, so that the next spin knows which light to put out.
  Highlight currentHighligtType = Highlight::NONE;
  // Filled when the wins are computed, emptied when the next spin begins.
  std::vector<Ref<SpriteRenderer>> winningSymbolSprites;
  // The track this machine has started and not yet stopped, or null.
  SoundControlPtr _currentPlayingTrack;
  Job jackpotsSymbolsAnimSequenceJob;

  BOOST_DESCRIBE_CLASS(SlotGame_1161, (TwoScenesMachine), (), (),
                       (_waterTransitionAnimator, _waterObject, CoinsTemplate, CoinsTrPos, GoingUnderWaterSound,
                        GoingAboveWaterSound, _spinTracks, _freeSpinsBgTracks, landedSymbolSounds, JackpotIconsAnim,
                        WinBlackOverlay, _jackpotController, _multiplierDisplay))
};
