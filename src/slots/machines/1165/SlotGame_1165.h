// Geode Grotto: no lines, but gems that pay what they say. HotZoneHandler shows its wins.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "slots/machines/common/AnticipatingReel.h"
#include "slots/machines/common/TwoScenesMachine.h"
#include "sound/SoundControl.h"

namespace objectLogic {
struct JackpotObject;
}

// What the panel can say. The multiplier, win and free-spins messages put a value into their
// words; the others ignore it.
enum class GamePanelMessageType {
  MESSAGE_GOOD_LUCK = 0,
  MESSAGE_MULTI,
  MESSAGE_YOU_WIN,
  MESSAGE_JACKPOT,
  // Goes to the free-spins field, not to the panel.
  FREE_SPINS,
  BLANK
};

// Its public part serves the zone's handler and the pop-ups; the private overrides are the
// engine's way in.
class SlotGame_1165 : public TwoScenesMachine {
 public:
  // Coins, or for a free-spins coin spins: without the zone's multiplier, and with it.
  static std::int64_t AmountBefore(const objectLogic::ExtendedWinTable& win);
  static std::int64_t FinalAmount(const objectLogic::ExtendedWinTable& win);

  void SetGamePanelMessage(GamePanelMessageType type, std::int64_t value = 0);
  // The jackpot must not be null. onClosed also runs when there is nothing to show.
  void CheckForJackpot(const std::shared_ptr<objectLogic::JackpotObject>& jackpot, const Action<>& onClosed);
  // Runs onDone after the length of the transition's clip. Both the start pop-up and ChangeScene
  // come through here.
  void ToggleGemFreeSpinsTransition(bool start, const Action<>& onDone);
  void PlayTransitionSounds(bool start);  // the transition's clips call it
  // True from the start of the transition into free spins to the start of the one out.
  bool IsCurrentlyInFreeSpinsMode() const { return _isCurrentlyInFreeSpinsMode; }
  bool IsInitSlot() const { return _isInitSlot; }  // no spin has been answered in this visit
  bool ShowsBalanceItself() const override { return true; }

 private:
  void OnInitializing() override;
  void OnPlayIntroSounds() override;
  void OnDestroySlot() override;
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnSuppliedResults() override;
  std::int64_t OnGetAmountForSymbol(int rowIndex, int reelKey) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnAllWinsComputed(const SlotWinSpin& win, std::int64_t timesBet) override;
  // Both line displays are empty on purpose: with no lines, the engine's own display would have
  // nothing to add.
  void OnLineWinDisplayed(const SlotWinDataPtr&, bool) override {}
  void OnAllLinesWinDisplayed(const std::vector<SlotWinDataPtr>&) override {}
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void ChangeScene(bool toFreeSpins, Action<> onDone) override { ToggleGemFreeSpinsTransition(toFreeSpins, onDone); }
  void UpdateFreeSpinsCounter();

  // Indexed by the level that GemSymbol::JackpotLevelOf returns; a level past the end is logged
  // and skipped.
  std::vector<Ref<Object>> _jackpotPrefabs;  // by level
  Ref<Animator> _gemFreeSpinsTransitionAnimator;
  SoundControlPtr _startSound, _endSound;
  // The first and third always get the same words; the second holds only the spin count. If one is
  // missing, none is written.
  Ref<Text> _gamePanelTextField, _freeSpinsTextField, _freeSpinsGamePanelTextField;
  float _introSoundDelay = 0;
  // _isInitSlot turns false with the first supplied result and isn't set back.
  bool _isInitSlot = true, _isCurrentlyInFreeSpinsMode = false;

  BOOST_DESCRIBE_CLASS(SlotGame_1165, (TwoScenesMachine), (PlayTransitionSounds), (),
                       (_jackpotPrefabs, _gemFreeSpinsTransitionAnimator, _startSound, _endSound, _gamePanelTextField,
                        _freeSpinsTextField, _freeSpinsGamePanelTextField, _introSoundDelay))
};

// Dims the jackpot symbols that the bet can't win.
class SlotReel_1165 : public SlotReel {
 public:
  // Also called when a symbol is placed before the bet is known, hence its second, delayed check.
  void SetSymbolYPos(const Ref<Object>& symbol, int slotPosition) override;

 private:
  bool IsQualified(int level) const;
};

// Makes the engine build this machine's reels; with plain ones nothing would be dimmed.
class SlotOverrides_1165 : public ReelFactory {
  Ref<SlotReel> AddReel(Object& object) override { return object.Add<SlotReel_1165>(); }

  BOOST_DESCRIBE_CLASS(SlotOverrides_1165, (ReelFactory), (), (), ())
};
