/*
 * Keeps the tournament's status in the model and acts on its changes. A move between scenes, a
 * login or the start of a tournament leads to Initialize, whose answer starts the update loop;
 * each pass then decides whether to ask for the whole status, for the players only, or for
 * nothing. Requests for either share _asking, so that one runs at a time. In the tournament's
 * machine, the phase watch and the socket's events lead to a cheer or to the player's result,
 * after which _leaving sees to the way out. ForgetVisit undoes what belongs to a visit.
 */
#include "features/survivor/TournamentRoyalService.h"

#include "core/OfLogin.h"
#include "core/StartState.h"
#include "core/log.h"
#include "engine/content/Resources.h"
#include "features/survivor/TournamentRoyalCommands.h"
#include "features/survivor/TournamentRoyalLobbyEntrance.h"
#include "features/survivor/TournamentRoyalRequests.h"
#include "features/survivor/TournamentRoyalSocketProvider.h"
#include "kit/OpenPopupCommand.h"
#include "network/NobodyWaits.h"
#include "player/balance/header.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/GameState.h"
#include "records/ShownScene.h"
#include "records/User.h"
#include "screens/ConnectionPopups.h"
#include "shell/scenes/VoraSceneManager.h"
#include "slots/engine/SlotEvents.h"
#include "slots/engine/controls/slotController.h"
#include "slots/tiles/LobbyStage.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Vora::TournamentRoyal {
namespace {

using Self = TournamentRoyalService;
using enum TournamentRoyalActiveState;

constexpr double SecondsToWaitForTurn = 0.25, SecondsAfterFailure = 3, SecondsToWaitForResult = 10;

bool IsSwitchedOn() {
  auto& user = GameState::user;
  return user && user->enableBySwitch && user->enableBySwitch->tournamentRoyaleSurvival;
}

// An empty id stands for no group: UpdateTournamentPlayers refuses it, and AskWhoHasBurnt gives up
// on it.
std::string GroupIdOf(const TournamentRoyalStatus& status) {
  return status.TR_group ? status.TR_group->TR_group_id : "";
}

// The job is over once the request is, whichever way it went.
template <class Command, class Take>
Job Ask(Command& command, Take take) {
  NobodyWaits unseen;
  Job asking = Job::Make();
  auto end = [asking] { Job(asking).Complete(); };
  command
      .WithResponseHandler([take, end](const typename Command::Answer& answer) {
        Guard("hearing of the survivor tournament", [&] { take(answer); });
        end();
      })
      .WithErrorHandler(end)
      .Execute();
  return asking;
}

}  // namespace

// ---- The two loops

void TournamentRoyalUpdateRoutine::Run() {
  // Initialize calls this with each status it is given, so the former loop has to go first or two
  // would run side by side. The interval of 3000 milliseconds becomes 3 seconds.
  _loop.Kill();
  _loop = Every({.every = RUN_INTERVAL / 1000.0}, nullptr,
                [this] { Model().Status ? Service().CheckForTournamentUpdates() : _loop.Kill(); });
}

void TournamentRoyalCircleRoutine::Run() {
  _watch.Kill();
  // The phase at the start is taken as already seen, so only a later change is told, at the
  // earliest after one second.
  _seen = Model().CurrentPhase();
  _watch = Every({.every = RUN_INTERVAL / 1000.0, .first = RUN_INTERVAL / 1000.0}, nullptr, &Look);
}

void TournamentRoyalCircleRoutine::Look() {
  auto now = Model().CurrentPhase(), before = std::exchange(_seen, now);
  if (now == before) return;
  // A change to None ends the watch without telling the listeners. Run has to be called to watch
  // again.
  if (now.first == None) return _watch.Kill();
  log::logMsg(LogLevel::Log, Format("Circle Change Event {0} {1}->{2}", Model().Status->ToString(),
                                    NameOf(before.first), NameOf(now.first)));
  Events().CircleStateChanged.Invoke();
}

// ---- The status

