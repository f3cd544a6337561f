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

using BoosterUtils::BoosterType;

void MazeWidgetViewController::InitWidget() {
  boosterController->InitWidget(BoosterType::MiniGames);
  Slot::OnChangedBet.AddOnly(this, &MazeWidgetViewController::OnBetChanged);
}

void MazeWidgetViewController::OnBetChanged() {
  auto bet = MiniGame::QualifyBet(Service().GetCurrentRound()).value_or(MiniGame::BetQualification{});
  openWidget();
  _raiseYourBetLockLabel->SetActive(!bet.isQualified);
  _uiGameobject->SetActive(bet.isQualified);
  if (bet.isQualified) {
    widgetProgressFillAmount->UpdateProgressBar(bet.bar);
    widgetProgressFillAmount->UpdateIndcators(static_cast<int>(std::ceil(bet.bar)));
  }
  boosterController->InitWidget(BoosterType::MiniGames);
}

void MazeWidgetChallengesViewController::InitWidget() {
  Service().GetChallengesData({this, [this] {
                                 if (auto task = Service().GetCurrentTask()) ShowTask(task);
                                 boosterController->InitWidget(BoosterType::MiniGames);
                               }});
  Slot::OnChangedBet.AddOnly(this, &MazeWidgetChallengesViewController::OnBetChanged);
  Service().UpdateTask.AddOnly(this, &MazeWidgetChallengesViewController::OnUpdateTask);
}

void MazeWidgetChallengesViewController::ShowTask(const Task& task) {
  _missionText->Set(task->text);
  _challengeText->Set(MiniGame::ProgressTextOf(*task));
  _progressFill->UpdateProgressBar(MiniGame::FillOf(*task));
  if (task->availablePrizesData.empty() || !task->availablePrizesData.front()) return;
  auto& prize = task->availablePrizesData.front();
  auto ownPicture = Get<AvailablePrizesConverter>()->FindSpecialSprite(prize->giftType);
  _prizeText->Set(prize->clientInfo);
  _prizeImage->SetSprite(ownPicture ? ownPicture : AvailablePrizesUtils::GetAvailablePrizeSprite(prize));
}

void MazeWidgetChallengesViewController::OnUpdateTask(const Task& task) {
  ShowTask(task);
  if (isWidgetOpen) return;
  auto step = Utils::NeedToOpenWidget(*task, _lastActiveTaskPercent);
  _lastActiveTaskPercent = step.percent;
  if (!step.staysClosed) openWidget();
}

void MazeWidgetChallengesViewController::OnBetChanged() {
  auto task = Service().GetCurrentTask();
  if (!task) return;
  openWidget();
  ShowTask(task);
  auto bet = MiniGame::QualifyBet(Service().GetCurrentRound());
  if (!bet) return log::logMsg(LogLevel::Error, "MazeWidgetChallengesViewController - No bets qualify in this round");
  _getAmmoObject->SetActive(bet->isQualified);
  _raiseYourBetLockLabel->SetActive(!bet->isQualified);
}

}  // namespace Features::Maze
