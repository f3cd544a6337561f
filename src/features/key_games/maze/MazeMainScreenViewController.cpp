/*
 * Runs the maze screen from its intro to its closing, reading the service's state again at each
 * step. Begin chooses between the end of the event, a stage to skip and a stage to play. A door
 * press goes to the service and comes back to OnDoorOpened; the continue button advances the
 * stage, and SetNextStageUI then decides behind the mask whether to draw, skip on or show the end
 * of the round. Steps are chained by the lengths of animator clips, and _previousRoundNumber tells
 * when a round has ended.
 */
#include "features/key_games/maze/MazeMainScreenViewController.h"

#include "core/ConstPlayerPrefs.h"
#include "core/NumberText.h"
#include "core/TimerUtils.h"
#include "core/VoraEventSystem.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/platform/Preferences.h"
#include "engine/widgets/StayPressed.h"
#include "features/key_games/maze/MazeService.h"
#include "kit/AskUntilAnswered.h"
#include "network/Neighbours.h"
#include "screens/ConnectionPopups.h"
#include "screens/TimeIsUp.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace Features::Maze {

REGISTER_COMPONENT(MazeMainScreenViewController);

namespace {

using Screen = MazeMainScreenViewController;
using Opening = MazeItemViewController::Opening;

// Dereferenced without a check, so the service must have its state before this screen opens.
const MazeStateData& State() {
  return *Service().MazeStateData;
}

const MazeUserStageData& Position() {
  return *State().usersStageData;
}

// Missing round data reads as an empty round; the static object keeps the returned reference
// valid.
const MazeRoundData& Round() {
  static const MazeRoundData none;
  return State().roundData ? *State().roundData : none;
}

// A stage without items has no open way, which is what lets IsStageToSkip pass over it.
bool HasOpenWay(const MazeUserStageData& stage) {
  return std::ranges::any_of(stage.items, &MazeItemData::LeadsOn);
}

// Such a stage is behind the player, and has no door to walk through: a sale, or a stage that the server gives away.
bool IsStageToSkip() {
  // Both halves are needed: a stage with map parts and an open door still waits for the player to
  // press continue.
  return (Position().amountOfMapPartsAvailable > 0 || Service().IsUserInPopupStage()) && !HasOpenWay(Position());
}

}  // namespace

// ---- Coming and going

void Screen::initPopup(const AnyData&) {
  if (UIlogic::LacksMemoryFor(*this)) return;
  MazeService::PlayMazeSound(_backgroundMusic);
  Service().ShouldOpenMazeScreenOnKeyReceived = false;
  _closeButton->OnPress.Add(this, &Screen::OnCloseButtonClicked);
  _roundsButton->OnPress.Add(this, &Screen::OnRoundButtonCliked);
  _endEventCollectButton->OnPress.Add(this, &Screen::OnRoundCompletedCollectClicked);
  auto& events = VoraEventSystem::Instance();
  for (auto* event : {&events.MazeKeyReceived, &events.MazeKeyUsed})
    event->AddListener({this, &Screen::SetAvailableKeysText});

  // The baseline for IsNewRound, taken before play starts; left at -1, the first transition would
  // already look like a new round.
  _previousRoundNumber = Position().round;
  CreateStageIndicators();
  SetTexts();
  SetGrandPrizes();
  _mazeScreenAnimator->SetTrigger("Feature_In");
  // The doors are set up when the intro clip is over, not here.
  AfterClip("VoraMaze_Stages_Intro", {this, &Screen::Begin});
  StartTimer();
  CheckForAutoClose();
}

void Screen::Begin() {
  if (Service().HasUserFinishedMazeFeature()) return ShowEventEnd();
  if (IsStageToSkip()) return PlayStageTransition();
  InitializeStageIndicators();
  InitializeDoors();
  // Leaving here also keeps ShowTutorialIfDue from storing its flag, so the tutorial remains due
  // for a later visit.
  if (GoesByItself(PopupData)) return;  // all explanations wait until somebody looks
  bool isTeaching = ShowTutorialIfDue();
  int event = MazeService::GetEventCounterGetEventCounter().value();
  // The first-time check stands first so that it runs even when the tutorial has just been shown.
  if (MiniGame::IsFirstTime(ConstPlayerPrefs::MAZE_ROUNDS_POPUP_FIRST_TIME, event) || isTeaching)
    AskUntilAnswered({this, [this](Action<> onFailed) { Service().OpenRounds(this, onFailed); }});
}