void TournamentRoyalService::Setup() {
  Action<> initialize(this, [this] { Initialize(); });
  ShownScene::MovedScene.AddOnly(this, &Self::OnMovedScene);
  StartState::OnUserLoginComplete.AddSingle(initialize);
  Events().TournamentStarted.AddSingle(initialize);
}

void TournamentRoyalService::OnMovedScene(const std::string&) {
  if (!ShownScene::IsSlot()) SetInSlotState(false);  // the machine may never have come
  _transfer.reset();
  // The flag serves only the next scene. From there _transfer carries the wish until
  // CheckForLobbyButton spends it, and another move drops it.
  if (std::exchange(TransferringToRoyalSlot, false)) _transfer.emplace();
  Initialize();
}

void TournamentRoyalService::Initialize() {
  _nextInitialize.Kill();
  if (!IsSwitchedOn()) {
    if (LobbyStage::Instance) LobbyStage::Instance->DestroyTournamentRoyalEntrance();
    return;
  }
  auto againIn = [this](double seconds) {
    _nextInitialize.Kill();
    _nextInitialize = After(seconds, nullptr, [this] { Initialize(); });
  };
  // While a request is under way, this one is put off by a quarter of a second at a time. againIn
  // kills the earlier timer, so only one attempt is pending.
  if (_asking) return againIn(SecondsToWaitForTurn);
  _asking = New<InitializeTournamentRoyalCommand>()->Execute();
  _asking.OnKill([againIn] { againIn(SecondsAfterFailure); });  // without a status no loop would ask again
}

void TournamentRoyalService::Initialize(const std::shared_ptr<TournamentRoyalStatus>& status) {
  log::logMsg(LogLevel::Log, Format("{0}: TournamentRoyalStatus -> {1}", _className, status->ToString()));
  Model().UpdateStatus(status);
  // Unless the player has joined a running tournament, the id is emptied, which keeps requests for
  // players only from being sent.
  _groupId = status->HasJoined() && status->IsRunning() ? GroupIdOf(*status) : "";

  SlotEvents::OnDestroySlot.AddOnly(this, &Self::OnDestroySlotHandler);
  SlotEvents::OnInitializing.AddOnly(this, &Self::OnEnterSlot);
  GameState::OnLoaderEndedEvent.AddOnly(this, &Self::CheckForLobbyButton);
  Events().StatusUpdated.AddSingle({this, &Self::StatusUpdated});
  // UnRegisterEvents takes this listener off when a machine is left, and the Initialize after the
  // scene change hangs it on again.
  Events().CircleStateChanged.AddSingle({this, &Self::NoteActiveState});
  _tournamentRoyalUpdateRoutine.Run();
  CheckForLobbyButton();
}

// If nothing runs, a pending tournament is left alone until its start has passed, while any other
// state is asked about at each pass. If one runs and its next active date has passed, each pass
// asks too. Before that date only a joined player in the machine is refreshed, at most every 10
// seconds: after a request at second 0, the passes at 3, 6 and 9 do nothing and the one at 12
// asks.
void TournamentRoyalService::CheckForTournamentUpdates() {
  auto status = Model().Status;
  if (!status) return;
  if (!status->IsRunning()) {
    // Cleared between tournaments, or the next one would get no updates of players only.
    Model().IsTournamentEnded = false;
    if (!status->IsPending() || HasPassed(status->gameStartDate)) UpdateTournamentStatus();
    return;
  }
  bool isPlaying = IsInTournamentRoyalSlot() && status->HasJoined();
  if (HasPassed(status->nextActiveDate))
    isPlaying && !Model().IsTournamentEnded ? UpdateTournamentPlayers() : UpdateTournamentStatus();
  else if (isPlaying && (!_lastUpdateTime || *_lastUpdateTime + _refreshIntervalSeconds <= Clock::Utc()))
    UpdateTournamentPlayers();
}

void TournamentRoyalService::UpdateTournamentStatus() {
  if (_asking) return;
  // Counts from the sending, not from the answer, so a failed request delays the next regular
  // refresh as well.
  _lastUpdateTime = Clock::Utc();
  _asking = Ask(*New<HttpTournamentRoyalStatusCommand>(), [this](const auto& status) {
    Model().UpdateStatus(status);
    if (status->HasJoined()) _groupId = GroupIdOf(*status);
  });
}

