/*
 * Replays the completions the player has not seen, moving both bars along, before it frees the
 * buttons. initPopup draws the starting state, SetTasks turns the listener's AllCompletedTasks
 * into a queue, and CheckForCompletedTasksSequence works through that queue on timers. EndReplay
 * then brings the secondary bar to the held state, shows the main bar's prizes and unlocks the
 * screen. Later changes arrive through Follow and ReplayMore. AllCompletedTasks is shared with the
 * listener and must stay filled until EndReplay has read it; it is cleared there and on disabling.
 */
#include "features/infinite/InfiniteChallengesPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/TimerUtils.h"
#include "core/log.h"
#include "features/infinite/InfiniteChallengesEvents.h"
#include "features/infinite/InfiniteChallengesTutorial.h"
#include "features/infinite/Neighbours.h"
#include "kit/Collect.h"
#include "records/sales/DynamicPopup.h"
#include "screens/RulesOf.h"
#include "screens/TimeIsUp.h"
#include "selling/purchase/IAPManager.h"
#include "selling/sales/DynamicPopupTriggers.h"
#include "shell/startup/GameManager.h"
#include "sound/VoraSoundManager.h"
#include "ui/AutoSpin.h"
#include "ui/PopupManager.h"
#include "ui/Utils.h"

namespace Features::InfiniteChallenges {

REGISTER_COMPONENT(InfiniteChallengesPopup);

namespace {

using Screen = InfiniteChallengesPopup;
constexpr float SecondsToNextTask = 0.25f;  // the buttons wait for the last one

// Dereferences the instance unchecked, so the listener must exist. OnDisabled tests for it first,
// as the screen may outlive the listener.
InfiniteChallengesListener& Service() {
  return *InfiniteChallengesListener::Instance;
}

// With those of a milestone that the same spin has passed: they are paid together.
void ShowUltimatePrizes(const InfiniteChallengesData& state, const Prizes& won) {
  // Comparing with an optional that holds true leaves out entries whose flag is unset as well as
  // those where it is false.
  auto ultimate = std::ranges::find(state.mainBar, std::optional(true), &MainBarData::isUltimateReward);
  if (ultimate == state.mainBar.end()) return;
  auto completed = Shared<objectLogic::AllChallengesCompleted>::New();
  // The entry's own list is used only when nothing was won; otherwise the won prizes take its
  // place, and the two lists are not joined.
  for (auto& prize : won.empty() ? ultimate->availablePrizes : won)
    completed->prizesArray.push_back(AvailablePrizesUtils::ConvertAvailablePrizesDataToMessage(prize));
  neighbours::showAllChallengesCompletedPopup(completed);
}

// Once. The server pays them when the last has been seen.
void ShowMainBarRewards(InfiniteChallengesData& state) {
  // The prizes and the flag are taken out of the shared state as they are read, so a second call
  // with the same state opens nothing again.
  auto prizes = std::exchange(state.mainBarRewards, {});
  if (std::exchange(state.isCompletedNowMainBar, false)) return ShowUltimatePrizes(state, prizes);
  for (auto& prize : prizes) {
    // Comparing addresses finds the last position even if two prizes hold equal values. Of three
    // prizes, the first two get an empty action and the third carries the collect request.
    bool isLast = &prize == &prizes.back();
    neighbours::showLoungeRewardPopup(prize,
                                      isLast ? &InfiniteChallengesListener::SendCollectRewardsToServer : Action<>());
  }
}

}  // namespace

// ---- Coming and going

void Screen::initPopup(const AnyData& data) {
  Shared<InfiniteChallengesData> state = data.As<InfiniteChallengesData>();
  // Without a state in the popup's data, the listener's held one is drawn.
  if (!state) state = Service().GetUpdatedData();
  int mainEarned = 0, secondaryEarned = 0;
  for (auto& done : Service().AllCompletedTasks) {
    mainEarned += done.completedTimes * done.pointsRewardMainBar;
    // Not multiplied by completedTimes, unlike the main bar's sum: this total only answers whether
    // anything was earned, here and in the bar's Init. The true amounts are counted during the
    // replay.
    secondaryEarned += done.pointsRewardSecondaryBar;
  }
  // The replay counts up from here. With nothing earned the bar already stands at its present
  // points; otherwise it starts from the points before, where the listener's -1 becomes 0.
  _previousSecondaryBarPoints =
      secondaryEarned < 1 ? state->pointsRewardSecondaryBar : std::max(Service().PreviousSecondaryBarPoints(), 0);

  SetDayTimer(*state);
  SetTasks(*state);
  _secondaryBar->OnPrizesPopupEndEvent = {this, &Screen::onChildPopupEnd};
  _secondaryBar->Init(*state, secondaryEarned);
  _mainBar->InitChallengesProgressBar(*state, mainEarned);
  for (auto& decoration : roundTwoObjects) decoration->SetActive(neighbours::isRoundTwoActiveItemsCollections());
  popupAnimator->SetTrigger(START);
  if (ThemeSound) VoraSoundManager::Instance->PlayMusicClip(ThemeSound, GetObject());
  // Has to follow SetTasks and the secondary bar's Init, since it asks whether tasks are queued
  // and whether a present is open.
  CheckForTutorial();
  Service().DisableLoadingScreen();
  BindButtons();
  toggleButtonsInteraction(false);
  // The buttons stay locked from the line above until EndReplay, which also runs when the queue is
  // empty.
  _replay = After(1, this, {this, &Screen::CheckForCompletedTasksSequence});
  InfiniteChallengesListener::OnInfiniteChallengesDataUpdatedEvent.Add(this, &Screen::Follow);
  InfiniteChallengesListener::OnCompletedInSight.Add(this, &Screen::ReplayMore);
}

void Screen::SetDayTimer(const InfiniteChallengesData& state) {
  auto left = state.endDayDate.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc();
  std::int64_t milliseconds = std::chrono::duration_cast<std::chrono::milliseconds>(left).count();
  // With less than a millisecond left no timer is set.
  if (milliseconds < 1) return;
  TimerUtils::SetTimer({.timerName = "InfiniteChallenges Main Event",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = milliseconds,
                        .text = TimerText,
                        .onTimerEnded = {this, &Screen::EndWithDay},
                        .includeDays = true,
                        .amountOfTimeParams = 3});
}

// A present that is being opened is seen first.
void Screen::EndWithDay() {
  // Asks again every half second until the present has been closed.
  if (_secondaryBar->IsShowingPresent()) return void(After(0.5, this, {this, &Screen::EndWithDay}));
  UIlogic::CloseAtTheEnd(*this);
}

void Screen::SetTasks(const InfiniteChallengesData& state) {
  auto& tasks = state.tasksList;
  if (tasks.empty())
    log::Error("InfiniteChallengesPopup: tasks list data is NULL!");
  else if (tasks.size() != tasksContainer.size())
    log::Error(
        "{0}: tasks list data length ({1}) is not equal to the number of the tasks containers "
        "available! ({2})",
        "InfiniteChallengesPopup", tasks.size(), tasksContainer.size());
  // Containers beyond the number of tasks are hidden, and tasks beyond the number of containers
  // are left out. A mismatch is only logged.
  for (size_t i = 0; i < tasksContainer.size(); ++i) {
    auto& container = tasksContainer[i];
    container->GetObject().SetActive(i < tasks.size());
    if (i >= tasks.size()) continue;
    container->Fill(tasks[i]);
    container->ToggleTaskProgress(InfiniteChallengesSecondaryBar::IsSwitchedOn());
    // Entries of the same task are added up into one place in the queue: two entries completed 2
    // and 3 times become a single one with times 5.
    int times = 0;
    for (auto& done : Service().AllCompletedTasks)
      if (done.activityLogID == tasks[i].activityLogID) times += done.completedTimes;
    if (times > 0) _completedTasks.push_back({container, times});
  }
}

void Screen::CheckForTutorial() {
  bool isKnown = Preferences::Has(ConstPlayerPrefs::INFINITE_CHALLENGES_TUTORIAL);
  bool isBusy = !_completedTasks.empty() || _secondaryBar->IsShowingPresent();
  // The tutorial gives way to a replay, to an open present and to a popup that goes by itself. As
  // the preference is not written here, it can still come at a later opening.
  if (isKnown || isBusy || GoesByItself(PopupData)) return;
  _tutorialInstance = Object::Copy(_tutorialPrefab, PopupManager::GetCanvas(PopupType::PopupCanvas));
  _tutorialInstance->Get<InfiniteChallengesTutorial>()->OnTutorialEnded = {this, &Screen::onChildPopupEnd};
}

void Screen::ClosePopup() {
  toggleButtonsInteraction(false);
  DestroyAfterOutro(popupAnimator, "LoungeMain_Intro");
}

void Screen::OnDisabled() {
  if (_tutorialInstance) _tutorialInstance->Destroy();
  DialogResponseObj({});
  // Completions left over from a replay that was cut short are dropped, so the next opening does
  // not show them again.
  if (InfiniteChallengesListener::Instance) Service().AllCompletedTasks.clear();
}

// ---- The replay

// A task shows once, however often it was completed: after a long evening that may be dozens of times.
void Screen::CheckForCompletedTasksSequence() {
  if (_completedTasks.empty()) return EndReplay();
  auto [container, times] = _completedTasks.front();
  _completedTasks.pop_front();
  // The exchange hands true to the first task of a replay and false to the rest, until EndReplay
  // resets the flag.
  float seconds = container->ShowCompleted(!std::exchange(_hasFanfare, true));
  After(seconds / 2, this, [=, this] { CountCompletions(container->TaskData, times); });
  // Tasks overlap, but the end waits for the last one. With three tasks of 2 seconds each, they
  // start at 0, 0.25 and 0.5, are counted at 1, 1.25 and 1.5, and EndReplay runs at 2.5.
  _replay = After(_completedTasks.empty() ? seconds : SecondsToNextTask, this,
                  {this, &Screen::CheckForCompletedTasksSequence});
}

void Screen::CountCompletions(const InfiniteChallengeTask& task, int times) {
  // ReplayMore sets this when the main bar already shows the held state; counting again would add
  // the same points twice.
  if (_areCounted) return;
  _mainBar->CountCompletion(task.pointsRewardMainBar * times);
  int maximum = Service().GetUpdatedData()->maxPointsOnSecondaryBar, earned = task.pointsRewardSecondaryBar * times;
  _secondaryBar->SetSecondaryProgressBar(_previousSecondaryBarPoints, earned, maximum);
  // Keeps the start for the next task within one bar: 8 points plus 5 with a maximum of 10 make
  // 13, which is stored as 3.
  _previousSecondaryBarPoints =
      InfiniteChallengesSecondaryBar::PointsInBar(_previousSecondaryBarPoints + earned, maximum);
}

void Screen::EndReplay() {
  _hasFanfare = false;
  toggleButtonsInteraction(!_tutorialInstance);
  // What was completed during the replay only counts, and a new day may have emptied the bar before it.
  auto held = Service().GetUpdatedData();
  int now = held->pointsRewardSecondaryBar, maximum = held->maxPointsOnSecondaryBar;
  int missing = now - _previousSecondaryBarPoints;
  // A difference of whole bars is skipped, so a bar left full at 10 is not redrawn when the state
  // says 0. From 3 to a held 7 it counts up by 4; from 7 to a held 2 it earns 0 and simply shows
  // 2. The test for a positive maximum must come before the remainder, which would otherwise
  // divide by zero.
  if (!Service().AllCompletedTasks.empty() && maximum > 0 && missing % maximum != 0)
    _secondaryBar->SetSecondaryProgressBar(std::min(now, _previousSecondaryBarPoints), std::max(missing, 0), maximum);
  _previousSecondaryBarPoints = now;
  _secondaryBar->OnShownAllCompletedTasksHandler();
  CheckForMainBarUpdates(*held);
  // Only now, because the correction of the bar above still asks whether there were completions.
  Service().AllCompletedTasks.clear();
  if (!_tutorialInstance) CheckForAutoClose();
}

void Screen::CheckForMainBarUpdates(InfiniteChallengesData& state) {
  ShowMainBarRewards(state);
  _mainBar->UpdateProgress(state);
}

// A replay ends with it.
void Screen::Follow(const InfiniteChallengesListener::State& state) {
  // During a replay, or when the new state itself carries completed tasks, the main bar is left
  // alone. Updating it at once would show the result and the prizes before the tasks that earned
  // them.
  bool isReplayed = _replay || std::ranges::any_of(state->tasksList, &InfiniteChallengeTask::completedTimes);
  if (!isReplayed) CheckForMainBarUpdates(*state);
}

// Of the spin in whose midst it was opened. The bars may have known of it from the start.
void Screen::ReplayMore() {
  auto held = Service().GetUpdatedData();
  _areCounted = _mainBar->Shows(*held);
  SetTasks(*held);
  if (_replay) return;  // it is about to begin
  toggleButtonsInteraction(false);
  CheckForCompletedTasksSequence();
}

// ---- The buttons

void Screen::BindButtons() {
  auto bind = [this](const Ref<Button>& button, void (Screen::*deed)()) {
    // The method pointer is captured by value, as the press comes long after bind has returned.
    button->OnPress.Add(this, [=, this] {
      toggleButtonsInteraction(false);
      After(Utils::DoPressAnimation(button), this, [=, this] {
        // The unlocking must precede the deed: ClosePopup locks the buttons for the outro, and
        // unlocking afterwards would undo that.
        toggleButtonsInteraction(true);  // what it opens locks them for as long as that lasts
        (this->*deed)();
      });
    });
  };
  bind(CloseButton, &Screen::ClosePopup);
  bind(InfoButton, &Screen::ShowRules);
  bind(TopLeftButton, &Screen::OpenCollections);
  bind(TopRightButton, &Screen::OpenSale);
  TopLeftButton->GetObject().SetActive(neighbours::areLoungeCollectionsActive());
  TopRightButton->GetObject().SetActive(DynamicPopupTriggers::HasInfiSale());
  DynamicPopupTriggers::RefreshInfiSale();
}

void Screen::toggleButtonsInteraction(bool state) {
  SetButtonsInteractable({TopRightButton, TopLeftButton, InfoButton, CloseButton}, state);
}

void Screen::ShowRules() {
  PopupManager::showChildPopup(RulesOf(*this, InfiniteChallengesListener::PopupName, InformationPopup));
}

void Screen::OpenCollections() {
  ClientEventsHandler::SendEvent(InfiniteChallengesEvents::CollectionClickEvent);
  neighbours::openLoungeCollections();
}

void Screen::OpenSale() {
  ClientEventsHandler::SendEvent(InfiniteChallengesEvents::SaleClickEvent);
  _salePopup = DynamicPopupTriggers::ShowInfiSale();
  // No sale may have opened. The click is reported either way, the impression only for a sale that
  // is there.
  if (!_salePopup) return;
  ClientEventsHandler::SendEvent(InfiniteChallengesEvents::SaleImpressionEvent);
  GameManager::iAPManager->OnPaymentCompleted.AddOnly(this, &Screen::OnSalePurchased);
  _salePopup->OnDestroyedAction.AddListener({this, [this] {
                                               // While a payment is busy the reference is kept,
                                               // because OnSalePurchased needs it to recognise the
                                               // purchase as one from this sale.
                                               if (!GameManager::iAPManager->IsBusy()) _salePopup = {};
                                             }});
}

// Who has bought goes back to playing once the sale has closed. It may do that while the payment is still under way.
void Screen::OnSalePurchased(PaymentStatus status) {
  // An empty reference means that no sale of this screen is concerned, so a successful payment
  // made elsewhere does not close it.
  if (status != PaymentStatus::succeded || !_salePopup) return;
  GameManager::DynamicPopup->loungeSales.clear();
  TopRightButton->GetObject().SetActive(false);
  auto sale = std::exchange(_salePopup, {});
  // With its script still there, the sale closes this screen when it is destroyed. Without it that
  // moment has passed and a listener would wait in vain, so the screen closes at once.
  sale->script ? sale->OnDestroyedAction.AddListener({this, &Screen::ClosePopup}) : ClosePopup();
}

}  // namespace Features::InfiniteChallenges