// The caller sets the trigger first; the next step then runs after the clip's length, without any
// signal from the animator itself.
void Screen::AfterClip(const char* clip, Action<> then) {
  After(_mazeScreenAnimator->ClipLength(clip), this, std::move(then));
}

void Screen::StartTimer() {
  if (!Service().MazeLoginData) return;
  std::int64_t left = Service().GetMazeTimeLeft();
  // Less than one unit left counts as ended, and the screen goes at once without the closing
  // animation.
  if (left < 1) {
    _eventTimerText->Set("ENDED");
    return EndPopup();
  }
  TimerUtils::SetTimer({.timerName = "Maze Timer",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = left,
                        .text = _eventTimerText,
                        .onTimerEnded = {this, &Screen::OnMazeTimerEnded},
                        .includeDays = true,
                        .pauseOnDisable = true,
                        .amountOfTimeParams = 3});
}

void Screen::OnMazeTimerEnded() {
  log::logMsg(LogLevel::Log, "Maze Main Screen - Timer Ended");
  _eventTimerText->Set("ENDED");
  UIlogic::CloseAtTheEnd(*this);
}

void Screen::OnCloseButtonClicked() {
  // The exchange returns the old value, so the first call passes and later ones stop here; the
  // closing clip and EndPopup are scheduled once.
  if (std::exchange(_isClosing, true)) return;
  _mazeScreenAnimator->SetTrigger("Feature_Out");
  AfterClip("VoraMaze_Feature_Out", {this, &Screen::EndPopup});
}

void Screen::EndPopup() {
  DestroyPopup();
}

// A door claims its prize only after a delay, so the screen may go before that; what is left is
// claimed here.
void Screen::OnRemoved() {
  MazeService::StopMazeSoundViaSoundControl(_backgroundMusic);
  Service().ClaimAnyRemainingRewards();
}

// ---- Around the doors

void Screen::SetTexts() {
  SetAvailableKeysText();
  // Kept in a field because ShowRoundComplete needs the number of the finished round when the
  // position has already moved on. Going from round 0 to 1, it still holds 1 there.
  _currentRoundNumber = Position().round + 1;
  // The service returns -1 without round data, so the total is held at 1 or more, and the stage is
  // capped by it: with 5 stages, index 5 shows "Stage 5/5", not 6/5.
  int stages = std::max(Service().GetTotalStagesCount(), 1);
  _currentStageProgressText->Set(Format("Stage {0}/{1}", std::min(Position().stage + 1, stages), stages));
  _currentRoundProgressText->Set(Format("{0}/{1}", _currentRoundNumber, Round().amountOfRounds));
}

void Screen::SetAvailableKeysText() {
  _availableKeysText->Set(Format("x{0}", Service().AvailableKeys));
}

void Screen::SetGrandPrizes() {
  _grandPrizeText->Set(ToText(Service().GrandPrize, "N0"));
  // This runs again for each stage drawn, so the earlier copies are removed first.
  _grandPrizeParentTarget->DestroyChildren();
  for (auto& prize : Service().GrandAvailablePrizesOnComplete)
    Object::Copy(_roundPrizePrefab, _grandPrizeParentTarget)->Get<MazePrizeViewController>()->SetAvailablePrize(prize);
}

void Screen::CreateStageIndicators() {
  _indicatorsParentTarget->DestroyChildren();
  // The references must go along with the destroyed objects, or the new indicators would be added
  // behind the old ones.
  _stageIndicators.clear();
  for (int i = 0; i < Service().GetTotalStagesCount(); ++i)
    _stageIndicators.push_back(
        Object::Copy(_stageIndicatorPrefab, _indicatorsParentTarget)->Get<MazeStageIndicatorViewController>());
}