void TournamentRoyalService::UpdateTournamentPlayers() {
  if (_groupId.empty()) return log::Error("TournamentRoyalService: No group id for updating only tournament players");
  if (_asking) return;
  _lastUpdateTime = Clock::Utc();
  _asking = Ask(New<HttpTournamentRoyalPlayerCommand>()->WithGroupId(_groupId),
                [this, isAfterFire = _isCheerDue](const auto& players) {
                  _isFireTold |= isAfterFire;
                  Model().UpdatePlayers(*players);
                });
}

void TournamentRoyalService::StatusUpdated() {
  constexpr const char* Reminder = "TOURNAMENT_ROYAL_REMINDER";
  // Looked up before the reminder is abandoned, so that only a player who had one coming is signed
  // up again.
  bool isComing = PopupOpener::IsOpening(Reminder) || PopupManager::CheckForPopupInQueueCountByName(Reminder) > 0;
  if (!Model().Status->IsPending() && isComing) {
    PopupOpener::Abandon(Reminder);  // no seat is left: the player is reminded of the next one
    IsSignedUp = true;
  }
  NoteActiveState();
  CheckForLobbyButton();
}

// ---- The way in

// The status and the lobby may come in either order.
void TournamentRoyalService::CheckForLobbyButton() {
  bool isLobbyReady = GameState::finishedVisualLoading && GameState::LoadingLobbyComplete;
  if (!Model().Status || !isLobbyReady || !LobbyStage::Instance || !ShownScene::IsLobby()) return;
  if (IsActive() && !TournamentRoyalLobbyEntrance::Instance) {
    auto made = LobbyStage::Instance->CreateTournamentRoyalEntrance(Resources::LoadTemplate("Survivor/LobbyEntrance"));
    if (made) made->Get<TournamentRoyalLobbyEntrance>()->Initialize();
  }
  // The wish is spent by the first call that gets this far, even if it is over or there is no
  // entrance. The early return above keeps it for a later call.
  auto transfer = std::exchange(_transfer, {});
  if (transfer && !transfer->IsOver() && TournamentRoyalLobbyEntrance::Instance)
    TournamentRoyalLobbyEntrance::Instance->ClickOnEntrance();
}

Job TournamentRoyalService::JoinTournament() {
  Job joining = Job::Make();
  PlayerWaits wait;
  New<HttpTournamentRoyalJoinCommand>()
      ->WithResponseHandler([joining, wait](const std::shared_ptr<TournamentRoyalStatus>& status) {
        Job(joining).Complete();
        Model().UpdateStatus(status);
        // Runs after the update, so the watch starts from the phase of the status just joined.
        TournamentRoyalCircleRoutine::Run();
      })
      .WithErrorHandler([joining, wait] {
        Job(joining).Kill();
        Events().TournamentJoinFailed.Invoke();
        // The event is raised in any case, but the refusal is shown only while the player still
        // waits. Each handler holds a copy of wait, which keeps it for as long as the request.
        if (!wait.IsOver()) UIlogic::TellOfRefusal();
      })
      .Execute();
  return joining;
}

void TournamentRoyalService::Remind() {
  IsSignedUp = false;
  New<OpenTournamentRoyalReminderCommand>()->Execute();
}

// A lounge is left for good: spins that are sent as its own would not count here.
void TournamentRoyalService::TransferToRoyalTournamentSlot() {
  IsSignedUp = false;
  MakeWayForTapped();
  if (ShownScene::IsLobby()) {
    if (TournamentRoyalLobbyEntrance::Instance) TournamentRoyalLobbyEntrance::Instance->ClickOnEntrance();
    return;
  }
  // Has to be set before the return to the lobby: OnMovedScene reads it there, and
  // CheckForLobbyButton then clicks on the entrance once it exists.
  TransferringToRoyalSlot = true;
  PlayState::isInLounge = PlayState::isInHighRollersLounge = false;
  header::instance->ReturnToLobby(true);
}

// ---- In its machine

