/*
 * Keeps the last status, works out the dates of its circles, and tells listeners what has changed.
 * Full statuses, answers about the group and pushed scores come in by three update methods; the
 * first two compare old with new to raise events for an end or a burn, while the third only
 * refreshes the players. Phase and circle aren't stored but read from the clock at each call, so
 * they move on between updates.
 */
#include "features/survivor/TournamentRoyalModel.h"

#include "core/TimeText.h"
#include "core/log.h"
#include "engine/basics/Random.h"
#include "features/survivor/TournamentRoyalService.h"
#include "records/GameState.h"
#include "records/User.h"

namespace Vora::TournamentRoyal {
namespace {

// Clamping to between 0 and 604800 seconds keeps a circle's dates from running backwards or
// overflowing. Rounding drops float noise: 0.1f becomes 100 ms.
UtcTime::duration LengthOf(float seconds) {
  constexpr double Longest = 7 * 24 * 3600;
  return std::chrono::round<std::chrono::milliseconds>(
      std::chrono::duration<double>(std::clamp<double>(seconds, 0, Longest)));
}

}  // namespace

// ---- What the server tells

void TournamentRoyalModel::UpdateStatus(const std::shared_ptr<TournamentRoyalStatus>& status) {
  if (!status) return log::Error("No TournamentRoyalStatus provided");
  // These compare with the old status, so they must come before Status is replaced. Without an old
  // one there is no change to tell: a player who returns in mid-tournament gets no
  // TournamentStarted.
  bool hasJoined = Status && !Status->HasJoined() && status->HasJoined();
  bool hasStarted = Status && !Status->IsRunning() && status->IsRunning();
  bool hasEnded = Status && Status->IsRunning() && (!status->IsRunning() || HasPassed(status->endDate));
  bool reminds = Service().IsSignedUp && status->IsPending();
  bool wasAlive = Me() && !IAmBurned();

  // The derived dates have to be in place before listeners read the new status.
  CalculateCircles(*status);
  CalculateFakeJoinRate(*status);
  Status = status;
  bool hasBurned = wasAlive && IAmBurned();

  Events().StatusUpdated.Invoke();
  if (hasJoined) Events().TournamentJoined.Invoke();
  if (hasStarted) Events().TournamentStarted.Invoke();
  if (hasEnded) Events().TournamentEnded.Invoke();
  if (hasBurned) Events().IBurned.Invoke();
  if (reminds) Service().Remind();
}

void TournamentRoyalModel::UpdatePlayers(const TournamentRoyalPlayerStatus& answer) {
  if (!Status) return;  // the machine was left while the answer was on its way
  // This asks only whether the player was in the group, not whether still alive, so a burn that
  // UpdatePlayersFromIO wrote silently is still told here. IsTournamentEnded then keeps later
  // answers from repeating it.
  bool wasThere = Me().has_value();
  Status->TR_group = answer.TR_group;
  bool hasBurned = wasThere && IAmBurned();
  bool isOver = Status->IsRunning() && HasPassed(Status->endDate);
  bool wasOver = std::exchange(Status->DidEnd, isOver);

  Events().StatusUpdated.Invoke();
  if (IsTournamentEnded) return;
  IsTournamentEnded = (isOver && !wasOver) || hasBurned;
  if (isOver && !wasOver) Events().TournamentEnded.Invoke();
  if (hasBurned) Events().IBurned.Invoke();
}

void TournamentRoyalModel::UpdatePlayersFromIO(const TournamentRoyalGroup& update) {
  if (!Status || !Status->TR_group) return;
  // Only score, rank and burn are taken over. Players missing from the update keep their values,
  // and guids unknown to the group are ignored.
  for (auto& player : Status->TR_group->players) {
    auto news = std::ranges::find(update.players, player.guid, &TournamentRoyalPlayer::guid);
    if (news == update.players.end()) continue;
    player.score = news->score;
    player.rank = news->rank;
    player.isBurn = news->isBurn;
  }
  Status->TR_group->players = PlayersByRank();
  Events().PlayersUpdated.Invoke();
}

void TournamentRoyalModel::ResetAppLogic() {
  Status = nullptr;
  IsTournamentEnded = false;
  _currentCircleIndex = -1;
}

void TournamentRoyalModel::CalculateCircles(TournamentRoyalStatus& status) {
  if (!status.gameStartDate) return;
  UtcTime time = status.gameStartDate->Utc();
  int burnt = 0;
  // Each circle starts where the one before ends. With a start at 12:00:00 and two circles of
  // delay 60, fire_delay 10, burning_time 30 and burn_ranks 5, the first warns at 12:01:00, burns
  // from 12:01:10 and ends at 12:01:40 with 5 burnt; the second ends at 12:03:20 with 10.
  for (auto& circle : status.circles) {
    circle.CircleStartDate = time;
    circle.CircleStartFireWarningDate = time += LengthOf(circle.delay);
    circle.CircleStartFireZoneDate = time += LengthOf(circle.fire_delay);
    circle.CircleEndDate = time += LengthOf(circle.burning_time);
    circle.PlayersBurntAfterThisCircle = burnt += circle.burn_ranks;
  }
}

// Kept for as long as the capacity stays, so that the count never falls.
void TournamentRoyalModel::CalculateFakeJoinRate(TournamentRoyalStatus& status) {
  if (std::ssize(_fakePlayerJoinRate) != status.MaxPlayers()) {
    _fakePlayerJoinRate.resize(status.MaxPlayers());
    for (float& share : _fakePlayerJoinRate) share = Random::Float(0, 1);
    std::ranges::sort(_fakePlayerJoinRate);
  }
  status.FakePlayerJoinRate = _fakePlayerJoinRate;
}

// ---- The circles

const TournamentRoyalCircle* TournamentRoyalModel::RunningCircle() const {
  if (!Status || !Status->IsRunning() || !Status->HasJoined()) return nullptr;
  if (!Status->gameStartDate || Status->circles.empty()) {
    log::Error("Missing data required for calculating TournamentRoyalActiveState");
    return nullptr;
  }
  // The circles follow one another, so the first that hasn't ended is the running one; at the very
  // moment of its end the next one counts. The pointer leads into Status and lasts no longer than
  // its circles.
  for (const auto& circle : Status->circles)
    if (Clock::Utc() < circle.CircleEndDate) return &circle;
  return nullptr;
}

TournamentRoyalActiveState TournamentRoyalModel::ActiveState() const {
  using enum TournamentRoyalActiveState;
  const auto* circle = RunningCircle();
  if (!circle) return None;
  if (Clock::Utc() < circle->CircleStartFireWarningDate) return Regular;
  return Clock::Utc() < circle->CircleStartFireZoneDate ? FireWarning : FireZone;
}

TournamentRoyalModel::Phase TournamentRoyalModel::CurrentPhase() const {
  const auto* circle = RunningCircle();
  return {ActiveState(), circle ? static_cast<int>(circle - Status->circles.data()) : -1};
}

std::optional<TournamentRoyalCircle> TournamentRoyalModel::CurrentCircle() {
  const auto* circle = RunningCircle();
  // Between tournaments the index keeps its last value.
  if (!circle) return {};
  _currentCircleIndex = static_cast<int>(circle - Status->circles.data());
  return *circle;
}

// ---- The players

std::vector<TournamentRoyalPlayer> TournamentRoyalModel::PlayersByRank() const {
  if (!Status || !Status->TR_group) return {};
  auto players = Status->TR_group->players;
  // Stable, so players of equal rank keep their order and don't swap places at each update.
  std::ranges::stable_sort(players, {}, &TournamentRoyalPlayer::rank);
  return players;
}

std::string TournamentRoyalModel::OwnGuid() {
  return GameState::user ? std::to_string(GameState::user->guid) : "";
}

std::optional<TournamentRoyalPlayer> TournamentRoyalModel::Me() const {
  if (!Status || !Status->TR_group) return {};
  const auto& players = Status->TR_group->players;
  auto me = std::ranges::find(players, OwnGuid(), &TournamentRoyalPlayer::guid);
  return me == players.end() ? std::nullopt : std::optional(*me);
}

bool TournamentRoyalModel::IAmBurned() const {
  // Also false for a player who isn't in the group; whoever needs to know that the player is alive
  // has to ask Me() as well.
  auto me = Me();
  return me && me->isBurn;
}

std::string TextOfTimeUntil(const DateTime& date) {
  TimeSpan left = date.Utc() - Clock::Utc();
  return left < std::chrono::days(1) ? TimeUtils::ToTimeString(left) : TimeUtils::ToHoursString("{}h {}m {}s", left);
}

}  // namespace Vora::TournamentRoyal
