// The small parts of the maze's screen.
#pragma once

#include "kit/UserClubsInfoController.h"
#include "player/prizes/PrizeCell.h"
#include "ui/PopupBase.h"

namespace Features::Maze {

// Adds to its base only a type to register and a setter that hands the prize to Show.
class MazePrizeViewController : public PrizeCell {
 public:
  void SetAvailablePrize(const AvailablePrizesUtils::Prize& prize) { Show(prize); }
  BOOST_DESCRIBE_CLASS(MazePrizeViewController, (PrizeCell), (), (), ())
};

// Behaves just as its base does; the type exists so that the maze has a component of its own to
// register.
class MazeInfoController : public UserClubsInfoController {
  BOOST_DESCRIBE_CLASS(MazeInfoController, (UserClubsInfoController), (), (), ())
};

// A stage's dot. Special stages are those with few doors.
class MazeStageIndicatorViewController : public Component {
 public:
  // Has to come before SetIndicatorStageStarted, which chooses its trigger by the isSpecial kept
  // here.
  void InitIndicator(int stageIndex, bool isSpecial);
  // Plays the change to passed on a dot already shown, where InitIndicator sets the look that fits
  // the current stage.
  void SetIndicatorStageStarted();

 private:
  void SetCurrentIndicatorState(int stageIndex);

  Ref<Animator> _indicatorAnimator;
  Ref<Text> _stageNumberText;
  bool _isSpecial = false;
  BOOST_DESCRIBE_CLASS(MazeStageIndicatorViewController, (Component), (), (), (_indicatorAnimator, _stageNumberText))
};

// Between two rounds: says which one was completed.
class MazeRoundCompletedViewController : public Component {
 public:
  void ClosePopup(Action<> callback);

 private:
  // Switching the object on is all it takes to show the panel, and as ClosePopup switches it off
  // at the end, the next round starts the intro afresh.
  void OnEnabled() override { ActivatePopup(); }
  void ActivatePopup();

  Ref<Animator> _popupAnimator;
  Ref<Text> _roundCompletedNumberText;
  // True from the first ClosePopup until the panel is next enabled.
  bool _isClosing = false;
  BOOST_DESCRIBE_CLASS(MazeRoundCompletedViewController, (Component), (), (),
                       (_popupAnimator, _roundCompletedNumberText))
};

// After the last round.
class MazeEventEndPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  // Also what the close button calls, once initPopup has bound it.
  void ClosePopup() override;

 private:
  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton;
  BOOST_DESCRIBE_CLASS(MazeEventEndPopup, (PopupBase), (), (), (_popupAnimator, _closeButton))
};

}  // namespace Features::Maze
