/*
 * Runs the captions and timer of the side buttons that stand for a tournament. The ticker follows
 * the controller's events: each start sets the timer and restarts a repeating caption job, and the
 * end stops it. The normal button shows the rank or an invitation to win; the wild one can also
 * show its factors. Captions read the rank from the controller when they are made, so they follow
 * its latest answer.
 */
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

constexpr const char* WinToRank = "<size=65%><color=#ffffff>WIN TO RANK!";
constexpr const char* Ended = "<color=#ffffff>Ended";

int OwnRank() {
  // No panel and no rank both come out below 1, so the callers need a single test.
  return TournamentController::Instance ? TournamentController::Instance->GetLocalPlayerRank() : -1;
}

std::string RankCaption() {
  return "Rank<color=#ffffff> <size=75%>#<size=100%>" + ToText(OwnRank());
}

}  // namespace

void TournamentTicker::OnCreated() {
  TournamentController::OnTournamentStarted.Add(this, &TournamentTicker::OnTournamentStarted);
  TournamentController::OnTournamentEnded.Add(this, &TournamentTicker::OnTournamentEnded);
}

void TournamentTicker::OnTournamentStarted(std::int64_t time) {
  if (time > 0 && CanSetTimer()) SetTimer(time, {.amountOfTimeParams = 2});
  // Without time left the timer is hidden, yet the captions go on.
  ToggleTimerVisibility(time > 0);
  // The event comes with each answer, so the old job must go first, or several would switch the
  // text at once.
  textSwitchJob.Kill();
  textSwitchJob = Every({.every = refreshTextInterval}, this, [this] { ShowNextCaption(); });
}

void TournamentTicker::OnTournamentEnded() {
  // Stopped before the last caption is set, or the next tick would write over it.
  textSwitchJob.Kill();
  ShowEnded();
}

void TournamentSideButton::OnButtonClickedHandler() {
  ClientEventsHandler::SendEvent(TournamentEvents::SideButtonClickEvent);
  SideButtonBase::OnButtonClickedHandler();
}

void TournamentSideButton::randomChangeState() {
  // The draw is made only for a ranked player: zero gives the invitation, another number the rank.
  // Without a rank it's always the invitation.
  changeTextState(OwnRank() >= 1 && Random::Int(0, 2) ? TextState::RANK : TextState::WIN_TO_RANK);
}

void TournamentSideButton::changeTextState(TextState newTextState) {
  using enum TextState;
  Text->Set(newTextState == ENDED ? Ended : newTextState == RANK ? RankCaption() : WinToRank);
}

void WildTournamentSideButton::SetTournamentData(const std::shared_ptr<convertableObjects>& answer) {
  auto tournament = std::dynamic_pointer_cast<objectLogic::TournamentResponse>(answer);
  // A null answer or one of another type leaves the last factors in place.
  if (!tournament) return;
  _playerCMFactor = tournament->T_player_cm_factor;
  _playerScoreFactor = tournament->scoreFactor;
}

void WildTournamentSideButton::SetState() {
  using enum TextState;
  if (auto& panel = TournamentController::Instance) SetTournamentData(panel->GetTournament());  // may be the next one
  // The factors are drawn only for a ranked player, when the number is zero; others get the
  // invitation.
  changeTextState(OwnRank() < 1 ? WIN_TO_RANK : Random::Int(0, 2) ? RANK : FACTOR_DESCRIPTION);
}

void WildTournamentSideButton::changeTextState(TextState newTextState) {
  using enum TextState;
  // The factors have a label of their own; the other three captions share the full-width one.
  if (newTextState == FACTOR_DESCRIPTION)
    ShowOnly(_textWithIcon, Format("{0}={1}", StringExtensions::Short3Amount(_playerCMFactor), _playerScoreFactor));
  else
    ShowOnly(_textFull, newTextState == ENDED ? Ended : newTextState == RANK ? RankCaption() : WinToRank);
}

void WildTournamentSideButton::ShowOnly(const Ref<Text>& label, const std::string& caption) {
  // Switches both labels each time, so that the one used before doesn't stay visible beside the
  // new one.
  for (auto& each : {_textWithIcon, _textFull}) each->GetObject().SetActive(each == label);
  label->Set(caption);
}
