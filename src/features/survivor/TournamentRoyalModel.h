// What the game knows of the survivor tournament: the server's last status, and the phase that follows from the clock.
// The model alone turns the server's data into the tournament's events.
#pragma once

#include "core/VoraEventSystem.h"
#include "records/survivor/TournamentRoyalRecords.h"

namespace Vora::TournamentRoyal {

class TournamentRoyalModel : public VoraSingleton<TournamentRoyalModel>, public IResetable {
 public:
  std::shared_ptr<TournamentRoyalStatus> Status;
  bool IsTournamentEnded = false;  // for this player, and it has been told

  void UpdateStatus(const std::shared_ptr<TournamentRoyalStatus>& status);
  void UpdatePlayers(const TournamentRoyalPlayerStatus& answer);
  void UpdatePlayersFromIO(const TournamentRoyalGroup& update);
  void UpdateCurrentCircleData(const TournamentRoyalCircle& circle) { _currentCircleIndex = circle.order; }
  void ResetAppLogic() override;

  // The state, and of which circle: a break may last until the same one of the next.
  using Phase = std::pair<TournamentRoyalActiveState, int>;
  Phase CurrentPhase() const;
  TournamentRoyalActiveState ActiveState() const;
  std::optional<TournamentRoyalCircle> CurrentCircle();  // also brings the index up to date
  int CurrentCircleIndex() const { return _currentCircleIndex; }
  int TotalCirclesCount() const { return Status ? static_cast<int>(Status->circles.size()) : 0; }
  std::int64_t CMFactor() const { return Status && Status->TR_group ? Status->TR_group->T_player_cm_factor : 0; }

  std::vector<TournamentRoyalPlayer> PlayersByRank() const;
  static std::string OwnGuid();
  std::optional<TournamentRoyalPlayer> Me() const;
  bool IAmBurned() const;

 private:
  static void CalculateCircles(TournamentRoyalStatus& status);
  void CalculateFakeJoinRate(TournamentRoyalStatus& status);
  const TournamentRoyalCircle* RunningCircle() const;

  std::vector<float> _fakePlayerJoinRate;
  int _currentCircleIndex = -1;
};

inline TournamentRoyalModel& Model() {
  return TournamentRoyalModel::Instance();
}

inline TournamentRoyalEvents& Events() {
  return *VoraEventSystem::TournamentRoyalInstance;
}

inline bool HasPassed(const std::optional<DateTime>& date) {
  return date && date->Utc() < Clock::Utc();
}

// Rounded up, as countdowns show them; 0 when the time has come.
inline int SecondsUntil(UtcTime time) {
  return static_cast<int>(
      std::max<std::int64_t>(std::chrono::ceil<std::chrono::seconds>(time - Clock::Utc()).count(), 0));
}

std::string TextOfTimeUntil(const DateTime& date);  // "3m 4s"; of whole days, the hours: "49h 3m 4s"

}  // namespace Vora::TournamentRoyal
