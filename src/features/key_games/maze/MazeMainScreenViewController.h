// The maze's screen: a stage's doors, the way from stage to stage behind a thicket, and the end of a round. All that it
// shows is the service's.
#pragma once

#include "features/key_games/maze/MazeItemViewController.h"
#include "features/key_games/maze/MazeViews.h"

namespace Features::Maze {

// The pop-up keeps references to its widgets and a little progress of its own, while keys,
// position and prizes stay with the service. Most steps are callbacks bound to this object, run
// after a clip or an answer.
class MazeMainScreenViewController : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // Closing from outside takes the same path as the close button, with its animation and its guard
  // against a second call.
  void ClosePopup() override { OnCloseButtonClicked(); }
  // The service asks this before it shows the rounds, so that a late answer does not open a pop-up
  // over a closing screen.
  bool IsClosing() const { return _isClosing; }

 private:
  // Local x of the doors' holder: 0 for one or three doors, -232 for two or four.
  static constexpr float EVEN_DOORS_DYNAMIC_POSITION_VALUE = -232, ODD_DOORS_DYNAMIC_POSITION_VALUE = 0;
  // Bounds the run of skipped stages in SetNextStageUI.
  static constexpr int MostAdvancesInARow = 10;

  void OnRemoved() override;
  void AfterClip(const char* clip, Action<> then);
  void StartTimer();
  void OnMazeTimerEnded();
  void Begin();
  void OnCloseButtonClicked();
  // Removes the screen at once, with no animation; OnCloseButtonClicked comes here after its clip.
  void EndPopup();

  void SetTexts();
  void SetAvailableKeysText();
  void SetGrandPrizes();
  void CreateStageIndicators();
  void InitializeStageIndicators();

  void InitializeDoors();
  std::vector<Ref<MazeItemViewController>> DoorsFor(std::size_t count) const;
  bool IsValidDoorIndex(int index) const;
  void OnDoorClicked(int index);
  void OnDoorOpened(int index, Shared<MazeStateData> state);
  void OnSaleButtonClicked();

  void OnProgressDoorClaimClicked(int index);
  void PlayStageTransition();
  // May run several times in one transition, as it is also the callback of its own advance
  // request.
  void SetNextStageUI();
  void DrawStage();

  bool IsNewRound() const;
  void ShowRoundComplete();
  void OnRoundCompletedCollectClicked();
  void ShowEventEnd();
  void CloseRoundCompletedPopup();
  void BeginNextRound();

  bool ShowTutorialIfDue();
  void OnTutorialButtonClicked(bool isSkip);
  void OnRoundButtonCliked();
  void OnInfoButtonClicked();

  Ref<Animator> _mazeScreenAnimator, _handPointerAnimator, _spotlightAnimator;
  Ref<Button> _closeButton, _infoButton, _endEventCollectButton, _roundsButton;
  Ref<FadeGroup> _buttonPanelCanvasGroup, _mazeEndCanvasGroup;
  Ref<Object> _stageIndicatorPrefab, _indicatorsParentTarget, _roundPrizePrefab, _grandPrizeParentTarget;
  Ref<MazeItemViewController> _leftSideDoor, _leftMidDoor, _rightMidDoor, _rightSideDoor;
  Ref<Object> _dynamicPosition;  // holds the doors
  Ref<Object> _tutorialObject, _infoScreenParentTarget, _infoScreenPrefab, _mazeEventEndPopup;
  Ref<MazeRoundCompletedViewController> _roundCompletedPopup;
  Ref<Text> _roundCompleteGrandPrizeText, _roundCompletedNumberText;
  // The number of cells here decides how many prizes the round's end can show, and the first is
  // the middle one.
  std::vector<Ref<MazePrizeViewController>> _roundCompletePrizeList;
  Ref<Text> _availableKeysText, _currentStageProgressText, _currentRoundProgressText, _grandPrizeText, _eventTimerText;
  SoundControlPtr _backgroundMusic, _claimEffect, _stageTransitionEffect, _roundCompleteEffect, _roundRewardsEffect;

  // The doors in use for this stage, in the order of their items; a door's index is its place in
  // this list.
  std::vector<Ref<MazeItemViewController>> _doorItemList;
  std::vector<Ref<MazeStageIndicatorViewController>> _stageIndicators;
  // The round whose end needs no more showing; IsNewRound compares the position with it.
  int _previousRoundNumber = -1;  // counts from 0
  // Written by SetTexts alone, so at the end of a round it still names the one just finished.
  int _currentRoundNumber = 0;    // counts from 1
  int _advancesInARow = 0;
  // Set once and not cleared again, as the screen does not come back from closing.
  bool _isClosing = false;

  // The last three names are methods. No code of this class calls them, so they are reached
  // through this list, and dropping one would cut off its button.
  BOOST_DESCRIBE_CLASS(MazeMainScreenViewController, (PopupBase), (), (),
                       (_mazeScreenAnimator, _handPointerAnimator, _spotlightAnimator, _closeButton, _infoButton,
                        _endEventCollectButton, _roundsButton, _buttonPanelCanvasGroup, _mazeEndCanvasGroup,
                        _stageIndicatorPrefab, _indicatorsParentTarget, _roundPrizePrefab, _grandPrizeParentTarget,
                        _leftSideDoor, _leftMidDoor, _rightMidDoor, _rightSideDoor, _dynamicPosition, _tutorialObject,
                        _infoScreenParentTarget, _infoScreenPrefab, _mazeEventEndPopup, _roundCompletedPopup,
                        _roundCompleteGrandPrizeText, _roundCompletedNumberText, _roundCompletePrizeList,
                        _availableKeysText, _currentStageProgressText, _currentRoundProgressText, _grandPrizeText,
                        _eventTimerText, _backgroundMusic, _claimEffect, _stageTransitionEffect, _roundCompleteEffect,
                        _roundRewardsEffect, OnInfoButtonClicked, OnTutorialButtonClicked, CloseRoundCompletedPopup))
};

}  // namespace Features::Maze