void TournamentRoyalService::OnEnterSlot() {
  if (IsInTournamentRoyalSlot()) OnEnterTournamentRoyalSlot();
}

void TournamentRoyalService::OnEnterTournamentRoyalSlot() {
  if (slotController::instance) slotController::instance->DisableEnvelopeTooltips();
  Events().EnteredTournamentSlot.Invoke();
  CheckSocketConnection();
  if (Model().Status && Model().Status->HasJoined()) {
    // Who is burnt or comes after the end gets only the result: the machine isn't dressed, and no
    // listeners for the visit are added.
    if (Model().IAmBurned() || HasPassed(Model().Status->endDate)) return TellOwnResult();
    New<CreateTournamentFireSlotCommand>()->Execute();
    if (SideButtonsManager::Instance) SideButtonsManager::Instance->InitializeTournamentRoyalPanel();
    TournamentRoyalCircleRoutine::Run();
    Events().IBurned.AddSingle({this, &Self::HandleBurnedEvent});
    Events().TournamentEnded.AddSingle({this, &Self::HandleTournamentEnded});
    Events().StatusUpdated.AddSingle({this, &Self::LeaveWhenNextOneIsOn});
  }
  New<OpenTournamentRoyalWelcomePopupCommand>()->Execute();
  Events().TournamentStarted.AddSingle({this, &Self::OnTournamentStartedHandler});
}

void TournamentRoyalService::OnTournamentStartedHandler() {
  if (IsInTournament()) New<CreateTournamentRoyalTooltipsCommand>()->Execute();
}

// Before the start this waits for TournamentStarted and is then called again. A player who hasn't
// joined, has no group or is burnt gets no connection.
void TournamentRoyalService::CheckSocketConnection() {
  auto status = Model().Status;
  if (!status) return;
  if (!status->IsRunning())
    Events().TournamentStarted.AddSingle({this, &Self::CheckSocketConnection});
  else if (status->HasJoined() && status->TR_group && !Model().IAmBurned())
    DoConnectToSocket();
}

void TournamentRoyalService::DoConnectToSocket() {
  Events().TournamentStarted.RemoveListener({this, &Self::CheckSocketConnection});
  TournamentRoyalJoinIO join;
  join.io_room = Model().Status->TR_group->io_room;
  TournamentRoyalSocketProvider::Instance().Connect(join);
  Events().GotPlayersUpdateIO.AddOnly(this, &Self::UpdatePlayersFromIO);
  Events().GotCircleStartedDataUpdateIO.AddOnly(this, &Self::UpdateCurrentCircleDataFromIO);
  Events().GotCircleEndedDataUpdateIO.AddOnly(this, &Self::OnCircleEnded);
}

void TournamentRoyalService::UpdateCurrentCircleDataFromIO(const TournamentRoyalCircle& circle) {
  Model().UpdateCurrentCircleData(circle);
  // Tells of the change at once instead of at the next look of the watch. The watch may tell of it
  // again, which does no harm in NoteActiveState, as _previousState then equals the present state.
  Events().CircleStateChanged.Invoke();
  log::logMsg(LogLevel::Log, "TournamentRoyalService: Round ended!");
}

// ---- Surviving, and not

// On a slow line the ranks that the game has may still spare the player, who would go on betting for nothing.
void TournamentRoyalService::OnCircleEnded(const TournamentRoyalCircleEnded& end) {
  auto me = Model().Me();
  if (!me || me->isBurn) return;
  if (std::ranges::count(end.burnedPlayers, me->guid) > 0) return AskWhoHasBurnt();
  // Being absent from the list settles that the player survived. If this message comes before the
  // clock has ended the fire, no cheer is due yet, and NoteActiveState gives it later.
  _isFireTold = true;
  CheerSurvivor();
}

void TournamentRoyalService::AskWhoHasBurnt() {
  if (_groupId.empty() || Model().IsTournamentEnded) return;
  // A request already under way may have been sent before the fire ended, so its answer isn't
  // relied on: this tries again every half second until its own can go. An emptied group id or the
  // end of the tournament stops it.
  if (!_asking) return UpdateTournamentPlayers();  // their answer tells the player so
  After(0.5, nullptr, {PresentLogin::Get(), [this] { AskWhoHasBurnt(); }});
}

