// The season's own screen: the level and the countdown above three tabs, for the rewards, the missions and the ranking.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Sound.h"
#include "engine/text/Text.h"
#include "features/season/MissionsRoyaleListener.h"
#include "sound/VoraSoundManager.h"
#include "ui/PopupBase.h"

// Declared only, because this header names them just inside Ref and other template arguments; the
// .cpp file includes the headers it needs to call them.
class MissionsRoyaleMission;
class MissionsRoyaleMissionsSection;
class MissionsRoyaleRewardSection;
class MissionsRoyaleTutorial;

// Both sections receive a pointer to this pop-up when they are built, so it has to stay alive as
// long as they use it.
class MissionsRoyalePopup : public PopupBase {
 public:
  // The values index TabButtons, SCREENS and TAB_PLACES, and the first and last bound the clamp in
  // SetCurrentTab. Adding or moving a tab means changing all of these together.
  enum Tab { Rewards, Missions, Leaderboard };
  // What initPopup has to be given; without a state it logs an error and destroys the pop-up.
  struct Data {
    SeasonState state;
    // Lies below every tab's value, which leaves the choice to initPopup.
    int tabIndex = -1;
  };

  static inline bool IsMissionsRoyalePopupOpen = false;  // until it is told to close

  // The service raises them.
  static inline Event<int> OnSwapTokensAmountChange;
  // The id of the former one, the new one, and whether tokens may be bought.
  static inline Event<const std::string&, const SeasonMission&, bool> OnMissionReplaced;
  // A tiers state replaces the stored one and updates the pass and the renewal button, whereas a
  // missions state only moves the level and its bar.
  static inline Event<const SeasonState&> OnUpdatedMissions, OnUpdatedTiersData;
  static inline Event<const SeasonState&> OnSeasonBegun;  // before the two above

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

  void SetCurrentTab(int index);
  void ToggleRewardsTab(bool isOn);
  void toggleButtonsInteraction(bool isOn);  // of the tabs, unless the tutorial has them
  bool IsPassOnOffer() const;
  void OpenVoraPassPopup();
  void OpenSwapTokensPurchasePopup(const Ref<MissionsRoyaleMission>& row);  // may be none

  bool IsPossibleToBuySwapTask() const { return _isPossibleToBuySwapTask; }
  bool IsFirstRewardsSectionSnap() const { return _isFirstRewardsSectionSnap; }
  Ref<Object> GetCrownIcon() const { return CrownIconTransform; }

  void PlayMissionCollectedSound() const { PlayEffect(CollectMissionClip); }
  void PlayMissionUnlockedSound() const { PlayEffect(MissionUnlockedClip); }
  void PlayMissionReplacedSound() const { PlayEffect(MissionReplacedClip); }

 protected:
  void OnRemoved() override;

 private:
  static constexpr const char *REWARDS_SCREEN = "Rewards", *MISSIONS_SCREEN = "Missions",
                              *LEADERBOARD_SCREEN = "Leaderboard";
  static constexpr const char *LEFT = "Left", *MID = "Mid", *RIGHT = "Right";
  static constexpr const char* SCREENS[] = {REWARDS_SCREEN, MISSIONS_SCREEN, LEADERBOARD_SCREEN};  // triggers, by tab
  // Triggers for TabsAnimator in the order of Tab, so Missions, which is 1, sends "Mid".
  static constexpr const char* TAB_PLACES[] = {LEFT, MID, RIGHT};

  void PlayRewardCollectedSound(bool isPremium) {
    PlayEffect(isPremium ? PremiumRewardCollectedSound : FreemiumRewardCollectedSound);
  }

  void PlayFinalRewardCollectedSound() { PlayEffect(FinalRewardCollectedClip); }
  void Listen();
  void SetButtons();
  void SetTimer();
  void setCustomBackground();
  void ShowPopup();
  void OpenInformation();
  void OnUpdatedTiersDataHandler(const SeasonState& state);
  // Three tokens read "x3".
  void OnUpdateSwapTokensAmountHandler(int tokens) { SwapTokensAmountText->Set("x" + std::to_string(tokens)); }
  void setLevelAndProgress(const SeasonState& state, double delay);
  void InitRewardsSection();
  void OpenRewardsForTheirTime();
  void InitMissionsSection();

