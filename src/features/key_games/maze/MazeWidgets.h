// What opens beside the maze's side button inside a machine.
#pragma once

#include "player/buttons/BaseWidget.h"
#include "player/buttons/BoosterVisualController.h"
#include "records/key_games/MiniGameRecords.h"
#include "ui/widgets/UiProgressFillAmount.h"

namespace Features::Maze {

// Whether the bet can win keys, and how well.
class MazeWidgetViewController : public BaseWidget {
 public:
  void InitWidget();
  // Every caller gets the booster type fixed to MiniGames. The call goes straight through
  // boosterController, so that reference has to be bound beforehand.
  void InitBooster() { boosterController->InitWidget(BoosterUtils::BoosterType::MiniGames); }

 private:
  static constexpr float NO_INTERACTION_CLOSE_TIME = 5;

  void OnBetChanged();

  Ref<UiProgressFillAmount> widgetProgressFillAmount;
  Ref<Object> _raiseYourBetLockLabel, _uiGameobject;
  Ref<SideButtonBoosterController> boosterController;
  // Boost.Describe takes the members by their own names, so a member renamed above has to be
  // renamed in this list too, or the class no longer compiles.
  BOOST_DESCRIBE_CLASS(MazeWidgetViewController, (BaseWidget), (), (),
                       (widgetProgressFillAmount, _raiseYourBetLockLabel, _uiGameobject, boosterController))
};

// In its place while challenges award keys: the task at hand.
class MazeWidgetChallengesViewController : public BaseWidget {
 public:
  void InitWidget();
  // Separate from InitWidget, as in the widget for bets, so the booster can be set up on its own
  // once boosterController is bound.
  void InitBooster() { boosterController->InitWidget(BoosterUtils::BoosterType::MiniGames); }

 private:
  using Task = Shared<MiniGame::Data::MiniGameTask>;

  void ShowTask(const Task& task);
  void OnUpdateTask(const Task& task);
  void OnBetChanged();

  Ref<Text> _challengeText, _missionText, _prizeText;
  Ref<UiProgressFillAmount> _progressFill;
  Ref<Image> _prizeImage;
  Ref<Object> _raiseYourBetLockLabel, _getAmmoObject;
  Ref<SideButtonBoosterController> boosterController;
  // Runtime state that starts at 0 with each new widget; it is left out of the described list,
  // which holds the references alone.
  double _lastActiveTaskPercent = 0;
  BOOST_DESCRIBE_CLASS(MazeWidgetChallengesViewController, (BaseWidget), (), (),
                       (_challengeText, _missionText, _prizeText, _progressFill, _prizeImage, _raiseYourBetLockLabel,
                        _getAmmoObject, boosterController))
};

}  // namespace Features::Maze