// A fire ends by the clock, but only the server knows whom it has taken.
void TournamentRoyalService::NoteActiveState() {
  // The exchange stores the present state at each call, so the begin and the end of a fire are
  // each noticed once. It comes before the check for the loading screen, so a fire that ends
  // behind that screen isn't cheered afterwards.
  bool burns = Model().ActiveState() == FireZone,
       wasBurning = std::exchange(_previousState, Model().ActiveState()) == FireZone;
  // A new fire drops a cheer still owed for the one before.
  if (burns && !wasBurning) _isFireTold = _isCheerDue = false;
  if (VoraSceneManager::Instance->IsLoadingScreenActive()) return;
  if (wasBurning && !burns) {
    // Must be set before AskWhoHasBurnt, since the request copies it to know that it was sent
    // after the fire.
    _isCheerDue = true;
    if (!_isFireTold || Model().IAmBurned()) AskWhoHasBurnt();
  }
  CheerSurvivor();
}

// The cheer names the index of the circle that has begun, which is the number of those survived.
void TournamentRoyalService::CheerSurvivor() {
  // The order matters: the due flag is used up only once the outcome is known, so it waits for a
  // late answer and then gives one cheer at most. For a burnt player it is used up without a
  // cheer.
  if (!_isFireTold || !std::exchange(_isCheerDue, false)) return;
  if (Model().Me() && !Model().IAmBurned() && Model().CurrentCircle())
    New<ShowSurvivedFireZoneTextExperienceCommand>()->Execute();
}

// The last fire ends the tournament, too: the server's page follows at once, names the same prize and pays it.
void TournamentRoyalService::HandleBurnedEvent() {
  if (!IsInTournamentRoyalSlot()) return;
  // With one player or none left, the own page isn't shown at once, only by LeaveOnceTold if the
  // server's hasn't come within ten seconds.
  Model().Status->PlayersAmount() <= 1 ? LeaveOnceTold(OwnResult()) : TellOwnResult();
}

void TournamentRoyalService::TellOwnResult() {
  ShowEndPopup(OwnResult());
  LeaveOnceTold(OwnResult());
}

void TournamentRoyalService::HandleTournamentEnded() {
  TournamentRoyalSocketProvider::Instance().Disconnect();
  LeaveOnceTold(OwnResult());
}

// The next round is played without those who have sat through a break here.
void TournamentRoyalService::LeaveWhenNextOneIsOn() {
  if (!Model().Status->HasJoined()) LeaveOnceTold({});
}

// The result comes as a pop-up of the server, which leads to the lobby. Who was away may have missed it, and is paid
// with the next login. What a tap on something else has cleared comes again.
void TournamentRoyalService::LeaveOnceTold(const std::optional<TournamentRoyalEndPayload>& result) {
  // The first call counts: later events neither restart the ten seconds nor replace the result. It
  // is held by value, because the model may meanwhile hold the status of the next tournament.
  if (_leaving) return;
  // Goes on every ten seconds until OnToldResult or ForgetVisit kills it. A result that is open at
  // second 10 is left alone, and second 20 looks again.
  _leaving = Every({.every = SecondsToWaitForResult, .first = SecondsToWaitForResult}, nullptr, [this, result] {
    for (auto* popup : {"TOURNAMENT_ROYAL_WIN", "TOURNAMENT_ROYAL_LOSE"})
      if (PopupManager::CheckForPopupCountByName(popup) > 0) return;
    if (!result && (neighbours::isSpinOn() || neighbours::isBonusOn())) return;  // not in its middle
    result ? ShowEndPopup(result) : header::instance->ReturnToLobby(true);
  });
}

// Nothing more is told of it, though free spins may keep the player here.
void TournamentRoyalService::OnToldResult() {
  // Otherwise the loop would show the result once more after it is closed.
  _leaving.Kill();
  UnRegisterEvents();
}

