// Runs the survivor tournament: keeps its status fresh, joins it, dresses its machine, and tells the player how they
// did.
#pragma once

#include "engine/motion/Job.h"
#include "features/survivor/TournamentRoyalModel.h"
#include "kit/PlayerWaits.h"
#include "records/PlayState.h"

namespace Vora::TournamentRoyal {

// Lets the service look for news, for as long as there is a status.
class TournamentRoyalUpdateRoutine {
 public:
  static constexpr int RUN_INTERVAL = 3000;  // milliseconds
  void Run();                                // anew, beginning with a pass

 private:
  Job _loop;
};

// Watches the clock, and tells when the circle's phase has changed.
class TournamentRoyalCircleRoutine {
 public:
  static constexpr int RUN_INTERVAL = 1000;  // milliseconds
  static void Run();
  static void ResetAppLogic() { _watch.Kill(); }

 private:
  static void Look();

  static inline Job _watch;
  static inline TournamentRoyalModel::Phase _seen;
};

class TournamentRoyalService : public VoraSingleton<TournamentRoyalService>, public IResetable {
 public:
  bool TransferringToRoyalSlot = false;  // from another machine, by way of the lobby
  bool IsSignedUp = false;               // to be reminded of the next tournament

  void Setup();
  void Initialize();  // asks for the status
  void Initialize(const std::shared_ptr<TournamentRoyalStatus>& status);
  void CheckForTournamentUpdates();
  void ResetAppLogic() override;

  bool IsActive() const { return Model().Status && Model().Status->status != TournamentRoyalState::Inactive; }
  bool IsInTournament() const { return IsActive() && Model().Status->HasJoined(); }
  static bool IsInTournamentRoyalSlot() { return PlayState::isInSurvivorSlot; }
  static void SetInSlotState(bool isInSlot) { PlayState::isInSurvivorSlot = isInSlot; }

  Job JoinTournament();  // killed when it fails, which the player is told
  void SignUp(bool wantsReminder) { IsSignedUp = wantsReminder; }
  void Remind();
  void TransferToRoyalTournamentSlot();
  void OnToldResult();
  void OnPaid();
  bool IsPaid() const;  // for the tournament that has just ended: there is only the next to wait for

 private:
  void OnMovedScene(const std::string& scene);
  void UpdateTournamentStatus();
  void UpdateTournamentPlayers();
  void CheckForLobbyButton();
  void StatusUpdated();

  void OnEnterSlot();
  void OnEnterTournamentRoyalSlot();
  void OnTournamentStartedHandler();
  void CheckSocketConnection();
  void DoConnectToSocket();
  void UpdatePlayersFromIO(const TournamentRoyalGroup& group) { Model().UpdatePlayersFromIO(group); }
  void UpdateCurrentCircleDataFromIO(const TournamentRoyalCircle& circle);
  void OnCircleEnded(const TournamentRoyalCircleEnded& end);

  void AskWhoHasBurnt();
  void NoteActiveState();
  void CheerSurvivor();
  void HandleBurnedEvent();
  void TellOwnResult();
  void HandleTournamentEnded();
  void LeaveWhenNextOneIsOn();
  void LeaveOnceTold(const std::optional<TournamentRoyalEndPayload>& result);
  static std::optional<TournamentRoyalEndPayload> OwnResult();
  static void ShowEndPopup(const std::optional<TournamentRoyalEndPayload>& result);

  void OnDestroySlotHandler();
  void ForgetVisit();
  void UnRegisterEvents();

  static constexpr const char* _className = "TournamentRoyalService";
  static constexpr std::chrono::seconds _refreshIntervalSeconds{10};

  std::optional<UtcTime> _lastUpdateTime;
  std::string _groupId;
  std::optional<DateTime> _paidGame;  // by its start
  TournamentRoyalUpdateRoutine _tournamentRoyalUpdateRoutine;
  TournamentRoyalActiveState _previousState = TournamentRoyalActiveState::None;
  bool _isFireTold = false;  // whom the latest fire has taken
  bool _isCheerDue = false;  // it has ended, and the player hasn't heard how
  Job _asking;               // status and players share an endpoint, which takes one request at a time
  Job _nextInitialize;
  Job _leaving;
  std::optional<PlayerWaits> _transfer;  // in the lobby, until the next machine can be entered
};

inline TournamentRoyalService& Service() {
  return TournamentRoyalService::Instance();
}

}  // namespace Vora::TournamentRoyal
