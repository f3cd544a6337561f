// Thorn & Rose: the maiden leads the plain game, the beast the free spins, and the rose counts the spins of the bonus.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "slots/machines/common/LinkAndCollect.h"

class LinkFeatureBonus1167;

// The reel callbacks, the characters and the link bonus meet here. The bonus itself is a separate
// pop-up, kept in _bonusGameInstance, which plays on the same reels.
class CollectFeature_1167 : public LinkAndCollect {
  enum class Character_1167 { Maiden = 0, Beast, Rose };
  static constexpr int SHOW_LINK_ANTICIPATIONS_LINK_COUNT = 3;

  void OnCreated() override;
  void OnSlotObjectsReady() override { ShowMinBet(); }
  void OnInitializing() override;
  void OnPlayIntroSounds() override;
  void OnSlotReady() override;
  void OnChangedBet() override;
  void OnStopSymbolsAnim() override { TriggerAll("Stop"); }
  void OnSpinBegin(const SlotWinDataPtr& data) override;
  void OnReelLand(int reelIndex) override;
  void OnSpecialSymbolLanded(SetsType type, const Ref<Object>& symbolObject, int count) override;
  void OnSymbolReturningToPool(const Ref<SlotSymbol>& symbol) override;
  void OnSpinDone(std::int64_t totalWon, std::int64_t totalBet) override;
  void OnSpinDoneNoWins() override;
  void OnReachedEndOfSpin() override;
  void OnShowWin(const SlotWinSpin& win, const Shared<objectLogic::SpinResponse>& answer) override;
  void OnFreeSpinsStart(int number, bool fromStart) override;
  void OnFreeSpinsEnd() override;

  void ShowMinBet();
  void GreetSymbols(int reelKey);
  bool ShouldAnticipateAfter(int reelIndex) const;
  void HandleAnticipation();
  void EndAnticipation();

  void SwitchCharacter(Character_1167 character);
  void SetScene(Character_1167 character);  // with the background that goes with it
  void TellCharacter(std::string_view trigger) const;
  void ResetAllTriggers() const;

  // Win and answer come by value, unlike in OnShowWin: a routine goes on after its caller has
  // returned, so references could dangle at the first wait.
  Routine Collect(SlotWinSpin win, Shared<objectLogic::SpinResponse> answer) override;
  Routine Strike();
  Routine Kiss();
  void ShowCoins(const std::string& sound, std::string_view trigger) const;
  void QueueJackpots() const;

  void HoldForPendingBonus();
  void StartBonus(bool isResumed);
  // Fits the bonus's spinRemaining event. In a counted re-spin that fires twice: at the beginning
  // with one spin less, and at the end with the number from the answer.
  void OnSpinRemainingChanged(int spinsLeft);
  // Fits bonusGameEnded, which the bonus raises after hiding the win panel but before destroying
  // its pop-up.
  void OnBonusGameEnded();

  Ref<Animator> backgroundAnimator, characterAnimator, maidenAnimator, beastAnimator, roseAnimator, KissAnimator;
  Ref<Text> jackpotMinBetText;
  Ref<Object> lockGameObject, jackpotMinBetParent, winPanel, blackOverlay;

  Ref<LinkFeatureBonus1167> _bonusGameInstance;
  Character_1167 _currentCharacter = Character_1167::Maiden;
  std::int64_t _minBetToQualify = 0;
  bool _landedOn1st = false, _landedOn3rd = false;  // a special symbol; on the third, after one on the first
  bool _isAnticipating = false, _showedFreeSpinsAnimation = false;
  bool _goesOnByItself = false;  // after free spins, as before them

  // Only the references to scene objects are described. A new one has to be added to this list as
  // well, or reflection won't see it; running state stays out.
  BOOST_DESCRIBE_CLASS(CollectFeature_1167, (LinkAndCollect), (), (),
                       (backgroundAnimator, characterAnimator, maidenAnimator, beastAnimator, roseAnimator,
                        KissAnimator, jackpotMinBetText, lockGameObject, jackpotMinBetParent, winPanel, blackOverlay))
};
