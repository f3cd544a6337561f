#include "features/tournaments/TournamentSideButtons.h"

#include "core/Extensions.h"
#include "engine/basics/Format.h"
#include "engine/basics/Random.h"
#include "engine/content/Describe.h"
#include "features/tournaments/TournamentController.h"
#include "player/analytics/ClientEventsHandler.h"
#include "player/analytics/GameEvents.h"

REGISTER_COMPONENT(TournamentTicker);
REGISTER_COMPONENT(TournamentSideButton);
REGISTER_COMPONENT(WildTournamentSideButton);

namespace {

constexpr const char* WIN_TO_RANK = "<size=65%><color=#ffffff>WIN TO RANK!";
constexpr const char* RANK = "Rank<color=#ffffff> <size=75%>#<size=100%>";
constexpr const char* FACTOR_DESCRIPTION = "{0}={1}";
constexpr const char* ENDED = "<color=#ffffff>Ended";

int OwnRank() {
  return TournamentController::Instance ? TournamentController::Instance->GetLocalPlayerRank() : -1;
}

}  // namespace

void TournamentTicker::OnCreated() {
  TournamentController::OnTournamentStarted.Add(this, &TournamentTicker::OnTournamentStarted);
  TournamentController::OnTournamentEnded.Add(this, &TournamentTicker::OnTournamentEnded);
}

void TournamentTicker::OnTournamentStarted(std::int64_t time) {
  if (time > 0 && CanSetTimer()) SetTimer(time, {.amountOfTimeParams = 2});
  ToggleTimerVisibility(time > 0);
  textSwitchJob.Kill();
  textSwitchJob = Every({.every = refreshTextInterval}, this, [this] { ShowNextCaption(); });
}

void TournamentTicker::OnTournamentEnded() {
  textSwitchJob.Kill();
  ShowCaption(ENDED);
}

void TournamentSideButton::OnButtonClickedHandler() {
  ClientEventsHandler::SendEvent(TournamentEvents::SideButtonClickEvent);
  SideButtonBase::OnButtonClickedHandler();
}

void TournamentSideButton::ShowNextCaption() {
  ShowCaption(OwnRank() >= 1 && Random::Int(0, 2) ? RANK + ToText(OwnRank()) : WIN_TO_RANK);
}

void WildTournamentSideButton::SetTournamentData(const std::shared_ptr<convertableObjects>& answer) {
  auto tournament = std::dynamic_pointer_cast<objectLogic::TournamentResponse>(answer);
  if (!tournament) return;
  _playerCMFactor = tournament->T_player_cm_factor;
  _playerScoreFactor = tournament->scoreFactor;
}

void WildTournamentSideButton::ShowNextCaption() {
  if (OwnRank() < 1) return ShowCaption(WIN_TO_RANK);
  if (Random::Int(0, 2)) return ShowCaption(RANK + ToText(OwnRank()));
  ShowOnly(_textWithIcon,
           Format(FACTOR_DESCRIPTION, StringExtensions::Short3Amount(_playerCMFactor), _playerScoreFactor));
}

void WildTournamentSideButton::ShowOnly(const Ref<Text>& label, const std::string& caption) {
  for (auto& each : {_textWithIcon, _textFull}) each->GetObject().SetActive(each == label);
  label->Set(caption);
}
