/*
 * Leads a new player through the first spins. While it lives it marks the tutorial as running, and
 * on start it holds back the home button and shows the hand, as far as the design allows. Each
 * spin is counted; the first hides the hand, and the one that reaches the design's number finishes
 * the tutorial. It can also end early, without being recorded as finished, and then just frees the
 * button and destroys itself.
 */
#include "features/welcome/TutorialController.h"

#include "core/ConstPlayerPrefs.h"
#include "engine/content/Describe.h"
#include "engine/platform/Preferences.h"
#include "features/welcome/WelcomeMissionsCommands.h"
#include "player/analytics/ClientEventManager.h"
#include "player/analytics/ClientEvents.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"
#include "player/balance/header.h"
#include "records/GameState.h"
#include "records/PlayState.h"
#include "slots/engine/Slot.h"
#include "slots/engine/controls/slotController.h"

namespace Vora::Tutorial {

REGISTER_COMPONENT(TutorialController);

void TutorialController::OnCreated() {
  VoraMonoton::OnCreated();
  // The flag belongs to the one instance: without this check here and in OnDestroyed, a surplus
  // copy could clear it while the real tutorial goes on.
  if (IsTheInstance()) PlayState::isTutorialRunning = true;
}

void TutorialController::OnDestroyed() {
  if (IsTheInstance()) PlayState::isTutorialRunning = false;
  VoraMonoton::OnDestroyed();
}

void TutorialController::OnStart() {
  // Must come first, since the two calls below read the design.
  _design = Design::TutorialDesign::Current();
  AllowLeaving(false);
  ShowHand(true);
  ClientEventsHandler::SendEvent(FTUEEvents::FirstSpinHelperImpression);
  Slot::OnSpinBegin.Add(this, [this](const auto&) { OnSpinBegin(); });
  // Who leaves before the first spin is shown the hand again; later spins count in any machine.
  auto end = [this] {
    AllowLeaving(true);
    GetObject().Destroy();
  };
  Slot::OnDestroySlot.Add(this, [this, end] {
    if (currentSpins == 0) end();
  });
  GameState::OnReceivedManagers.Add(this, end);  // the next login may be somebody else's
}

void TutorialController::OnSpinBegin() {
  if (++currentSpins == 1) {
    ShowHand(false);
    ClientEventsHandler::SendEvent(FTUEEvents::FirstSpinHelperClick);
  }
  // With spinsToFinishTutorial at 3 the third spin finishes, as it begins and not when it stops.
  if (currentSpins >= _design->spinsToFinishTutorial) Finish();
}

// The finish is reported to analytics, stored on the device and sent to the server. Destroying the
// object comes last, after everything that uses it.
void TutorialController::Finish() {
  if (Slot::instance) Slot::instance->EndTutorial();
  AllowLeaving(true);
  ClientEventManager::SendEvent(ClientEvents::FINISHED_TUTORIAL,
                                AnalyticType::Attribution | AnalyticType::AnalyticsService);
  Preferences::SetInt(ConstPlayerPrefs::FINISHED_TUTORIAL_FIRST_TIME, 1);
  New<SendTutorialCompletedCommand>()->Execute();
  GetObject().Destroy();
}

void TutorialController::ShowHand(bool isShown) const {
  if (_design->shouldDisplayHandSuggest && slotController::instance)
    slotController::instance->SetTutorialSpinHandPointer(isShown);
}

void TutorialController::AllowLeaving(bool isAllowed) const {
  if (_design->shouldToggleOffLobbyButton && header::instance) header::instance->SetActiveHomeButton(isAllowed);
}

}  // namespace Vora::Tutorial