// A result that is shown late is that of an earlier one: the present one still runs.
void TournamentRoyalService::OnPaid() {
  constexpr std::chrono::seconds ClocksMayDiffer{10};
  auto status = Model().Status;
  // With an end at 12:00:00, a local clock at 11:59:51 already counts as over, one at 11:59:50
  // doesn't. If it isn't over, the game noted before is forgotten as well.
  bool isOver = status && status->endDate && status->endDate->Utc() < Clock::Utc() + ClocksMayDiffer;
  _paidGame = isOver ? status->gameStartDate : std::nullopt;
}

bool TournamentRoyalService::IsPaid() const {
  auto status = Model().Status;
  // The start date identifies the game, so a status with another start makes this false by itself.
  // The end must have passed without the tolerance of OnPaid.
  return status && _paidGame && status->gameStartDate == _paidGame && HasPassed(status->endDate);
}

std::optional<TournamentRoyalEndPayload> TournamentRoyalService::OwnResult() {
  auto me = Model().Me();
  if (!me) return {};
  TournamentRoyalEndPayload result{.Rank = me->rank};
  const auto& prizes = Model().Status->prizes;
  // Both ends belong to the range: from 4 to 10 covers ranks 4 and 10. A rank outside the ranges
  // still gives a result, with no prize put into it.
  auto won = std::ranges::find_if(prizes, [&](auto& range) { return range.from <= me->rank && me->rank <= range.to; });
  if (won != prizes.end()) result.Win = *won;
  return result;
}

void TournamentRoyalService::ShowEndPopup(const std::optional<TournamentRoyalEndPayload>& result) {
  if (!result) return;
  // Only rank 1 gets the win pop-up. Rank 2 gets the other one even with a prize, which travels
  // along in the result.
  if (result->Rank == 1)
    New<OpenTournamentRoyalWinPopupCommand>()->With(*result).Execute();
  else
    New<OpenTournamentRoyalLosePopupCommand>()->With(*result).Execute();
}

// ---- Leaving any machine

// Who has asked to be reminded stays signed up.
void TournamentRoyalService::OnDestroySlotHandler() {
  // Has to come before ForgetVisit, which clears the state that is asked for here.
  if (IsInTournamentRoyalSlot()) Events().ExitTournamentSlot.Invoke();
  Model().ResetAppLogic();
  ForgetVisit();
}

void TournamentRoyalService::ResetAppLogic() {
  ForgetVisit();
  IsSignedUp = TransferringToRoyalSlot = false;
  _transfer.reset();
  _paidGame.reset();
  // An ordinary kill would call the OnKill handler set in Initialize, which plans a new request.
  _asking.KillSilently();
  _nextInitialize.Kill();
}

void TournamentRoyalService::ForgetVisit() {
  _leaving.Kill();
  SetInSlotState(false);
  // This also ends the retries of AskWhoHasBurnt.
  _groupId.clear();
  _previousState = None;
  _isFireTold = _isCheerDue = false;
  TournamentRoyalCircleRoutine::ResetAppLogic();
  UnRegisterEvents();
  TournamentRoyalSocketProvider::Instance().Disconnect();
}

// The service's own StatusUpdated handler and the listener from Setup stay, so the status and the
// lobby's entrance are kept up between visits.
void TournamentRoyalService::UnRegisterEvents() {
  auto& events = Events();
  events.IBurned.RemoveListener({this, &Self::HandleBurnedEvent});
  events.TournamentEnded.RemoveListener({this, &Self::HandleTournamentEnded});
  events.StatusUpdated.RemoveListener({this, &Self::LeaveWhenNextOneIsOn});
  events.TournamentStarted.RemoveListener({this, &Self::CheckSocketConnection});
  events.TournamentStarted.RemoveListener({this, &Self::OnTournamentStartedHandler});
  events.CircleStateChanged.RemoveListener({this, &Self::NoteActiveState});
  events.GotPlayersUpdateIO.RemoveAllOf(this);
  events.GotCircleStartedDataUpdateIO.RemoveAllOf(this);
  events.GotCircleEndedDataUpdateIO.RemoveAllOf(this);
}

}  // namespace Vora::TournamentRoyal
