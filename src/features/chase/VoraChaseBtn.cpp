/*
 * Draws the current chase task on a lobby button and opens or closes the widget beside it. SetupUI
 * is the way in for a new or changed task: it fills the texts, dial and prizes and may open the
 * widget for a few seconds. A timer turns between progress and prizes. CompletedTask holds the
 * finished view for three seconds, during which updates and turns are ignored, and then makes way
 * for the next task.
 */
#include "features/chase/VoraChaseBtn.h"

#include "core/log.h"
#include "features/chase/VoraChaseController.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/design/LobbyDesign.h"
#include "services/Pictures.h"
#include "slots/engine/SlotEvents.h"
#include "ui/Utils.h"

namespace Features::VoraChase {

REGISTER_COMPONENT(VoraChaseBtnParts);
REGISTER_COMPONENT(VoraChaseBtn);

void VoraChaseBtn::OnStart() {
  LobbyDynamicButtonBase::OnStart();
  SlotEvents::OnInitializing.Add(this, [this] { After(2, this, {this, &VoraChaseBtn::Toggle}); });
}

// The button shows only while there is a task.
void VoraChaseBtn::OnEnabled() {
  _currentChallengeData ? LobbyDynamicButtonBase::OnEnabled() : GetObject().SetActive(false);
}

// The parts are copied under the button at first use, so other methods must reach them through
// here and not through _parts.
VoraChaseBtnParts& VoraChaseBtn::Parts() {
  if (!_parts)
    _parts = Object::Copy(Resources::LoadTemplate("Chase/LobbyParts"), GetObject())->Get<VoraChaseBtnParts>();
  return *_parts;
}

// ---- Opening and closing

void VoraChaseBtn::OnButtonClicked() {
  OnButtonClick();
  // Presses are dropped while the widget is still moving, or a quick second one would turn it
  // round midway.
  if (!_deafness) Toggle();
}

void VoraChaseBtn::Toggle() {
  if (!IsActiveAndEnabled()) return;
  openedAnimationOn = !openedAnimationOn;
  IgnoreTouches(1.4);
  Parts().widgetAnimator->SetTrigger(openedAnimationOn ? pressTrigger : closeTrigger);
}

void VoraChaseBtn::OpenForAWhile() {
  openedAnimationOn = true;
  // Covers the three seconds that it stays open and a further second and a half for closing.
  IgnoreTouches(4.5);
  Parts().widgetAnimator->SetTrigger(openTrigger);
  After(3, this, {this, &VoraChaseBtn::ForceCloseChaseWidget});
}

void VoraChaseBtn::ForceCloseChaseWidget() {
  // Does nothing when the widget is already shut, so the delayed call may come after the player
  // has closed it.
  if (std::exchange(openedAnimationOn, false)) Parts().widgetAnimator->SetTrigger(closeTrigger);
}

void VoraChaseBtn::IgnoreTouches(double seconds) {
  _deafness.Kill();
  // The job has no work to do; that it is still pending is what makes the button deaf.
  _deafness = After(seconds, this, [] {});
}

// ---- The task

void VoraChaseBtn::SetupUI(const Chase::Task& task, bool doOpenAnimation, bool isCompleted) {
  // While a finished task is on show, an update would overwrite it.
  if (!task || showingEndingTask) return;
  try {
    ShowTask(task);
    OpenBesideTournament(doOpenAnimation, isCompleted);
  } catch (const std::exception& error) {
    log::Error("Failed SetupUI vora chase - " + ExceptionText(error));
  }
}

void VoraChaseBtn::ShowTask(const Chase::Task& task) {
  bool isBack = !std::exchange(_currentChallengeData, task);
  // Coming from no task, the button was hidden by OnEnabled or ForgetTask and has to be brought
  // back, if the lobby has it enabled.
  if (isBack && _data) GetObject().SetActive(_data->enabled);
  auto& parts = Parts();
  parts.missionTitleText->Set(Chase::specialMission);
  parts.missionDescText->Set(" - " + task->text + " -");
  parts.missionProgressText->Set(Chase::ProgressText(task, "/", "0/"));
  Utils::TweenImageFillEffect(parts.missionFillAmount, Chase::FillOf(task));
  // A task that is half done turns the dial to -60 degrees.
  Tween::Rotate(parts.dialMeterObj, Chase::FillOf(task) * Chase::dialMeterOffset, 0.6);
  parts.missionCounterRepetitionsObj->SetActive(task->maxRepetitions > 1);
  parts.missionCounterText->Set(Chase::RepetitionsText(task));
  ShowPrizes(task);
}

// The button opens by itself only beside a machine's tournament, while that is put away.
void VoraChaseBtn::OpenBesideTournament(bool doOpenAnimation, bool isCompleted) {
  auto& bar = SideButtonsManager::Instance;
  auto tournament = bar && IsActiveAndEnabled() ? bar->GetPanel(MachinePanelType::Tournament) : nullptr;
  if (!tournament) return;
  // A finished task puts the tournament's panel away to make room; a mere update leaves it and
  // opens nothing over it.
  if (isCompleted && !bar->IsStripShown()) bar->OnClosePanelClicked(tournament->GetObject());
  if (doOpenAnimation && !openedAnimationOn && (isCompleted || bar->IsStripShown())) OpenForAWhile();
}

void VoraChaseBtn::ShowPrizes(const Chase::Task& task) {
  auto& prizes = task->availablePrizesData;
  // The row is built once per task, until ResetTask. An empty list is tested first and does not
  // use up that turn.
  if (prizes.empty() || std::exchange(downloadedImages, true)) return;
  Parts().prizesGrid->Show(prizes);
  for (size_t i = 0; i < prizes.size(); ++i) {
    if (!prizes[i] || prizes[i]->iconUrl.empty()) continue;  // it keeps the game's own picture
    auto cell = Parts().prizesGrid->Cells()[i];
    // Hidden, so that the game's own picture is not seen while the prize's is loading.
    cell->GetObject().SetActive(false);
    auto show = [cell, text = prizes[i]->clientInfo](const TexturePtr&, const SpritePtr& picture) {
      if (picture) cell->Show(AvailablePrizesUtils::TextAndSprite{text, picture});
    };
    Utils::DownloadImageFromUrl(prizes[i]->iconUrl, {cell.Get(), show});
  }
  // One loop serves all later tasks: first after four seconds, then every six.
  if (!doLoopedSwitchAnimation)
    doLoopedSwitchAnimation = Every({.every = 6, .first = 4}, this, [this] {
      if (!showingEndingTask) SwitchView();
    });
}

void VoraChaseBtn::SwitchView() {
  bool showsPrizes = Parts().progressParentObj->IsActive();
  Parts().progressParentObj->SetActive(!showsPrizes);
  Parts().prizesGrid->GetObject().SetActive(showsPrizes);
  Parts().switchAnimator->SetTrigger(switchTrigger);
}

void VoraChaseBtn::CompletedTask(const Chase::Task& task) {
  if (!Parts().progressParentObj->IsActive()) SwitchView();
  // Must come before ShowCompleted, which makes SetupUI ignore its task.
  SetupUI(task, true, true);
  ShowCompleted(true);
  After(3, this, [this, task] {
    ResetTask();
    // A task that may be repeated stays; the controller is asked for another only when this one
    // has run out.
    if (HasRunOut(*task) && VoraChaseController::Instance) VoraChaseController::Instance->CheckIfThereNextTask();
  });
}

void VoraChaseBtn::ForgetTask() {
  ForceCloseChaseWidget();
  // Without a task OnEnabled keeps the button hidden, and the next ShowTask knows to bring it
  // back.
  _currentChallengeData = nullptr;
  GetObject().SetActive(false);
}

void VoraChaseBtn::TellTimeIsUp() {
  if (!Parts().progressParentObj->IsActive()) SwitchView();
  // Stands until the next ShowTask writes the task's text again.
  Parts().missionDescText->Set(" - Time's up! -");
  if (!openedAnimationOn) OpenForAWhile();
}

void VoraChaseBtn::ResetTask() {
  downloadedImages = false;
  ShowCompleted(false);
}

void VoraChaseBtn::ShowCompleted(bool isCompleted) {
  showingEndingTask = isCompleted;
  Parts().completedMissionObj->SetActive(isCompleted);
  Parts().missionProgressText->GetObject().SetActive(!isCompleted);
}

}  // namespace Features::VoraChase
