// Boosters as players see them.
#pragma once

#include "engine/basics/Guid.h"
#include "engine/drawing/Graphic.h"
#include "engine/text/Text.h"
#include "player/buttons/BoosterUtils.h"

// One booster's multiplier, and the countdown to its end.
class BoosterVisualController : public Component {
 public:
  Event<> TimeEnded;

  void SetBooster(const DateTime& endDate, int multiplier);
  void SetTimer(const DateTime& endDate);
  void SetBoost(int multiplier);
  void OnTimerEnded();

 protected:
  void OnDestroyed() override;

 private:
  Ref<Text> timerText;
  Ref<Text> boostText;  // the template's text is its pattern, as "x{0}"
  std::optional<std::string> _boostPattern;
  Guid _timerGuid;

  BOOST_DESCRIBE_CLASS(BoosterVisualController, (Component), (), (), (timerText, boostText))
};

// Shows the badge of a side button or widget for as long as the mini-game booster runs.
class SideButtonBoosterController : public Component {
 public:
  void InitWidget(BoosterUtils::BoosterType type);
  void UpdateWidget(const Shared<BoosterUtils::BoosterData>& data);
  void SetUiVisibility(bool state);
  void OnTimeEnded();

 private:
  std::vector<Ref<Image>> boosterImageNotification;
  std::vector<Ref<BoosterVisualController>> boosterVisualControllers;

  BOOST_DESCRIBE_CLASS(SideButtonBoosterController, (Component), (), (),
                       (boosterImageNotification, boosterVisualControllers))
};
