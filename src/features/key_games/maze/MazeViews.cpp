/*
 * Animates the small parts of the maze's screen: the dots of the stages, the panel between two
 * rounds and the popup at the end. The dots and the panel take the stage and the round from the
 * service when they are shown, and then go by animator triggers. Both ways of closing play an
 * outro first and let a second press do nothing.
 */
#include "features/key_games/maze/MazeViews.h"

#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/key_games/maze/MazeService.h"

namespace Features::Maze {

REGISTER_COMPONENT(MazePrizeViewController);
REGISTER_COMPONENT(MazeInfoController);
REGISTER_COMPONENT(MazeStageIndicatorViewController);
REGISTER_COMPONENT(MazeRoundCompletedViewController);
REGISTER_COMPONENT(MazeEventEndPopup);

void MazeStageIndicatorViewController::InitIndicator(int stageIndex, bool isSpecial) {
  _isSpecial = isSpecial;
  // Stages count from 0 but are shown from 1, so index 0 reads "1".
  _stageNumberText->Set(std::to_string(stageIndex + 1));
  SetCurrentIndicatorState(stageIndex);
}

void MazeStageIndicatorViewController::SetCurrentIndicatorState(int stageIndex) {
  // Needs a state with a position in it. The stage the player stands on counts as reached: at
  // stage 3 the dots 0 to 3 are passed, and dot 4 is still regular or special.
  bool isReached = Service().MazeStateData->usersStageData->stage >= stageIndex;
  _indicatorAnimator->SetTrigger(isReached ? "PassedRegular" : _isSpecial ? "Special" : "Regular");
}

void MazeStageIndicatorViewController::SetIndicatorStageStarted() {
  _indicatorAnimator->SetTrigger(_isSpecial ? "SpecialToPassed" : "RegularToPassed");
}

void MazeRoundCompletedViewController::ActivatePopup() {
  _isClosing = false;
  _popupAnimator->SetTrigger("Start");
  _roundCompletedNumberText->Set(std::to_string(Service().GetCurrentRound()));
}

void MazeRoundCompletedViewController::ClosePopup(Action<> callback) {
  // Only the first call gets through, and the callback of a later one is dropped. ActivatePopup
  // opens the way again.
  if (std::exchange(_isClosing, true)) return;
  _popupAnimator->SetTrigger("End");
  // Waits for the length of the clip so that the outro is seen whole. The callback runs while the
  // object is still active.
  After(_popupAnimator->ClipLength("VoraMaze_Popup_InOut"), this, [=, this] {
    callback();
    GetObject().SetActive(false);
  });
}

void MazeEventEndPopup::initPopup(const AnyData&) {
  _popupAnimator->SetTrigger(START);
  _closeButton->OnPress.AddOnly(this, &MazeEventEndPopup::ClosePopup);
}

void MazeEventEndPopup::ClosePopup() {
  _closeButton->SetInteractable(false);
  DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro");
}

}  // namespace Features::Maze
