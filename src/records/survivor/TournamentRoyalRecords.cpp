/*
 * Registers the tournament records and works out what a status can tell: how many seats there are,
 * how many are taken, and a line of rich text that sums it up. The phase decides where the count
 * comes from: while pending it is simulated from the joining time that has passed, and while
 * active it is read from the group's players. The methods change nothing in the record.
 */
#include "records/survivor/TournamentRoyalRecords.h"

#include "core/log.h"
#include "engine/basics/Format.h"
#include "engine/records/EnumNames.h"

namespace Vora::TournamentRoyal {

REGISTER_RECORD(TournamentRoyalCircle);
REGISTER_RECORD(TournamentRoyalPlayer);
REGISTER_RECORD(TournamentRoyalGroup);
REGISTER_RECORD(TournamentRoyalPrize);
REGISTER_RECORD(TournamentRoyalStatus::Capacity);
REGISTER_RECORD(TournamentRoyalStatus);
REGISTER_RECORD(TournamentRoyalPlayerStatus);
REGISTER_RECORD(TournamentRoyalJoinIO);
REGISTER_RECORD(TournamentPlayersDataIO);
REGISTER_RECORD(TournamentRoyalCircleEnded);

namespace {

constexpr int LargestGroup = 10'000;

std::string TextOf(const std::optional<DateTime>& date) {
  return date ? date->ToText() : "";
}

}  // namespace

int TournamentRoyalStatus::MaxPlayers() const {
  // The server's number is held between 0 and LargestGroup, so 25000 gives 10000 and -3 gives 0.
  if (playersCount) return std::clamp(playersCount->max, 0, LargestGroup);
  return TR_group ? static_cast<int>(TR_group->players.size()) : 0;
}

int TournamentRoyalStatus::PlayersAmount() const {
  // Counts the players whose isBurn is false, so the number falls as they burn.
  if (IsRunning())
    return TR_group ? static_cast<int>(std::ranges::count(TR_group->players, false, &TournamentRoyalPlayer::isBurn))
                    : 0;
  if (!IsPending()) return 0;
  // The share of the joining time needs both ends of it.
  if (!startDate || !gameStartDate) {
    log::Error("Failed to get fake player join rate without the dates of the start");
    return 0;
  }
  std::chrono::duration<float> passed = Clock::Utc() - startDate->Utc(), all = gameStartDate->Utc() - startDate->Utc();
  // A joining time of no length counts as over, which also avoids a division by zero.
  float share = all.count() > 0 ? passed / all : 1;
  // With rates of 0.1, 0.4 and 0.9 and 50 of 100 seconds gone, the share is 0.5 and two seats
  // count as taken.
  auto joined = std::ranges::count_if(FakePlayerJoinRate, [=](float each) { return each <= share; });
  return std::max(static_cast<int>(joined), HasJoined() ? 1 : 0);  // nobody misses their own seat
}

std::string TournamentRoyalStatus::ToString() const {
  std::string text = Format("<color=#ff7533ff>Tournament Royal</color> - {0}", NameOf(status));
  std::string from = TextOf(gameStartDate), until = TextOf(endDate), next = TextOf(nextActiveDate);
  if (IsRunning() && HasJoined()) return text + Format(", Joined, From {0} until {1}, next at {2}", from, until, next);
  if (IsRunning() && IsLeftOut()) return text + Format(", NOT Joined, next at {0}", next);
  if (!IsPending()) return text;
  // An unset isPlayerActive equals neither true nor false, so the text stays empty.
  std::string joined = HasJoined() ? "True" : IsLeftOut() ? "False" : "";
  return text + Format(", Joined - {0}, From {1} until {2}", joined, from, until);
}

}  // namespace Vora::TournamentRoyal