void Screen::InitializeStageIndicators() {
  auto& stages = Round().stages;
  // The indicators follow the count of "encounter" stages while this list holds all stages of the
  // round, so the lengths can differ and the loop stops at the shorter.
  for (int i = 0; i < std::min(std::ssize(_stageIndicators), std::ssize(stages)); ++i) {
    _stageIndicators[i]->InitIndicator(i, stages[i].items == 1 || stages[i].items == 2);
    if (i == Position().stage) _stageIndicators[i]->SetIndicatorStageStarted();
  }
}

// ---- The doors

std::vector<Ref<MazeItemViewController>> Screen::DoorsFor(std::size_t count) const {
  // With one or three doors the left middle door serves as the centre, which is why
  // InitializeDoors moves the holder for odd counts. Zero or more than four gives an empty list,
  // and no door is shown.
  switch (count) {
    case 1:
      return {_leftMidDoor};
    case 2:
      return {_leftMidDoor, _rightMidDoor};
    case 3:
      return {_leftMidDoor, _leftSideDoor, _rightSideDoor};
    case 4:
      return {_leftMidDoor, _rightMidDoor, _leftSideDoor, _rightSideDoor};
    default:
      return {};
  }
}

void Screen::InitializeDoors() {
  auto& items = Position().items;
  // Asking for four doors yields all there are, so this checks even those that the stage will not
  // use.
  if (std::ranges::any_of(DoorsFor(4), [](auto& door) { return !door; }))
    return log::Error(
        "MazeMainScreenViewController - InitializeDoors() : At Least One Door Is Null / Not Set In Inspector");
  // All are hidden first, since the stage before may have used more doors than this one.
  for (auto& door : DoorsFor(4)) door->GetObject().SetActive(false);
  _doorItemList = DoorsFor(items.size());
  if (_doorItemList.empty()) return;

  // Three doors leave a remainder of 1 and take the odd position, two or four take the even one.
  float x = items.size() % 2 ? ODD_DOORS_DYNAMIC_POSITION_VALUE : EVEN_DOORS_DYNAMIC_POSITION_VALUE;
  _dynamicPosition->place.SetLocalPosition({x, _dynamicPosition->place.LocalPosition().y});
  for (int i = 0; auto& door : _doorItemList) {
    door->GetObject().SetActive(true);
    door->SetDoorIndex(i, {this, &Screen::OnDoorClicked}, {this, &Screen::OnProgressDoorClaimClicked});
    // The number runs on across rounds: with 5 stages a round, stage 1 of round 2 gives 1 + 5 * 2
    // = 11. The door wraps it to its own list of sprites.
    door->SetDoorSpriteUI(Position().stage + Round().stages.size() * Position().round);
    // Doors opened before are drawn directly, without sound. The closed ones can be pressed only
    // while no open door leads on. The index moves on here, after SetDoorIndex has used it.
    if (items[i++].IsOpened())
      door->UnlockItem(State(), Opening::Direct);
    else
      door->ResetDoorItem(!HasOpenWay(Position()));
  }
}

// The index comes back through callbacks, and the door list may have been rebuilt in between for a
// stage with fewer doors.
bool Screen::IsValidDoorIndex(int index) const {
  if (index >= 0 && index < std::ssize(_doorItemList)) return true;
  log::Error(
      "MazeMainScreenViewController - IsValidDoorIndex() : Bad Door Configuration On Inspector, Please Setup "
      "Door Indexes Properly");
  return false;
}

void Screen::OnDoorClicked(int index) {
  if (!IsValidDoorIndex(index)) return;
  // Without a key the door is not asked for at all; the key count is punched and the key sale
  // opens instead.
  if (Service().AvailableKeys < 1) {
    Tween::PunchScale(_availableKeysText->GetObject(), {0.3f, 0.3f}, 0.5);  // that is why
    return OnSaleButtonClicked();
  }
  Service().ShouldOpenMazeScreenOnKeyReceived = true;
  Tween::PunchScale(_doorItemList[index]->GetObject(), {0.06f, 0.06f}, 0.5);  // somebody is at the handle
  // The door does not open here but in OnDoorOpened, once the service has an answer. If this
  // screen has gone by then, the service claims the prize itself.
  Service().UnlockItem(index, {this, &Screen::OnDoorOpened});
  StayPressedUntil([] { return !Service().IsChanging(); });  // after a failure the maze is asked for
}

