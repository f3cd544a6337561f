/*
 * Runs the maze's button in the side bar: it shows the keys and the time left, starts one of two
 * widgets, and opens the maze on a tap or a new key. InitButton does the wiring, after which two
 * key events keep the badge up to date and a timer counts down to the end of the maze. The numbers
 * come from the service, which also does the opening after a tap. When the time is up, or a tap
 * finds the maze no longer playable, the service is asked to remove the button.
 */
#include "features/key_games/maze/MazeSideButtonViewController.h"

#include "core/VoraEventSystem.h"
#include "engine/content/Describe.h"
#include "engine/widgets/StayPressed.h"
#include "features/key_games/KeyBets.h"
#include "features/key_games/maze/MazeCommands.h"
#include "features/key_games/maze/MazeService.h"
#include "features/key_games/maze/MazeWidgets.h"
#include "kit/DownloadSign.h"
#include "kit/ShouldDoService.h"
#include "player/buttons/BoosterVisualController.h"
#include "records/AssetBundleControllerType.h"

namespace Features::Maze {

REGISTER_COMPONENT(MazeSideButtonViewController);
REGISTER_COMPONENT(MazeKeyIncomingExperience);

void MazeSideButtonViewController::OnCreated() {
  _downloadObject = DownloadSign::On(GetObject(), {AssetBundleControllerType::MAZE}, 0.5f);
}

// The first callback is left unnamed because OnTapped takes its place; only the additional one is
// passed on to the base.
void MazeSideButtonViewController::InitButton(const Click&, const Click& additionalCallback,
                                              const std::string& imageURL) {
  SideButtonBase::InitButton({this, &MazeSideButtonViewController::OnTapped}, additionalCallback, imageURL);
  if (Service().IsChallengesActive())
    _widgetChallengesViewController->InitWidget();
  else
    _widgetViewController->InitWidget();

  // Given as a question and not as a value, so that the round and the bet are read anew each time
  // it is asked.
  raiseYourBet->ShowWhile([] { return MiniGame::QualifyBet(Service().GetCurrentRound()).IsTooLow(); });
  UpdateIndicatorBalance();
  auto& events = VoraEventSystem::Instance();
  for (auto* event : {&events.MazeKeyUsed, &events.MazeKeyReceived})
    event->AddSingle({this, &MazeSideButtonViewController::UpdateIndicatorBalance});

  GetInChildren<SideButtonBoosterController>()->InitWidget(BoosterUtils::BoosterType::MiniGames);
  SetMazeSideButtonTimer();
}

// The badge is hidden at 0 keys, shows the number from 1 to 99, and shows "!" from 100 on.
void MazeSideButtonViewController::UpdateIndicatorBalance() {
  int keys = Service().AvailableKeys;
  _indicatorBalanceText->GetObject().Parent()->SetActive(keys > 0);
  _indicatorBalanceText->Set(keys < 100 ? std::to_string(keys) : "!");
}

void MazeSideButtonViewController::SetMazeSideButtonTimer() {
  // GetMazeTimeLeft reads the end time out of the login data, so it may only be called after this
  // test.
  if (!Service().MazeLoginData) return;
  CreateTimerObject();
  std::int64_t left = Service().GetMazeTimeLeft();
  // A maze that has already ended gets no timer and goes straight to the same ending that the
  // timer would bring.
  if (left < 1) return OnTimerEnded();
  TimerUtils::SetTimer({.timerName = "Maze Side Button Timer",
                        .timerType = TimerUtils::EVENT,
                        .timeLeftInterval = left,
                        .text = sideButtonTimer->GetTimerTextComp(),
                        .onTimerEnded = {this, &MazeSideButtonViewController::OnTimerEnded},
                        .includeDays = true,
                        .pauseOnDisable = true,
                        .amountOfTimeParams = 2});
}

void MazeSideButtonViewController::OnTimerEnded() {
  sideButtonTimer->SetText("ENDED");
  Service().RemoveMazeSideButton();
}

void MazeSideButtonViewController::OnTapped(SideButtonBase&) {
  // Until the download is stored a tap ends here, and the player has to tap again afterwards.
  if (!_downloadObject->IsStoredElseFetch()) return;
  auto hasCome = [] { return !PopupOpener::IsOpening(OpenMazeCommand::PopupName); };
  // This tap only waits for the opening under way and does not start a second one.
  if (!hasCome()) return ShowWaitOn(GetObject(), hasCome);  // a key is opening it
  Service().IsPlayable() ? Service().OpenFromButton() : Service().RemoveMazeSideButton();
}

// The badge is refreshed for each key, even when the screen stays shut. The screen opens by itself
// only if both the general setting and the service's own flag allow it.
void MazeSideButtonViewController::OnKeyReceived() {
  UpdateIndicatorBalance();
  if (ShouldDoService::Instance().ShouldAutoOpenMaze() && Service().ShouldOpenMazeScreenOnKeyReceived)
    New<OpenMazeCommand>()->Execute();
}

void MazeKeyIncomingExperience::OnStart() {
  MazeService::PlayMazeSound(_incomingKeyEffect);
}

}  // namespace Features::Maze
