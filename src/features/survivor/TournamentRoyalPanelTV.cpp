/*
 * Drives the screen through animator triggers and one routine held in _programme. The countdowns
 * and the idle loop go through Show, which stops whatever ran before. A countdown fixes its end
 * time once and works out the remaining seconds from the clock at every step, so a late step
 * doesn't add up. The fire zone calls first end the idle loop, which also clears pending triggers,
 * and only then set their own.
 */
#include "features/survivor/TournamentRoyalPanelTV.h"

#include "core/NumberText.h"
#include "core/log.h"
#include "engine/content/Describe.h"
#include "features/survivor/SurvivorDesign.h"
#include "features/survivor/TournamentRoyalModel.h"
#include "player/prizes/AvailablePrizesUtils.h"
#include "sound/VoraSoundManager.h"

namespace Vora::TournamentRoyal {
namespace {

constexpr const char* CountdownBeforeStartTrigger = "CountdownBeforeStart";
constexpr const char* FireZoneAnnouncementTrigger = "FireZoneAnnouncement";
constexpr const char* FireZoneCountdownTrigger = "FireZoneCountdown";
constexpr const char* PrizePoolTrigger = "PrizePool";
constexpr const char* PayTableTrigger = "PayTable";
constexpr const char* ResetTrigger = "Reset";
constexpr int SecondsThatTick = 10;

}  // namespace

REGISTER_COMPONENT(TournamentRoyalPanelTV);

void TournamentRoyalPanelTV::OnCreated() {
  // A zero or negative value in the design keeps the default of 5 seconds.
  if (int seconds = Design().tvIdleStateDisplayDuration; seconds > 0) TV_IDLE_STATE_DISPLAY_DURATION = seconds;
  if (Model().Status) ShowFirstPrize();
}

void TournamentRoyalPanelTV::ShowFirstPrize() {
  const auto& prizes = Model().Status->prizes;
  // Looks for the range that ends at rank 1: one from 1 to 1 matches, one from 1 to 3 doesn't, and
  // then the label stays as it is.
  auto first = std::ranges::find(prizes, 1, &TournamentRoyalPrize::to);
  if (first == prizes.end()) return;
  auto coins = AvailablePrizesUtils::GetTotalCoinsAmountInPrizes(first->availablePrizes);
  if (coins > 0) return _firstPlacePrizeLabel->Set(Utils::ToNumberFormatted(coins, 2));
  log::Error("TournamentRoyalPanelTV: No config for COINSMULTI reward for 1st prize!");
}

void TournamentRoyalPanelTV::Show(Routine programme) {
  std::exchange(_programme, Start(this, std::move(programme))).Stop();
}

// ---- Countdowns

void TournamentRoyalPanelTV::SetCountdown() {
  _isInCountdown = true;
  _animator->SetTrigger(CountdownBeforeStartTrigger);
  if (auto start = Model().Status->gameStartDate) Show(TournamentStartsRoutine(start->Utc()));
}

Routine TournamentRoyalPanelTV::TournamentStartsRoutine(UtcTime start) {
  // If the start has already passed, no number is written and the reset follows at once.
  for (; SecondsUntil(start) > 0; co_await Seconds(1)) _startLabel->Set(std::to_string(SecondsUntil(start)));
  _animator->SetTrigger(ResetTrigger);
}

void TournamentRoyalPanelTV::SetFireZoneDelay(TimeSpan span) {
  StopTournamentIdleRoutine();
  // Must come after the idle loop is stopped, as that clears all triggers and would take this one
  // too.
  if (std::exchange(_isInCountdown, false)) _animator->SetTrigger(ResetTrigger);
  _animator->SetTrigger(FireZoneAnnouncementTrigger);
  Show(TournamentFireDelayRoutine(Clock::Utc() + span));
}

Routine TournamentRoyalPanelTV::TournamentFireDelayRoutine(UtcTime end) {
  // Sets no reset at its end, unlike the other two countdowns, so the announcement stays until
  // another trigger comes.
  for (; SecondsUntil(end) > 0; co_await Seconds(1)) _firezoneDelayLabel->Set(std::to_string(SecondsUntil(end)));
}

void TournamentRoyalPanelTV::SetFireZoneCountdown(TimeSpan span) {
  StopTournamentIdleRoutine();
  Show(TournamentFireRoutine(Clock::Utc() + span));
  _animator->SetTrigger(FireZoneCountdownTrigger);
}

Routine TournamentRoyalPanelTV::TournamentFireRoutine(UtcTime end) {
  for (; SecondsUntil(end) > 0; co_await Seconds(1)) {
    _firezoneLabel->Set(std::to_string(SecondsUntil(end)));
    // With 30 seconds to go, the numbers down to 11 are silent and those from 10 to 1 tick.
    if (SecondsUntil(end) <= SecondsThatTick && _firezoneTimerTickSound)
      VoraSoundManager::Instance->PlayEffect(_firezoneTimerTickSound);
  }
  _animator->SetTrigger(ResetTrigger);
}

// ---- While it is calm

void TournamentRoyalPanelTV::SetIdleState() {
  if (std::exchange(_isIdleState, true)) return;
  _paytableLabel->Set(Utils::ToNumberFormatted(Model().CMFactor(), 2));
  Show(TournamentIdleRoutine());
}

void TournamentRoyalPanelTV::StopTournamentIdleRoutine() {
  // Without the idle flag the running programme is left alone, but the triggers are cleared either
  // way.
  if (std::exchange(_isIdleState, false)) _programme.Stop();
  _animator->ResetAllTriggers();
}

Routine TournamentRoyalPanelTV::TournamentIdleRoutine() {
  for (;;) {
    // With the default of 5 seconds, one round takes 2 * (5 + 1) = 12 seconds.
    co_await PlayTvAnimation(PrizePoolTrigger);
    co_await PlayTvAnimation(PayTableTrigger);
  }
}

Routine TournamentRoyalPanelTV::PlayTvAnimation(const char* trigger) {
  _animator->SetTrigger(trigger);
  co_await Seconds(TV_IDLE_STATE_DISPLAY_DURATION);
  _animator->SetTrigger(ResetTrigger);
  co_await Seconds(1);
}

}  // namespace Vora::TournamentRoyal
