#include "player/buttons/BoosterVisualController.h"

#include "core/TimerUtils.h"
#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/content/Describe.h"

REGISTER_COMPONENT(BoosterVisualController);
REGISTER_COMPONENT(SideButtonBoosterController);

void BoosterVisualController::SetBooster(const DateTime& endDate, int multiplier) {
  SetTimer(endDate);
  SetBoost(multiplier);
}

void BoosterVisualController::SetTimer(const DateTime& endDate) {
  if (_timerGuid) TimerUtils::RemoveTimer(std::exchange(_timerGuid, {}));
  if (!BoosterUtils::IsBoosterValid(endDate)) return;
  auto left = endDate.Utc(DateTime::Unmarked::IsUtc) - Clock::Utc();
  _timerGuid = TimerUtils::SetTimer({.timerName = Name() + " Timer",
                                     .timerType = TimerUtils::EVENT,
                                     .timeLeftInterval = left / std::chrono::milliseconds(1),
                                     .text = timerText,
                                     .onTimerEnded = {this, &BoosterVisualController::OnTimerEnded},
                                     .amountOfTimeParams = 3});
}

void BoosterVisualController::SetBoost(int multiplier) {
  if (!_boostPattern) _boostPattern = boostText->Value();
  boostText->Set(Format(*_boostPattern, multiplier));
}

void BoosterVisualController::OnTimerEnded() {
  _timerGuid = {};
  timerText->Set("Ended");
  TimeEnded();
}

void BoosterVisualController::OnDestroyed() {
  if (_timerGuid) TimerUtils::RemoveTimer(_timerGuid);
}

void SideButtonBoosterController::InitWidget(BoosterUtils::BoosterType type) {
  try {
    Shared<BoosterUtils::BoosterData> data;
    BoosterUtils::CheckBooster(type, data);
    UpdateWidget(data);
  } catch (const std::exception& error) {
    log::logMsg(LogLevel::Exception, error, Format("{0} - Exception while setting booster data", ClassName(*this)));
  }
}

void SideButtonBoosterController::UpdateWidget(const Shared<BoosterUtils::BoosterData>& data) {
  auto* booster = dynamic_cast<BoosterUtils::MiniGameBooster*>(data.Get());
  bool isRunning = booster && BoosterUtils::IsBoosterValid(booster->miniGameBoosterEndDate);
  SetUiVisibility(isRunning);
  if (!isRunning) return;
  for (auto& visual : boosterVisualControllers) {
    visual->SetBooster(booster->miniGameBoosterEndDate, booster->miniGameBoosterMultiple);
    visual->TimeEnded.AddOnly(this, &SideButtonBoosterController::OnTimeEnded);
  }
}

void SideButtonBoosterController::SetUiVisibility(bool state) {
  for (auto& badge : boosterImageNotification) badge->GetObject().SetActive(state);
  for (auto& visual : boosterVisualControllers) visual->GetObject().SetActive(state);
}

void SideButtonBoosterController::OnTimeEnded() {
  for (auto& visual : boosterVisualControllers) visual->TimeEnded.RemoveAllOf(this);
  SetUiVisibility(false);
}