void Screen::OnDoorOpened(int index, Shared<MazeStateData> state) {
  if (!IsValidDoorIndex(index)) return;
  // Reads the answer rather than State(), because after an ordinary unlock the service keeps it
  // apart from its stored state. Once a way is open the other doors are locked but stay visible.
  if (HasOpenWay(*state->usersStageData))
    for (auto& door : _doorItemList) door->Lock();
  _doorItemList[index]->UnlockItem(*state, Opening::Played);
}

void Screen::OnSaleButtonClicked() {
  if (auto event = Service().MazeLoginData) Service().OpenSalePopupByID(event->clientData->buyKeysPopupId_Mobile);
}

// ---- From stage to stage

void Screen::OnProgressDoorClaimClicked(int index) {
  if (!IsValidDoorIndex(index)) return;
  // The failure callback holds the door itself, so it need not look it up in a list that may have
  // changed.
  auto door = _doorItemList[index];
  // Disabled before the request, so a second press cannot ask for another advance; a failure
  // enables it again.
  door->SetDoorClaimButtonInteractableState(false);
  MazeService::PlayMazeSound(_claimEffect);
  Service().ShouldOpenMazeScreenOnKeyReceived = true;
  Service().AdvanceNextStage({this, &Screen::PlayStageTransition},
                             {this, [door] { door->SetDoorClaimButtonInteractableState(true); }});
}

void Screen::PlayStageTransition() {
  // The count starts again with each transition and grows only while stages are skipped behind the
  // same mask.
  _advancesInARow = 0;
  // A Mask_Out still pending from the stage before could lift the mask right after it closes.
  _mazeScreenAnimator->ResetTrigger("Mask_Out");
  _mazeScreenAnimator->SetTrigger("Mask_In");
  MazeService::PlayMazeSound(_stageTransitionEffect);
  AfterClip("VoraMaze_Stages_InOut", {this, &Screen::SetNextStageUI});
}

// Behind the mask. When the server leads no further there is no door to show, and the next opening tries again.
void Screen::SetNextStageUI() {
  // Tested before anything is drawn, since the position may already be in the next round while the
  // old round's end has not been shown.
  if (IsNewRound() || Service().HasUserFinishedMazeFeature()) return ShowRoundComplete();
  if (!IsStageToSkip()) return DrawStage();
  // Ten advances in a row are allowed; the eleventh stage to skip closes the screen, so an endless
  // run of such stages cannot hold the player behind the mask.
  if (++_advancesInARow > MostAdvancesInARow) {
    log::Error("MazeMainScreenViewController - SetNextStageUI() : The Stages Never End");
    return OnCloseButtonClicked();
  }
  // Success leads back into this same method, so several stages can be skipped while the mask
  // stays down.
  Service().AdvanceNextStage({this, &Screen::SetNextStageUI}, {this, &Screen::OnCloseButtonClicked});
  ShowWaitOn(GetObject(), [] { return !Service().IsChanging(); });
}

// All is redrawn before Mask_Out is set, so the old stage is not seen again.
void Screen::DrawStage() {
  SetTexts();
  SetGrandPrizes();
  InitializeStageIndicators();
  InitializeDoors();
  _mazeScreenAnimator->SetTrigger("Mask_Out");
  AfterClip("VoraMaze_Stages_InOut", [] { Service().ClaimAnyRemainingRewards(); });
}

// ---- The end of a round

bool Screen::IsNewRound() const {
  // Stays true until OnRoundCompletedCollectClicked moves the baseline to the new round.
  return Position().round > _previousRoundNumber;
}

void Screen::ShowRoundComplete() {
  // Touches pass from the button panel to the end panel here, and CloseRoundCompletedPopup gives
  // them back.
  _buttonPanelCanvasGroup->takesTouches = false;
  _mazeEndCanvasGroup->takesTouches = true;
  _endEventCollectButton->SetInteractable(true);
  Utils::TweenTextEffect(_roundCompleteGrandPrizeText, Service().GrandPrize);
  _roundCompletedNumberText->Set(Utils::GetRankText(_currentRoundNumber));

  // A copy, since the list is padded below and the service's own must stay as it is.
  auto prizes = Service().GrandAvailablePrizesOnComplete;
  // The first cell is the middle one, so {A, B} becomes {none, A, B}.
  if (prizes.size() == 2) prizes.insert(prizes.begin(), nullptr);  // a pair leaves the middle cell out
  // Fills up with null or cuts off to match the cells, so one index serves both lists.
  prizes.resize(_roundCompletePrizeList.size());
  for (std::size_t i = 0; i < prizes.size(); ++i) _roundCompletePrizeList[i]->SetAvailablePrize(prizes[i]);

  _mazeScreenAnimator->SetTrigger("RoundComplete_Start");
  MazeService::PlayMazeSound(_roundCompleteEffect);
}

