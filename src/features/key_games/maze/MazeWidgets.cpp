/*
 * Feeds the two widgets of the maze button: one measures the bet on screen, the other shows the
 * task that awards keys. Both react to a change of bet, which they judge for the player's current
 * round through one shared helper. The task widget also fetches the challenges and listens to the
 * service's task updates, and all three ways end in ShowTask.
 */
#include "features/key_games/maze/MazeWidgets.h"

#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/key_games/KeyBets.h"
#include "features/key_games/KeyTasks.h"
#include "features/key_games/maze/MazeService.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "services/TaskWidget.h"
#include "slots/engine/Slot.h"

namespace Features::Maze {

REGISTER_COMPONENT(MazeWidgetViewController);
REGISTER_COMPONENT(MazeWidgetChallengesViewController);

using Flaw = MiniGame::BetQualification::Flaw;

namespace {

// Of the bet on screen, with an error in the widget's name where the server's list is amiss.
MiniGame::BetQualification QualifyBetFor(const std::string& widget) {
  int round = Service().GetCurrentRound();
  auto bet = MiniGame::QualifyBet(round);
  if (bet.flaw == Flaw::NoRound) log::Error(widget + ": " + MiniGame::NoBetsInRound(round));
  if (bet.flaw == Flaw::OnlyZero) log::Error(widget + ": the only qualifying bet is 0");
  return bet;
}

}  // namespace

void MazeWidgetViewController::InitWidget() {
  InitBooster();
  waitTime = NO_INTERACTION_CLOSE_TIME;
  Slot::OnChangedBet.AddOnly(this, &MazeWidgetViewController::OnBetChanged);
}

// With no bets for the round, or none but 0, there is nothing to measure by, so the widget is not
// opened and keeps what it last showed.
void MazeWidgetViewController::OnBetChanged() {
  auto bet = QualifyBetFor("MazeWidgetViewController");
  if (bet.flaw == Flaw::NoRound || bet.flaw == Flaw::OnlyZero) return;
  openWidget();
  // The lock label and the progress part are opposites: one of them shows at a time, and the bar
  // is filled only when it can be seen.
  _raiseYourBetLockLabel->SetActive(!bet.isQualified);
  _uiGameobject->SetActive(bet.isQualified);
  if (bet.isQualified) bet.ShowIn(*widgetProgressFillAmount);
  InitBooster();
}

void MazeWidgetChallengesViewController::InitWidget() {
  // The listeners below are added without waiting for this answer. As long as no list is held, a
  // change of bet finds no task and does nothing.
  Service().GetChallengesData({this, [this] {
                                 if (auto task = Service().GetCurrentTask()) ShowTask(task);
                                 InitBooster();
                               }});
  Slot::OnChangedBet.AddOnly(this, &MazeWidgetChallengesViewController::OnBetChanged);
  Service().UpdateTask.AddOnly(this, &MazeWidgetChallengesViewController::OnUpdateTask);
}

void MazeWidgetChallengesViewController::ShowTask(const Task& task) {
  _missionText->Set(task->text);
  _challengeText->Set(MiniGame::ProgressTextOf(*task));
  _progressFill->UpdateProgressBar(MiniGame::FillOf(*task));
  // The text and the bar are already set, so a task without a prize still shows its progress. The
  // prize's text and picture then stay as they were.
  if (task->availablePrizesData.empty() || !task->availablePrizesData.front()) return;
  auto& prize = task->availablePrizesData.front();
  auto ownPicture = Get<AvailablePrizesConverter>()->FindSpecialSprite(prize->giftType);
  _prizeText->Set(prize->clientInfo);
  // A special picture for the gift type goes before the general one, which is looked up only if
  // there is none.
  _prizeImage->SetSprite(ownPicture ? ownPicture : AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
}

void MazeWidgetChallengesViewController::OnUpdateTask(const Task& task) {
  ShowTask(task);
  // An open widget needs only the new text and bar. The remembered percent stays too, so the next
  // update that finds it closed is compared with the last one that did.
  if (isWidgetOpen) return;
  auto step = Utils::NeedToOpenWidget(*task, _lastActiveTaskPercent);
  // Remembered even if the widget stays closed, so that the next update is measured from this one.
  _lastActiveTaskPercent = step.percent;
  if (!step.staysClosed) openWidget();
}

// The task is opened and drawn before the bet is judged, so it can be read even when the list of
// bets is amiss.
void MazeWidgetChallengesViewController::OnBetChanged() {
  auto task = Service().GetCurrentTask();
  if (!task) return;
  openWidget();
  ShowTask(task);
  auto bet = QualifyBetFor("MazeWidgetChallengesViewController");
  if (bet.flaw == Flaw::NoList) log::Error("MazeWidgetChallengesViewController: no bets qualify");
  // Without bets to judge by, the key sign and the lock label keep their last state. A list with
  // only 0 is logged by the helper and still goes on to the two lines below.
  if (bet.flaw == Flaw::NoList || bet.flaw == Flaw::NoRound) return;
  _getAmmoObject->SetActive(bet.isQualified);
  _raiseYourBetLockLabel->SetActive(!bet.isQualified);
}

}  // namespace Features::Maze
