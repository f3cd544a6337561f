// One door of the maze, and what was behind it: a prize, the way on, or a dead end.
#pragma once

#include "core/Names.h"
#include "engine/widgets/Widgets.h"
#include "records/key_games/MazeRecords.h"
#include "sound/SoundControl.h"

namespace Features::Maze {

// Holds the widgets of a door and no maze data beyond its index: the state comes in with each
// UnlockItem call, and presses go out through the callbacks given to SetDoorIndex.
class MazeItemViewController : public Component {
 public:
  struct DoorSpritesUI {
    SpritePtr _leftDoorSprite, _rightDoorSprite;
    BOOST_DESCRIBE_CLASS(DoorSpritesUI, (), (_leftDoorSprite, _rightDoorSprite), (), ())
  };
  enum class Opening { Played, Direct };  // Direct: it was opened on an earlier visit

  void SetDoorIndex(int index, Action<int> onClicked, Action<int> onContinue);
  void SetDoorSpriteUI(std::size_t stageNumber);
  // Closes the door and hides its prize; the flag tells whether it can be pressed, which the
  // screen refuses once another door leads on.
  void ResetDoorItem(bool shouldResetButton);
  void UnlockItem(const MazeStateData& state, Opening opening);
  // The tutorial opens the first door this way, through the button and its handlers.
  void PressDoor() { _doorButtonObject->Press(); }
  void SetDoorButtonActiveState(bool state);
  // Unlike SetDoorButtonActiveState(false), this leaves the button visible.
  void Lock() { _doorButtonObject->SetInteractable(false); }  // what was asked of it still shows that it waits
  void SetDoorClaimButtonInteractableState(bool state) { _progressClaimButton->SetInteractable(state); }

 private:
  static constexpr const char *PRIZE_TRIGGER = "Prize", *DIRECT_PRIZE_TRIGGER = "Direct_Prize";
  static constexpr const char *PROGRESS_TRIGGER = "Progress", *DIRECT_PROGRESS_TRIGGER = "Direct_Progress";
  // A dead end is the "Null" trigger, as the door holds no item.
  static constexpr const char *BLOCKED_TRIGGER = "Null", *DIRECT_BLOCKED_TRIGGER = "Direct_Null";
  static constexpr const char* RESET_TRIGGER = "Reset";
  // The clip names serve just to look up a length, which times the prize claim and the enabling of
  // the continue button.
  static constexpr const char* PRIZE_DOOR_OPENS_ANIMATION_NAME = "VoraMaze_Door_Open_Prize";
  static constexpr const char* PASS_DOOR_OPENS_ANIMATION_NAME = "VoraMaze_Door_Open_Pass";

  void OpenOnPrize(const Shared<objectLogic::AvailablePrizesData>& prize, Opening opening);
  void OpenOnTheWay(const MazeStateData& state, Opening opening);
  void OpenOnDeadEnd(Opening opening);
  // Also the way to clear a door, through SetDoorItemEmpty.
  void SetDoorItemAvailablePrize(const Shared<objectLogic::AvailablePrizesData>& prize);  // none: nothing shows
  void SetDoorItemEmpty() { SetDoorItemAvailablePrize(nullptr); }

  Ref<Animator> _doorItemAnimator;
  Ref<Button> _doorButtonObject, _progressClaimButton;
  Ref<Image> _prizeImage, _prizeGlow, _doorLeftImage, _doorRightImage;
  Ref<Text> _prizeText, _progressClaimText;
  std::vector<DoorSpritesUI> _doorSpritesUI;
  SoundControlPtr _blockedDoorEffect, _prizeDoorEffect, _progressDoorEffect, _doorOpensAnticipationEffect;
  // Stays -1 until SetDoorIndex; UnlockItem looks up the door's item with it, so binding has to
  // come first.
  int _itemIndex = -1;

  BOOST_DESCRIBE_CLASS(MazeItemViewController, (Component), (), (),
                       (_doorItemAnimator, _doorButtonObject, _progressClaimButton, _prizeImage, _prizeGlow,
                        _doorLeftImage, _doorRightImage, _prizeText, _progressClaimText, _doorSpritesUI,
                        _blockedDoorEffect, _prizeDoorEffect, _progressDoorEffect, _doorOpensAnticipationEffect))
};

}  // namespace Features::Maze