void Screen::OnRoundCompletedCollectClicked() {
  _endEventCollectButton->SetInteractable(false);
  Utils::DoPressAnimation(_endEventCollectButton);
  MazeService::PlayMazeSound(_roundRewardsEffect);
  _mazeScreenAnimator->SetTrigger("RoundComplete_End");
  AfterClip("VoraMaze_RoundComplete_Out", [this] {
    if (Service().HasUserFinishedMazeFeature()) return ShowEventEnd();
    // Without this IsNewRound would stay true, and BeginNextRound would end up showing the same
    // round's end again.
    _previousRoundNumber = Position().round;
    _roundCompletedPopup->GetObject().SetActive(true);
  });
}

// The screen stays beneath the end pop-up and is removed when that one is destroyed.
void Screen::ShowEventEnd() {
  Service().RemoveMazeSideButton();
  PopupManager::showChildPopup(Popup::New()
                                   ->WithName("MAZE_EVENT_END_POPUP")
                                   ->WithPrefab(_mazeEventEndPopup)
                                   ->WithParent(neighbours::mainCanvas())
                                   ->WithPopupType(PopupType::PopupCanvas)
                                   ->WithPopupDestroyed({this, &Screen::EndPopup}));
}

void Screen::CloseRoundCompletedPopup() {
  _buttonPanelCanvasGroup->takesTouches = true;
  _mazeEndCanvasGroup->takesTouches = false;
  _roundCompletedPopup->ClosePopup({this, &Screen::BeginNextRound});
}

void Screen::BeginNextRound() {
  _mazeScreenAnimator->SetTrigger("Reset");
  // Passing the stored state back stores nothing new but refreshes the grand prize and the keys.
  // Advancing left those alone, so the round's end could still show the finished round's prizes.
  Service().UpdateStateData(Service().MazeStateData);
  // The new round may have another number of stages, so the indicators are made anew before
  // SetNextStageUI fills them.
  CreateStageIndicators();
  SetNextStageUI();
  // Set a moment later, so that the Reset above is taken first.
  After(0.1, this, [this] { _mazeScreenAnimator->SetTrigger("Feature_In_Direct"); });
}

// ---- Help

bool Screen::ShowTutorialIfDue() {
  if (!Service().ShouldShowMazeStageTutorial()) return false;
  // Stored when the tutorial appears, not when it is finished, so leaving halfway does not bring
  // it back.
  Preferences::SetInt(ConstPlayerPrefs::MAZE_STAGE_TUTORIAL, 1);
  _tutorialObject->SetActive(true);
  _handPointerAnimator->SetTrigger(START);
  return true;
}

void Screen::OnTutorialButtonClicked(bool isSkip) {
  _tutorialObject->Get<FadeGroup>()->interactable = false;
  _handPointerAnimator->SetTrigger(END);
  _spotlightAnimator->SetTrigger(END);
  AfterClip("TutorialSpotlight_Outro", [=, this] {
    _tutorialObject->SetActive(false);
    // Going through with the tutorial presses the first door, which spends a key like a press by
    // the player; skipping just hides the help.
    if (!isSkip) _doorItemList.front()->PressDoor();
  });
}

void Screen::OnRoundButtonCliked() {
  // Disabled until an answer comes; the service reports the answer before it looks for errors, so
  // a failure enables the button too.
  _roundsButton->SetInteractable(false);
  Service().OpenRounds(this, {this, [] { UIlogic::TellOfRefusal(); }},
                       {this, [this] { _roundsButton->SetInteractable(true); }});
}

void Screen::OnInfoButtonClicked() {
  Object::Copy(_infoScreenPrefab, _infoScreenParentTarget);
}

}  // namespace Features::Maze
