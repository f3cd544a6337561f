// The map of the quest: the stages of this round along their path, and the ways to the market and to the next round.
#pragma once

#include "engine/basics/Guid.h"
#include "engine/platform/Sound.h"
#include "engine/widgets/ScrollView.h"
#include "features/quests/Milestones.h"
#include "ui/PopupBase.h"

namespace Vora::Features::QuestChallenges {

// Covers the map while the next round is fetched.
class NextRoundLoader : public Component {
 public:
  // The screen starts the change of round after a third of this time.
  float Duration() const;
  // Starts the closing animation and destroys the object after it, so the caller should drop its
  // reference.
  void Close();

 private:
  void OnCreated() override;

  Ref<Animator> _animator;
  std::vector<Ref<Text>> _texts;
  BOOST_DESCRIBE_CLASS(NextRoundLoader, (Component), (), (), (_animator, _texts))
};

// The popup with the map. It owns the milestones and their containers, and rebuilds them as a
// whole when the round changes.
class QuestChallengesMainScreen : public PopupBase {
 public:
  // Static, so that advancing can be started without a reference to the screen; initPopup binds it
  // to the newest one.
  static inline Action<> OnStartAdvancingToNextRoundEvent;

  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  static constexpr const char *NEXT_ROUND_AVAILABLE = "Available", *NEXT_ROUND_UNAVAILABLE = "Unavailable";

  void OnRemoved() override;
  void BindButtons();
  void SetSideButtons(bool areInteractable);
  void ShowInformation();
  void SetEndTimer();
  void OnSlotMilestoneClickedHandler(const std::string& machineId);

  // ---- The path
  void Clear();
  void Build();
  Ref<MilestoneBase> MakeMilestone(const StageData& stage);
  // Fills the two lists below, which Clear must have emptied.
  void SetStages();
  void UnlockTrailTo(const Ref<MilestoneBase>& milestone);
  Ref<MilestoneBase> GetCurrentMilestoneObject() const;
  void OnQuestChallengesUpdatedDataEventHandler();
  void SnapToMilestone();
  // Takes a position in _questMilestones, not a stage index.
  void SnapToTransform(int position);
  void OnSnappedToMilestoneHandler();

  // ---- The tutorial
  void CheckForTutorial();
  void StartTutorial();

  // ---- The next round
  static bool IsAllStagesCompleted();
  void CheckForNextRound();
  void OnPossibleToAdvanceNextRound();
  void TellRoundEnd(double delay, Action<> tell);
  // Waits at least the delay, and then until the points counter has come to rest.
  Routine AfterPoints(double delay, Action<> goOn);
  void OfferNextRound();
  static void TellQuestCompleted();
  void StartAdvancing();
  void Advance();
  void OnAdvanceEnded();
  void BuildAnew();

  Ref<Animator> _popupAnimator, _nextRoundAnimator;
  Ref<Button> _closeButton, _informationButton, _nextRoundButton, _marketButton, _currencyButton;
  Ref<Text> _currentRoundText, _timerText;
  Ref<ScrollView> _ViewPortTransform;
  Ref<FadeGroup> _trailsContainer;  // what is scrolled
  Ref<Object> _milestonesContainerPrefab, _slotMilestonePrefab, _pickupMilestonePrefab;
  Ref<Object> _informationPopup_PREFAB, _questChallengesTutorial;
  SoundClipPtr _themeMusicControl, _claimSoundControl, _stageUnlockedControl;

  // In the order of the path. Position / 6 is the index of the container in the next list, and
  // position % 6 the place within it.
  std::vector<Ref<MilestoneBase>> _questMilestones;
  std::vector<Ref<MilestonesContainer>> _milestoneTrailContainers;
  // Handed to each countdown that SetEndTimer starts, so rebuilding the map goes on with the same
  // timer.
  Guid _timerGuid;
  // Set while the loader covers the map, empty otherwise, also when the loader couldn't be had.
  Ref<NextRoundLoader> _nextRoundLoaderObject;
  // The first is the round that the map shows, the second the round from which advancing began.
  int _builtRound = 0, _roundBefore = 0;
  // _isAdvancing holds from the start of a change of round until its first answer, and blocks a
  // second start and the check for the round's end.
  bool _showTutorial = false, _isAdvancing = false;
  // The announcement that waits for its moment; closing, advancing and rebuilding stop it.
  Routine _roundEnd;

  BOOST_DESCRIBE_CLASS(QuestChallengesMainScreen, (PopupBase), (), (),
                       (_popupAnimator, _nextRoundAnimator, _closeButton, _informationButton, _nextRoundButton,
                        _marketButton, _currencyButton, _currentRoundText, _timerText, _ViewPortTransform,
                        _trailsContainer, _milestonesContainerPrefab, _slotMilestonePrefab, _pickupMilestonePrefab,
                        _informationPopup_PREFAB, _questChallengesTutorial, _themeMusicControl, _claimSoundControl,
                        _stageUnlockedControl))
};

}  // namespace Vora::Features::QuestChallenges
