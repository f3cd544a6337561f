/*
 * Drives the mini-game button inside a slot machine and the panel that slides out of it. InitSetup
 * stores the managers and subscribes; from then on bet changes, challenge updates and task pushes
 * refresh the panel and may open it through ExpandForAWhile, which also starts the timer that
 * closes it. Opening and closing both go through ToggleWidgetActiveState, so that
 * _isWidgetExpanded, the fade and the animator trigger change together. A press and arriving keys
 * both lead to OpenEncounter, which asks the server before a popup opens.
 */
#include "features/key_games/mini_game/widgets/MiniGameWidgetSlot.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "engine/motion/Animator.h"
#include "features/key_games/KeyBets.h"
#include "features/key_games/KeySale.h"
#include "features/key_games/KeyTasks.h"
#include "kit/ShouldDoService.h"
#include "network/NobodyWaits.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "services/TaskWidget.h"
#include "slots/engine/BetWeightService.h"
#include "slots/engine/Slot.h"
#include "slots/engine/SlotCredits.h"

namespace Features::MiniGame {

REGISTER_COMPONENT(MiniGameWidgetSlot);

namespace {

// A negative qualified bet locks the challenge at every stake. Otherwise the lock holds while the
// current bet is below it: with a least of 500, a bet of 499 is locked and 500 is not. With the
// weights switched off nothing is locked. Slot::instance is read before any test, so it must exist
// here.
bool IsChallengeLocked() {
  auto& weights = BetWeightService::Instance();
  auto& credits = Slot::instance->refs.credits;
  std::int64_t least = weights.GetMiniGameQualifiedBet();
  return weights.UseMiniGameBetsWeight() && (least < 0 || (credits && credits->getCurrentBet() < least));
}

}  // namespace

// ---- Life

void MiniGameWidgetSlot::InitSetup(const Ref<MiniGameCoreManager>& manager,
                                   const Ref<MiniGameWidgetsManager>& widgets) {
  // Forgetting the last task makes OnChallengesUpdated draw the current one as new instead of
  // announcing a completed challenge.
  _oldTask = nullptr;
  if (manager->IsChallengesAvailable()) OnChallengesUpdated();
  // The widgets manager doubles as the mark of a finished setup. Later calls stop here, so the
  // press handler and the bet condition are not added twice.
  if (_miniGameWidgetsManager) return;
  _miniGameWidgetsManager = widgets;
  // Follow stores the manager that the IsBetTooLow condition reads, so it comes before that
  // condition is handed over.
  Follow(manager);
  raiseYourBet->ShowWhile([this] { return IsBetTooLow(); });
  expandWidgetBtn->OnPress.Add(this, &MiniGameWidgetSlot::OnClickedExpand);
  DownloadLooks();
}

void MiniGameWidgetSlot::DownloadLooks() {
  auto looks = MiniGameCoreManager::ClientData();
  ShowPicture(looks->slotWidgetIcon, expandWidgetBtn->Get<Image>());
  ShowPicture(looks->widgetBGImageURL, _widgetBGImage);
  ShowPicture(looks->widgetLockImageURL, _widgetLockImage);
}

// Only the face that shows listens, so that nothing opens twice, or in the lobby.
void MiniGameWidgetSlot::OnEnabled() {
  MiniGameWidget::OnEnabled();
  // The closed state is set outright, without a tween: OnDisabled may have stopped a fade midway,
  // which would leave the flag and the alpha in disagreement.
  _isWidgetExpanded = expandedPanel->takesTouches = false;
  expandedPanel->SetAlpha(0);
  MiniGameCoreManager::UpdateChallenges.Add(this, &MiniGameWidgetSlot::OnChallengesUpdated);
  MiniGameCoreManager::UpdateProgressTask.Add(this, &MiniGameWidgetSlot::OnTaskProgress);
  Slot::OnChangedBet.Add(this, &MiniGameWidgetSlot::OnBetChanged);
  Slot::OnInitializing.Add(this, &MiniGameWidgetSlot::OnBetChanged);
  // The manager is looked up here because _miniGameCoreManager is still unset when the face is
  // enabled before InitSetup.
  if (auto manager = MiniGameCoreManager::Find())
    manager->OnMiniGameSpinResponseEvent.Add(this, &MiniGameWidgetSlot::OnKeysArrived);
}

void MiniGameWidgetSlot::OnDisabled() {
  // A close job left running could fire after OnEnabled has reset the flag, and the toggle would
  // then open the panel instead of closing it.
  _timedCloseWidgetJob.Kill();
  Tweens::KillOf(expandedPanel);
  MiniGameCoreManager::UpdateChallenges.RemoveAllOf(this);
  MiniGameCoreManager::UpdateProgressTask.RemoveAllOf(this);
  Slot::OnChangedBet.RemoveAllOf(this);
  Slot::OnInitializing.RemoveAllOf(this);
  if (_miniGameCoreManager) _miniGameCoreManager->OnMiniGameSpinResponseEvent.RemoveAllOf(this);
}

// Reached from ShowState once the player has finished the feature. The switch to LOBBY deactivates
// both machine faces, this one included.
void MiniGameWidgetSlot::OnFinished() {
  _miniGameWidgetsManager->EnableWidgetTypeAndDisableOther(MgWidgetTypes::LOBBY);
}

// ---- Into the encounter

void MiniGameWidgetSlot::OnButtonClickedHandler() {
  if (!IsStoredElseFetch()) return;
  // Stays off until the reply runs the callback in OpenEncounter, so a second press cannot send a
  // second request meanwhile.
  openMiniGameBtn->SetInteractable(false);
  SideButtonBase::OnButtonClickedHandler();
  MiniGameCoreManager::PlayMiniGameSound(_clickShootSound);
  OpenEncounter(PlayerWaits());
}

// Who has left for the lobby meanwhile has gone on.
void MiniGameWidgetSlot::OpenEncounter(const std::optional<PlayerWaits>& wait) {
  // The lambda copies wait, since the caller's temporary is gone when the reply comes. With a wait
  // the player pressed the button, and the popup opens unless that wait is over; without one keys
  // started it, and the popup is added only if this widget is still active. The button is enabled
  // before either test, so an abandoned request gives it back too.
  auto open = [=, this](bool) {
    openMiniGameBtn->SetInteractable(true);
    if (wait ? wait->IsOver() : !IsActiveAndEnabled()) return;
    wait ? _miniGameCoreManager->OpenEncounterPopup(SHOW_POPUP_STATE::OPEN, PopupOpener::Wait::AfterTap)
         : _miniGameCoreManager->OpenEncounterPopup(SHOW_POPUP_STATE::ADD_POPUP, PopupOpener::Wait::Unseen);
  };
  _miniGameCoreManager->SendHttpPostMgEnterEncounter({this, open}, !wait);
}

void MiniGameWidgetSlot::OnKeysArrived() {
  MiniGameCoreManager::PlayMiniGameSound(_receiveKeySound);
  if (receivedKeysEffectAnimator) {
    receivedKeysEffectAnimator->GetObject().SetActive(true);
    receivedKeysEffectAnimator->SetTrigger(COLLECT_KEYS);
    // Keys that arrive again within the four seconds restart the hiding, so the earlier job does
    // not cut the new effect short.
    _keysEffectEnd.Kill();
    _keysEffectEnd = After(4, this, [this] { receivedKeysEffectAnimator->GetObject().SetActive(false); });
  }
  NobodyWaits unseen;
  if (_miniGameCoreManager->ShouldOpenEncounterOnKeyReceived && ShouldDoService::Instance().ShouldAutoOpenMiniGame())
    OpenEncounter();
}

// ---- The bet

void MiniGameWidgetSlot::OnBetChanged() {
  if (!Slot::instance || !_miniGameCoreManager) return;
  if (!MiniGameCoreManager::IsChallengesAvailable()) {
    ExpandForAWhile();
    return ShowKeyQualification();
  }
  auto task = MiniGameCoreManager::CurrentTask();
  if (!task) return;
  // An open panel keeps its content, which may still be the full bar of a challenge just
  // completed. A closed one is filled before it slides out, and its task is remembered as the one
  // shown.
  if (!_isWidgetExpanded) UpdateWidgetData(*(_oldTask = task));
  ExpandForAWhile();
  ShowChallengeLock();
}

// NoList and NoRound leave the label and the bar as they were, while OnlyZero is logged and the
// result still shown. The bar is redrawn for a qualified bet only.
void MiniGameWidgetSlot::ShowKeyQualification() {
  using enum BetQualification::Flaw;
  int round = _miniGameCoreManager->GetCurrentRound();
  auto bet = QualifyBet(round);
  if (bet.flaw == NoList) return log::Error("MiniGameWidgetSlot - The ans tuple of the bet qualified is null");
  if (bet.flaw == NoRound)
    return log::Error("{0} - There is an error while updating widget progress bar {1}", "MiniGameWidgetSlot",
                      NoBetsInRound(round));
  if (bet.flaw == OnlyZero)
    log::Error("MiniGameWidgetSlot: Error in IsBetQualifiedBySettings! 'miniGameQualifiedValues' has a single value!");
  _raiseYourBetLockLabel->SetActive(!bet.isQualified);
  if (bet.isQualified) bet.ShowIn(*widgetProgressFillAmount);
}

// With challenges, the hint needs both a current task and a lock, so it stays away when there is
// no task.
bool MiniGameWidgetSlot::IsBetTooLow() const {
  if (!MiniGameCoreManager::IsChallengesAvailable())
    return QualifyBet(_miniGameCoreManager->GetCurrentRound()).IsTooLow();
  return MiniGameCoreManager::CurrentTask() && IsChallengeLocked();
}

void MiniGameWidgetSlot::ShowChallengeLock() {
  bool isLocked = IsChallengeLocked();
  _raiseYourBetLockLabel->SetActive(isLocked);
  _progressionObject->SetActive(!isLocked);
}

// ---- The challenge

void MiniGameWidgetSlot::OnChallengesUpdated() {
  auto task = MiniGameCoreManager::CurrentTask();
  if (!task) return;
  // Stores the new task and yields the one shown before. None means a first display; otherwise the
  // update is taken as the completion of the previous challenge.
  auto finished = std::exchange(_oldTask, task);
  if (!finished) {
    UpdateWidgetData(*task);
    if (_isWidgetExpanded) ToggleWidgetActiveState();
    return;
  }
  // The finished challenge is drawn once more, then its text and bar are forced to full:
  // OnTaskProgress does not renew _oldTask, so the progress stored in it may be behind. The popup
  // below belongs to the new task.
  UpdateWidgetData(*finished);
  std::string all = Utils::ToNumberFormatted(finished->num, 2);
  _scrollBarText->Set(all + "/" + all);
  _challengesFill->SetFill(1);
  ExpandForAWhile();
  ShowTaskPopup(task->popupOnCompleteMobileGeneral);
}

void MiniGameWidgetSlot::OnTaskProgress(std::shared_ptr<convertableObjects> push) {
  auto task = std::dynamic_pointer_cast<Data::MiniGameTask>(push);
  if (!task) return log::Error("MiniGameWidgetSlot - The object is not a mini game task as expected");
  UpdateWidgetData(*task);
  // The percent is renewed only while the panel is closed. Pushes that arrive while it is open do
  // not move the mark against which the next one is judged.
  if (!_isWidgetExpanded) {
    auto step = Utils::NeedToOpenWidget(*task, _lastActiveTaskPercent);
    _lastActiveTaskPercent = step.percent;
    if (!step.staysClosed) ExpandForAWhile();
  }
  MiniGameCoreManager::SetCurrentTask(task);
}

void MiniGameWidgetSlot::UpdateWidgetData(const Data::MiniGameTask& task) {
  _scrollBarText->Set(ProgressTextOf(task));
  _challengeText->Set(task.text);
  _challengesFill->SetFill(FillOf(task));
  auto prize = task.availablePrizesData.empty() ? nullptr : task.availablePrizesData.front();
  // The text and the bar are set before this, so a task without a prize, or a face without
  // _dartsAmount, still shows its progress.
  if (!prize || !_dartsAmount) return;
  _dartsAmount->Set(prize->clientInfo);
  _prizeImage->SetSprite(AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
}

// ---- The panel

// Once all challenges are done there is nothing to show, and the picture leads where its small button does.
void MiniGameWidgetSlot::OnClickedExpand() {
  if (!MiniGameCoreManager::IsChallengesAvailable()) return;
  // Has to come before CurrentTask is dereferenced below, which needs a task to exist.
  if (MiniGameCoreManager::IsChallengesOver()) return OnButtonClickedHandler();
  _animator->SetTrigger(PRESS);
  if (_isWidgetExpanded) return ToggleWidgetActiveState();
  UpdateWidgetData(*MiniGameCoreManager::CurrentTask());
  ExpandForAWhile();
}

// An open panel keeps its running timer: a call five seconds after opening changes nothing, and
// the panel still closes two seconds later.
void MiniGameWidgetSlot::ExpandForAWhile() {
  if (_isWidgetExpanded || !IsActiveAndEnabled()) return;
  // The toggle kills _timedCloseWidgetJob, so the new delay has to start after it.
  ToggleWidgetActiveState();
  CloseWidgetAfterDelay(TIME_WIDGET_OPEN);
}

void MiniGameWidgetSlot::CloseWidgetAfterDelay(double seconds) {
  _timedCloseWidgetJob = After(seconds, this, {this, &MiniGameWidgetSlot::ToggleWidgetActiveState});
}

void MiniGameWidgetSlot::ToggleWidgetActiveState() {
  _timedCloseWidgetJob.Kill();
  _isWidgetExpanded = !_isWidgetExpanded;
  // A fade still under way would pull the alpha against the new one. Likewise the opposite trigger
  // is reset below, as one not yet consumed could play later and undo this change.
  Tweens::KillOf(expandedPanel);
  Tween::Fade(expandedPanel, _isWidgetExpanded ? 1 : 0, 0.4);
  widgetAnimator->ResetTrigger(_isWidgetExpanded ? CLOSE : OPEN);
  widgetAnimator->SetTrigger(_isWidgetExpanded ? OPEN : CLOSE);
  if (_isWidgetExpanded) ShowBooster();
}

}  // namespace Features::MiniGame