  void ShowPass();
  void CheckRenewButton();
  void HandleRenewLogic();
  void ReinitializePopup(const SeasonState& state);

  void SetTutorial();
  void LeadTutorialThrough(Tab tab, int step);
  void DoTutorialNextStep(int rewardId, const Ref<Object>& claimButton);

  // No method here assigns the fields from this line down to the sounds; they are the ones listed
  // in the description at the end. The bar, the buttons and the sections are used without a null
  // check, so they have to be set before initPopup runs.
  Ref<Image> LevelProgressBarImage, BackgroundImage;
  Ref<Text> LevelText, SwapTokensAmountText, TimerText, VoraPassStateText;
  Ref<Object> CrownIconTransform, LeftTabDisabledObject, renewPassButtonParent;
  Ref<Button> CloseButton, InfoButton, VoraPassButton, SwapTokensButton, renewPassButton;
  std::vector<Ref<Button>> TabButtons;
  Ref<Animator> TabsAnimator;
  Ref<MissionsRoyaleRewardSection> RewardSection;
  Ref<MissionsRoyaleMissionsSection> MissionsSection;
  Ref<Object> InformationPopup_PREFAB, VoraPassPurchasePopup_PREFAB, SwapTokensPurchasePopup_PREFAB,
      renewPassPopup_Prefab, Tutorial_PREFAB;
  SoundClipPtr CollectMissionClip, MissionUnlockedClip, MissionReplacedClip, PremiumRewardCollectedSound,
      FreemiumRewardCollectedSound, FinalRewardCollectedClip;

  // Empty unless SetTutorial has found a first reward and started the tour.
  Ref<MissionsRoyaleTutorial> _missionsRoyaleTutorialObject;
  Ref<Animator> _popupAnimator;
  SeasonState _data;  // the latest, for the sections that are built later
  // While _currentTab is -1 no tab has been opened, so the first SetCurrentTab counts as a change.
  // _tabIndex keeps the tab to open first until the picture has been dealt with.
  int _currentTab = -1, _tabIndex = -1;
  bool _isFirstRewardsSectionSnap = false, _isPossibleToBuySwapTask = false;
  // Each is raised just before its child pop-up is shown and lowered when that one is destroyed.
  bool _isSwapTokensPurchasePopupOpen = false, _isRenewPopupOpen = false;
  // Raised on the first build and not lowered again, so each section is initialised once in the
  // pop-up's life.
  bool _isRewardSectionInit = false, _isMissionsSectionInit = false;
  // Kept so that a newer state can stop the move in progress.
  Tween _levelMove;
  // _rewardsEnd is killed and made anew when a season begins, while _nextDay is made only when
  // there is none.
  Job _rewardsEnd, _nextDay;
  // Holds a value from the start of the download until ShowPopup or OnRemoved resets it.
  std::optional<PlayerWaits> _wait;  // for the background

  // The names have to match the fields above: after a field is renamed, this won't compile until
  // the list is changed too.
  BOOST_DESCRIBE_CLASS(MissionsRoyalePopup, (PopupBase), (), (),
                       (LevelProgressBarImage, BackgroundImage, LevelText, SwapTokensAmountText, TimerText,
                        VoraPassStateText, CrownIconTransform, LeftTabDisabledObject, renewPassButtonParent,
                        CloseButton, InfoButton, VoraPassButton, SwapTokensButton, renewPassButton, TabButtons,
                        TabsAnimator, RewardSection, MissionsSection, InformationPopup_PREFAB,
                        VoraPassPurchasePopup_PREFAB, SwapTokensPurchasePopup_PREFAB, renewPassPopup_Prefab,
                        Tutorial_PREFAB, CollectMissionClip, MissionUnlockedClip, MissionReplacedClip,
                        PremiumRewardCollectedSound, FreemiumRewardCollectedSound, FinalRewardCollectedClip))
};
