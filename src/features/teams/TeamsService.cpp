/*
 * Keeps the model in step with the server and tells the screens through Events(). A login
 * registers the pushes, then leads to a fetch of the team, an invitation or the welcome popup.
 * Pushes either patch the model or cause a fetch. Full team answers pass through Store, where
 * _latest turns away those that were overtaken. When a request that changes something fails, the
 * team is usually fetched again and the model then decides what really happened.
 */
#include "features/teams/TeamsService.h"

#include "core/ConstPlayerPrefs.h"
#include "core/TimeLeft.h"
#include "engine/platform/Preferences.h"
#include "features/teams/ChatService.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsCommands.h"
#include "features/teams/TeamsPush.h"
#include "kit/AfterGifts.h"
#include "kit/AskUntilAnswered.h"
#include "kit/PlayerWaits.h"
#include "kit/TourOfTheDay.h"
#include "network/socketProvidor.h"
#include "player/buttons/SideButtonsManager.h"
#include "records/AssetBundleControllerType.h"
#include "records/GameState.h"
#include "records/prizes/AvailablePrizes.h"
#include "records/prizes/PrizeRecords.h"
#include "records/teams/TeamInvitation.h"
#include "screens/ConnectionPopups.h"
#include "selling/purchase/Buy.h"
#include "shell/startup/GameManager.h"
#include "ui/PopupManager.h"

namespace Teams {
namespace {

// Fixes the service name for the log. The handler runs inside the try block of OnPush, so a
// standard exception it throws ends in the log.
template <class Record>
void Serve(socketDelegateEnum slot, const char* handler, std::function<void(Record&)> handle) {
  OnPush<Record>(slot, "TeamsService", handler, std::move(handle));
}

// Walks from the back, so of several matches the last one wins. The result points into the
// caller's vector and must not be kept beyond a change of it; nullptr means no match.
template <class Row>
const Row* FindLast(const std::vector<Row>& rows, const auto& isWanted) {
  auto found = std::find_if(rows.rbegin(), rows.rend(), isWanted);
  return found == rows.rend() ? nullptr : &*found;
}

// The answer that may be on its way knows nothing of this news.
struct GetNewTeamCommand : RefreshTeamCommand {
  void ModifyHttpRequest(const Request& request) override { request->sharesAnswer = false; }
};

// The page that has sold it shows it by itself. After a late payment the player may be anywhere.
void TellUnlessSeen(AvailablePrizes upgrade) {
  bool isPass = upgrade == AvailablePrizes::TEAMS_PREMIUM_PASS;
  if (!isPass && upgrade != AvailablePrizes::TEAMS_TICKET_UPGRADE) return;  // it came along
  auto isUp = [](const char* page) { return PopupManager::CheckForPopupCountByName(page) > 0; };
  // A pass is looked for on one page, a ticket upgrade on two. With only TEAM_TICKET_POPUP open, a
  // ticket upgrade stays silent while a pass is announced.
  if (isPass ? isUp("TEAM_WORK_POPUP") : isUp("TEAM_MAIN_SCREEN_POPUP") || isUp("TEAM_TICKET_POPUP")) return;
  AnnounceNext(
      {.HeadlineText = isPass ? "PREMIUM PASS" : "GRAND TICKET",
       .DescriptionText = isPass ? "Your payment is complete.\nThe premium prizes of Team Work are yours to reach!"
                                 : "Your payment is complete.\nIt doubles the points of your team's ticket!",
       .GreenButtonText = "GOT IT"});
}

// The returned check reads the model when it is called, not now. SeeWhetherDone relies on this, as
// it calls the check after the new fetch.
std::function<bool()> IsNot(TaskState state, int uniqueTaskId) {
  return [=] { return Model().GetTaskState(uniqueTaskId) != state; };
}

// Builds a new command for each attempt and passes its failure on through onFailed. It leaves
// _isFetching alone, so it can run beside GetTeamData.
void FetchNews(Action<TeamsService::TeamAnswer> take) {
  AskUntilAnswered([take](Action<> onFailed) {
    New<GetNewTeamCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

}  // namespace

// ---- Waking up

void TeamsService::Initialize() {
  GameState::OnReceivedManagers.AddOnly(this, &TeamsService::SetTeamsLoginData);
  IAPManager::OnDelivered.AddOnly(this, &TeamsService::TakePurchase);
  TeamInvitation::OnLinkTapped.AddOnly(this, &TeamsService::AwaitInvitedPlayer);
}

void TeamsService::SetTeamsLoginData() {
  // A fetch left over from an earlier login must not keep GetTeamData from asking in this one.
  _isFetching = false;
  RemoveTeamsSideButton();
  Model().UpdateTeamLoginData();
  if (!Model().IsTeamActive()) {
    AwaitInvitedPlayer();  // a newcomer reads about their privacy first
    return Model().ForgetTeam();
  }
  // Events and pushes are registered before the fetch starts, so that news arriving meanwhile
  // already finds its handlers.
  RegisterEvents();
  RegisterAllSockets();

  bool isMember = Model().TeamsLoginData->teamId.has_value();
  if (!isMember) Model().ForgetTeam();  // the player may have lost it while they were away
  // FollowInvitation runs in either case. A member goes on to the fetch even with an invitation,
  // while someone without a team goes on to the welcome popup only when there is none.
  if (!FollowInvitation(isMember) || isMember) InitTeamsLoginProcess();
}

// True means that there is an invitation, even if nothing was shown for it. Membership is passed
// in because at login it comes from the login data, before the team itself has been fetched.
bool TeamsService::FollowInvitation(bool isMember) {
  std::string team = TeamInvitation::TeamId();
  if (team.empty()) return false;
  if (!Model().IsTeamActive()) {  // the first login with teams opens the invitation
    if (TeamInvitation::IsNews())
      New<OpenTeamsAnnouncementPopupCommand>()
          ->WithPayload({.HeadlineText = "YOU ARE INVITED!",
                         .DescriptionText = "Your friend's team waits for you!\nYou can join when teams open.",
                         .GreenButtonText = "GOT IT"})
          .WithShowPopupState(SHOW_POPUP_STATE::ADD_AND_SHOW)
          .Execute();
  } else if (isMember) {
    // A member cannot use it, and a later login would find it again. The branches for inactive
    // teams and penalty time keep it for later.
    TeamInvitation::Forget();
    ShowUserAlreadyInTeamAnnouncementPopup();
  } else if (Model().IsPenaltyTime()) {  // the first login after it opens the invitation
    if (TeamInvitation::IsNews())
      Announce({.HeadlineText = "YOU ARE INVITED!",
                .DescriptionText = "Your invitation waits for you!\nAfter leaving a team, you can join the next one in",
                .GreenButtonText = "GOT IT",
                .ShowPenaltyTimer = true});
  } else {
    // It is not forgotten here: Enter does that once the player has got into a team.
    New<OpenTeamInvitationPopupCommand>(team)->Execute();
  }
  return true;
}

// The link has called them back into the game. Should that begin a new login, it is for that one to follow.
void TeamsService::AwaitInvitedPlayer() {
  After(1, {}, {PresentLogin::Get(), [this] {
                  // Starts the same wait again until loading has finished and the splash is gone,
                  // so that no popup opens over them. Membership is read only after that.
                  if (!GameState::finishedVisualLoading || GameManager::Instance->IsSplashShown())
                    return AwaitInvitedPlayer();
                  FollowInvitation(Model().IsUserInTeam());
                }});
}

void TeamsService::InitTeamsLoginProcess() {
  if (Model().TeamsLoginData->teamId) {
    JoinTeamsNotificationActivity();
    return GetTeamData();
  }
  // The conditions are checked inside the callback, so a team entered in the meantime counts. The
  // result tells whether the popup was opened.
  AfterGifts([this] {
    bool isKnown =
        Model().IsUserInTeam() || Model().IsPenaltyTime() || Preferences::Has(ConstPlayerPrefs::TEAMS_WELCOME_SCREEN);
    // The order matters: IsTourOfTheDay is not asked at all for a player who is known already.
    bool isDue = !isKnown && IsTourOfTheDay(OpenWelcomeJoinCreatePopupCommand::PopupName);
    if (isDue) New<OpenWelcomeJoinCreatePopupCommand>()->Execute();
    return isDue;
  });
}

void TeamsService::RegisterEvents() {
  ChatService::TeamsChatSocketDataEventHandler listener(this, &TeamsService::OnTeamChatNewMessageDataReceived);
  // This runs at every login with active teams. Removing the listener first keeps repeated logins
  // from piling up registrations.
  ChatService::Instance().RemoveTeamMessagesListener(listener);
  ChatService::Instance().AddTeamMessagesListener(listener);
  Events().OnRequestTeamsDataUpdate.AddSingle({this, &TeamsService::GetTeamData});
}

// ---- Pushes

void TeamsService::RegisterAllSockets() {
  using enum socketDelegateEnum;
  Serve<TeamsTaskData>(TEAMS_TASK_PROGRESS, "OnTaskProgressSocketReceived", [this](auto& task) {
    // A starter of 0 stands for the player. With the own id 57, a 0 becomes 57 while 81 stays 81.
    // It has to be filled in before the model takes the task.
    if (task.startedTaskUserId == 0) task.startedTaskUserId = TeamsModel::UserId();
    if (HasTicketElseFetch()) Model().UpdateTeamsTaskData(task);
  });
  Serve<TeamsTasksData>(TEAMS_TASK_COMPLETE, "OnTaskCompleteSocketReceived", [this](auto& tasks) {
    // With a ticket the tasks are stored and the popup opens. Without one it still opens if a
    // fetch is on its way, since that brings the tasks. With neither, nothing is shown.
    if (HasTicketElseFetch())
      Model().UpdateTeamsTasksData(tasks);
    else if (!_isFetching)
      return;
    New<OpenTeamTicketPopupCommand>()->Execute();
  });
  // These four carry the same record and are handled alike; the handler name only tells them apart
  // in the log.
  for (auto [slot, handler] : {std::pair{TEAMS_START_TEAM_TASK, "OnStartTeamTaskSocketReceived"},
                               {TEAMS_EXPIRE_TEAM_TASK, "OnExpireTeamTaskSocketReceived"},
                               {TEAMS_COLLECT_TEAM_TASK, "OnCollectTeamTaskSocketReceived"},
                               {TEAMS_END_TEAM_TASK, "OnEndTeamTaskSocketReceived"}})
    Serve<StartTeamTaskSocketData>(slot, handler, [this](auto& state) {
      if (HasTicketElseFetch()) Model().UpdateTeamsTaskData(state);
    });
  // This push brings the challenges itself, so unlike the task pushes it is applied without asking
  // for a ticket first.
  Serve<ChangedTeamChallenges>(TEAMS_CHANGED_CHALLENGES, "OnChangedChallengesSocketReceived", [](auto& change) {
    Model().UpdateTeamChallengesData(change.allTeamChallengesForUI, change.deleteAllTeamChallengesForUI);
    Events().OnTeamsDataUpdated.Invoke();
  });
  // Nobody is to pay for what a mate has just bought.
  Serve<UpgradePremiumTeamTicketSocketData>(TEAMS_UPGRADE_PREMIUM_TEAM_TICKET, "OnUpgradePremiumTicketSocketReceived",
                                            [this](auto& buyer) {
                                              // The player's own purchase comes in through
                                              // TakePurchase, so only a mate's needs a fetch.
                                              if (buyer.guid != TeamsModel::UserId())
                                                FetchNews({this, &TeamsService::UpdateTeamsData});
                                            });

  Serve<UpdateActiveMembersSocketData>(TEAMS_UPDATE_ACTIVE_MEMBERS, "OnUpdateActiveMembersSocketReceived",
                                       [](auto& online) { Model().UpdateActiveTeamMembers(online.activeMemberIds); });
  // The push serves only as a signal. The new list of members comes with the fetch, and the event
  // waits for it.
  Serve<NewTeamMemberSocketData>(TEAMS_NEW_TEAM_MEMBER, "OnNewTeamMemberSocketReceived",
                                 [this](auto&) { FetchAndTell(Events().OnNewTeamMemberAdded); });
  Serve<RemoveTeamMemberSocketData>(TEAMS_REMOVE_TEAM_MEMBER, "OnRemoveTeamMemberSocketReceived",
                                    [this](auto&) { FetchAndTell(Events().OnTeamMemberRemoved); });
  Serve<NewTeamLeaderSocketData>(TEAMS_NEW_TEAM_LEADER, "OnNewTeamLeaderSocketReceived",
                                 [this](auto& leader) { OnNewTeamLeaderSocketReceived(leader); });
  // Set directly rather than through Serve: the kick needs nothing from the push, so its record
  // type is not checked.
  socketProvidor::socketDelegate(TEAMS_MEMBER_KICKED_FROM_TEAM) = [this](auto, auto) {
    OnMemberKickedFromTeamSocketReceived();
  };
  socketProvidor::OnReconnected.AddOnly(this, &TeamsService::CatchUp);
}

// Who has just joined, or logged in, may hear of work before the ticket has come, and who leaves, after it has gone.
bool TeamsService::HasTicketElseFetch() {
  // False tells the caller not to patch the model, as there is no ticket to patch. A player who
  // has no team and no fetch on its way causes no request.
  if (Model().AllTeamChallengesDataForUI()) return true;
  if (_isFetching || Model().IsUserInTeam()) GetTeamData();
  return false;
}

void TeamsService::FetchAndTell(const VoraEvent& event) {
  // The event is copied into the callback, which outlives this call. The model is updated first,
  // so listeners see the new members; OnTeamsDataUpdated therefore comes before the given event.
  FetchNews([this, event](TeamAnswer answer) {
    UpdateTeamsData(answer);
    event.Invoke();
  });
}

// What the mates did and said while the connection was lost. The new one belongs to no team yet.
void TeamsService::CatchUp() {
  if (!Model().IsUserInTeam()) return;
  FetchNews([this](TeamAnswer answer) {
    // This has to come before the answer is stored: the announcement takes the team's name from
    // the model, which still holds the old team.
    if (!answer->teamData) return OnMemberKickedFromTeamSocketReceived();
    JoinTeamsNotificationActivity();
    UpdateTeamDataAndCreateSideButton(answer);
    Events().OnNewTeamMemberAdded.Invoke();
  });
}

void TeamsService::OnNewTeamLeaderSocketReceived(const NewTeamLeaderSocketData& leader) {
  if (auto& team = Model().TeamData)
    for (auto& member : team->members) member.role = member.guid == leader.guid ? "leader" : "member";
  if (leader.guid == TeamsModel::UserId())
    AnnounceNext({.HeadlineText = "LIKE A BOSS",
                  .DescriptionText =
                      "Your Team Leader left the Team,\nand he gave you the honor to take his place as the "
                      "New Team Leader.\nHip Hip Hooray!",
                  .GreenButtonText = "THANKS"});
  Events().OnNewTeamLeader.Invoke();
}

// A new connection finds the team gone, too, while the news is still up.
void TeamsService::OnMemberKickedFromTeamSocketReceived() {
  // The exchange stands last on purpose. It marks the kick as told only when there is a team and
  // the player is not leaving by themselves. The first call finds false and announces, a second
  // finds true and returns.
  if (!Model().TeamData || _isLeaving || std::exchange(*_isToldOfKick, true)) return;
  AnnounceNext({.HeadlineText = "Left team",
                .DescriptionText = Format("You have been kicked out of team {0}.", Model().TeamData->name),
                .GreenButtonText = "OK",
                .OnGreenButtonClickedCallback = {this, &TeamsService::UserKickedOutOfTeam}});
}

// Runs when the player taps the button; until then the model keeps the team. The event comes last,
// so that its listeners already find no team.
void TeamsService::UserKickedOutOfTeam() {
  *_isToldOfKick = false;
  Model().ForgetTeam();
  Model().UserTeamData = nullptr;
  RemoveTeamsSideButton();
  Events().OnTeamMemberRemoved.Invoke();
}

// ---- The team

void TeamsService::GetTeamData() {
  AskUntilAnswered([this](Action<> onFailed) {
    // A second caller stops here and gets the data from the request that is under way.
    if (std::exchange(_isFetching, true)) return;
    auto take = [this](TeamAnswer answer) {
      _isFetching = false;
      UpdateTeamDataAndCreateSideButton(answer);
    };
    auto fail = [=, this] {
      // Has to be cleared before onFailed. A new attempt would otherwise find the flag set and
      // return without asking.
      _isFetching = false;
      OnTeamFetchFailed();
      onFailed();
    };
    New<RefreshTeamCommand>()->WithResponseHandler(take).WithErrorHandler(fail).Execute();
  });
}

// Where a request has failed, only its answer may have been lost.
void TeamsService::SeeWhatWasDone(Action<> onEnd) {
  // Asks once. onEnd follows success and failure alike, so callers must judge by the model and not
  // take the call of onEnd as a sign of success.
  auto take = [=, this](TeamAnswer answer) {
    UpdateTeamDataAndCreateSideButton(answer);
    onEnd();
  };
  New<RefreshTeamCommand>()->WithResponseHandler(take).WithErrorHandler(onEnd).Execute();
}

bool TeamsService::Store(const GetTeamResponseData& answer) {
  // An answer that _latest turns away changes nothing in the model, so an old answer cannot undo
  // newer data.
  if (!_latest.Take(answer)) return false;
  Model().UpdateTeamData(answer.teamData);
  Model().UpdateUserTeamData(answer.userTeamData);
  Model().UpdateTeamChallengesData(answer.allTeamChallengesForUI, answer.deleteAllTeamChallengesForUI);
  Model().UpdateRankingData(answer.ranking);
  // An answer asked for before the purchase does not know of it and may just have overwritten the
  // premium marks. They are therefore set again, after all the updates above.
  if (WasAskedBefore(answer, _boughtUpgrades)) MarkBoughtUpgrades();
  return true;
}

void TeamsService::SeeWhetherDone(std::function<bool()> isDone, Action<> onEnd) {
  SeeWhatWasDone([=] {
    // Only a change that is still missing is reported as a refusal. onEnd runs in both cases, so a
    // screen that waits for it is released.
    if (!isDone()) UIlogic::TellOfRefusal();
    onEnd();
  });
}

// After a lost connection the team may have been asked for since, and told how it was before this change.
void TeamsService::StoreChange(const GetTeamResponseData& answer, Action<> goOn) {
  // goOn runs at once if the answer was stored. Otherwise the team is fetched first, so that goOn
  // does not work on the state from before the change.
  Store(answer) ? goOn() : SeeWhatWasDone(goOn);
}

void TeamsService::TakePurchase(PURCHASE_STATE kind, const IAPManager::Answer& bought) {
  if (kind != PURCHASE_STATE::TEAMS_PURCHASED_UPGRADES) return;
  // Kept beyond this call, because Store may have to mark the upgrades again after an older
  // answer.
  _boughtUpgrades = bought;
  MarkBoughtUpgrades();
  for (auto& prize : bought->availablePrizesData) TellUnlessSeen(prize->giftType);
}

// What else they change comes with the team's next answer.
void TeamsService::MarkBoughtUpgrades() {
  // The pass belongs to the player's own record, the ticket upgrade to the shared ticket.
  // Whichever is not loaded yet is skipped.
  for (auto& prize : _boughtUpgrades->availablePrizesData) {
    if (auto& own = Model().UserTeamData; own && prize->giftType == AvailablePrizes::TEAMS_PREMIUM_PASS)
      own->isPremium = true;
    if (auto& ticket = Model().AllTeamChallengesDataForUI();
        ticket && prize->giftType == AvailablePrizes::TEAMS_TICKET_UPGRADE)
      ticket->isPremium = true;
  }
}

void TeamsService::UpdateTeamsData(const TeamAnswer& answer) {
  Store(*answer);
  Events().OnTeamsDataUpdated.Invoke();
}

void TeamsService::UpdateTeamDataAndCreateSideButton(const TeamAnswer& answer) {
  Store(*answer);
  // Asks the model and not the answer: if Store turned the answer away, the newer data already
  // there decides.
  if (!Model().IsUserInTeam()) {
    Model().ForgetTeam();
    RemoveTeamsSideButton();
    return Events().OnTeamMemberRemoved.Invoke();
  }
  Events().OnTeamsDataUpdated.Invoke();
  CreateTeamsSideButton();
  CheckForWaitingSeasonRewards();
}

// Who has closed the search by then finds the team's button all the same.
void TeamsService::Enter(Action<> onEntered) {
  // The common end of creating and joining. It does not check membership itself, so callers store
  // the answer or ask the model first.
  TeamInvitation::Forget();
  JoinTeamsNotificationActivity();
  CreateTeamsSideButton();
  onEntered();
}

void TeamsService::FailToEnter(Action<> onEntered, Action<> onError) {
  // Membership after the fetch decides. A player who turns out to be in a team has entered, even
  // though the request failed; otherwise the given error action runs, which for a refusal is the
  // caller's onRefused.
  SeeWhatWasDone([=, this] { Model().IsUserInTeam() ? Enter(onEntered) : onError(); });
}

void TeamsService::CreateTeam(const std::string& name, const std::string& logoId, const std::string& description,
                              Action<> onCreated, Action<> onRefused, Action<> onError) {
  // The lambda never reads wait. Capturing it keeps it alive for as long as a copy of fail exists,
  // which the command holds as its error handler.
  Action<> fail = [=, this, wait = PlayerWaits()] { FailToEnter(onCreated, onError); };
  auto take = [=, this](std::shared_ptr<CreateTeamResponseData> answer) {
    // Even a refusal is checked against the server, since an earlier request may have succeeded
    // while its answer was lost.
    if (!answer->isNewTeamCreated) return FailToEnter(onCreated, onRefused);
    Store(*answer);
    Enter(onCreated);
  };
  New<CreateTeamCommand>(name, logoId, description)->WithResponseHandler(take).WithErrorHandler(fail).Execute();
}

// The answer goes straight to the caller; the model is not touched.
void TeamsService::SearchForTeams(const std::string& name, int limit, int skip, int fewestMembers, int mostMembers,
                                  Action<std::shared_ptr<SearchTeamsResponseData>> onFound, Action<> onError) {
  New<SearchTeamsCommand>(name, limit, skip, fewestMembers, mostMembers)
      ->WithResponseHandler(onFound)
      .WithErrorHandler(onError)
      .Execute();
}

void TeamsService::JoinTeamByName(const std::string& name, Action<> onJoined, Action<> onRefused, Action<> onError) {
  Action<> fail = [=, this, wait = PlayerWaits()] { FailToEnter(onJoined, onError); };
  auto take = [=, this](std::shared_ptr<AddTeamMemberResponseData> answer) {
    if (!answer->isNewTeamMemberAdded) return FailToEnter(onJoined, onRefused);
    // Only the team and the player's record are taken over, so Store is not used. Noting the
    // answer in _latest still lets Store turn away a team answer that this one has overtaken.
    _latest.Take(*answer);
    Model().UpdateTeamData(answer->teamData);
    Model().UpdateUserTeamData(answer->userTeamData);
    Enter(onJoined);
  };
  New<AddTeamMemberCommand>(name)->WithResponseHandler(take).WithErrorHandler(fail).Execute();
}

void TeamsService::LeaveTeam(Action<> onLeft) {
  // Set until the answer or a failure arrives. Meanwhile a push about the removal does not tell
  // the player that they were kicked.
  _isLeaving = true;
  Action<> fail = [=, this] {
    _isLeaving = false;
    // A failure and a refusal both end here. Still being in the team means it was refused; being
    // out of it counts as having left.
    SeeWhatWasDone([onLeft] { Model().IsUserInTeam() ? UIlogic::TellOfRefusal() : onLeft(); });
  };
  auto take = [=, this](std::shared_ptr<LeaveTeamResponseData> answer) {
    if (!answer->isRemoved) return fail();
    _isLeaving = false;
    _latest.Take(*answer);
    // The team is forgotten first and the player's record set afterwards, so the record from the
    // answer is the one that stays.
    Model().ForgetTeam();
    Model().UpdateUserTeamData(answer->userTeamData);
    RemoveTeamsSideButton();
    onLeft();
  };
  New<LeaveTeamCommand>()->WithResponseHandler(take).WithErrorHandler(fail).Execute();
}

void TeamsService::RemoveTeamMemberByID(int userId) {
  Action<> fail = [=, this, wait = PlayerWaits()] {
    // Counts as done if the member is gone, or if the player has no team any more. The copy of
    // wait in the second callback keeps it alive until the fetch has ended.
    SeeWhetherDone([userId] { return !Model().IsUserInTeam() || !Model().GetTeamMemberData(userId); },
                   [wait] { Events().OnTeamMemberRemoved.Invoke(); });
  };
  auto take = [=, this](std::shared_ptr<RemoveTeamMemberResponseData> answer) {
    if (!answer->isRemoved) return fail();
    _latest.Take(*answer);
    Model().UpdateTeamData(answer->teamData);
    Model().UpdateUserTeamData(answer->userTeamData);
    Events().OnTeamMemberRemoved.Invoke();
  };
  New<RemoveTeamMemberCommand>(userId)->WithResponseHandler(take).WithErrorHandler(fail).Execute();
}

// ---- Tasks

void TeamsService::StartTeamTask(int uniqueTaskId, Action<> onAnswered) {
  auto take = [=, this](std::shared_ptr<StartTaskResponseData> answer) {
    // Store writes the ranking of the answer into the model, so without this line the present
    // ranking would be lost.
    answer->ranking = Model().RankingData;  // this answer has none
    // isSuccess is copied, because the callback may run only after another fetch. The model is
    // asked as well, as it may show by then that the player has no task in progress.
    StoreChange(*answer, [=, this, isSuccess = answer->isSuccess] {
      if (isSuccess && Model().IsUserTaskInProgress())
        Events().UserStartedTask.Invoke();
      else
        OnMissionProgressEvent(uniqueTaskId);  // a mate was faster
      onAnswered();
    });
  };
  // After a failure the task's state tells. If it has left PendingStart, the start counts as done;
  // if it is still PendingStart, the player is told of a refusal.
  New<StartTeamTaskCommand>(uniqueTaskId)
      ->WithResponseHandler(take)
      .WithErrorHandler([=, this] { SeeWhetherDone(IsNot(TaskState::PendingStart, uniqueTaskId), onAnswered); })
      .Execute();
}

void TeamsService::EndTeamTask(int uniqueTaskId, Action<> onAnswered) {
  auto take = [=, this](std::shared_ptr<EndTaskResponseData> answer) {
    // The result of Store does not matter here: if it turns the answer away, the model already
    // holds newer data, and the screens are told either way.
    Store(*answer);
    Events().UserEndedTask.Invoke();
    onAnswered();
  };
  New<EndTeamTaskCommand>(uniqueTaskId)
      ->WithResponseHandler(take)
      .WithErrorHandler([=, this] { SeeWhetherDone(IsNot(TaskState::InProgress, uniqueTaskId), onAnswered); })
      .Execute();
}

// Nobody has tapped for it: the ticket asks as it comes up.
void TeamsService::CollectCompletedTask(int uniqueTaskId) {
  auto take = [=, this](std::shared_ptr<CollectCompletedTaskResponseData> answer) {
    StoreChange(*answer, [=, this, isSuccess = answer->isSuccess] {
      if (isSuccess) OnMissionCompletedEvent(uniqueTaskId);
    });
  };
  // The command carries no task id. The id given to this method only goes into the event that
  // names the collected task.
  AskUntilAnswered([take](Action<> onFailed) {
    New<CollectTeamsCompletedTaskCommand>()->WithResponseHandler(take).WithErrorHandler(onFailed).Execute();
  });
}

// The server collects the player's own. A mate's waits for that mate.
void TeamsService::CheckForCompletedTasks() {
  for (int id : Model().GetCompletedTasksIds()) {
    auto* task = Model().GetTaskData(id);
    // With the own id 7, a task completed by 12 is skipped, while 7, 0 or a task without data is
    // collected. The loop ends at the first such task, so one call sends at most one request.
    bool isMates = task && task->completedTaskUserId > 0 && task->completedTaskUserId != TeamsModel::UserId();
    if (!isMates) return CollectCompletedTask(id);
  }
}

std::int64_t TeamsService::GetCurrentActiveTaskTimeLeft() const {
  auto* task = Model().GetUserTask();
  return task ? MillisecondsUntil(task->endDate) : 0;
}

// ---- The season

std::int64_t TeamsService::GetSeasonTimeLeft() const {
  auto& ticket = Model().AllTeamChallengesDataForUI();
  return ticket ? MillisecondsUntil(ticket->seasonEndDate) : 0;
}

int TeamsService::GetUserPoints() const {
  auto* member = Model().OwnMember();
  return member ? member->points : -1;
}

int TeamsService::GetPersonalPointsToQualify() const {
  return Model().TeamData ? Model().TeamData->personalPointsRewardToUnlockRewards : -1;
}

bool TeamsService::IsMemberPointsQualified(const TeamMember* member) const {
  // The check for a team is needed: without one the threshold is -1, and a member with 0 points
  // would qualify.
  return Model().TeamData && member && member->points >= GetPersonalPointsToQualify();
}

bool TeamsService::IsUserEligibleForPersonalRewards() const {
  // IsUserQualified has to stand first, as it ensures that both the member and the team exist
  // before they are read. With season 5, a last collected 4 is eligible and a 5 is not.
  return IsUserQualified() && Model().OwnMember()->collectedSeasonCounterReward < Model().TeamData->seasonCounter;
}

const Player* TeamsService::GetUserRankingData() const {
  // The row belongs to the ranking in the model, so use the pointer at once and do not keep it
  // across an update.
  if (!Model().RankingData) return nullptr;
  return FindLast(Model().RankingData->playersWithRewards,
                  [](auto& row) { return row.userId == TeamsModel::UserId(); });
}

const TeamRankingData* TeamsService::GetUserTeamRankingData() const {
  if (!Model().RankingData || !Model().UserTeamData) return nullptr;
  return FindLast(Model().RankingData->topTeamsRanking,
                  [](auto& row) { return row.teamId == Model().UserTeamData->teamId; });
}

int TeamsService::GetCurrentTeamLevel() const {
  if (!Model().UserTeamData) return 1;
  // Relies on steps sorted by rising points. With steps 1, 2 and 3 at 100, 250 and 500, a team
  // with 300 points is at level 2. With 50 points no step matches and the level is 1.
  auto* reached = FindLast(Model().UserTeamData->passRewards,
                           [this](auto& step) { return step.pointsReward <= GetUserTeamPoints(); });
  return reached ? reached->id : 1;
}

int TeamsService::GetUncollectedRewardsCount() const {
  if (!Model().UserTeamData) return 0;
  // The level is worked out once, when the lambda is made. At level 3, with step 1 collected, step
  // 2 open and step 3 locked, the count is 1.
  auto waits = [level = GetCurrentTeamLevel()](auto& step) {
    return step.id <= level && !step.isCollected && !step.isLocked;
  };
  return static_cast<int>(std::ranges::count_if(Model().UserTeamData->passRewards, waits));
}

void TeamsService::UpdateDataOnTeamWorkPassRewardCollected(
    const std::shared_ptr<CollectPassRewardResponseData>& answer) {
  if (!answer->isSuccess) return GetTeamData();  // it may have been collected on another device
  StoreChange(*answer, [] { Events().OnTeamsDataUpdated.Invoke(); });
}

void TeamsService::SetHasOpenedArenaScreenAfterNewSeason(bool hasOpened) {
  _hasOpenedArenaScreenAfterNewSeason = hasOpened;
  Events().OnArenaScreenSeenAfterNewSeasonFlagUpdated.Invoke();
}

void TeamsService::CheckForWaitingSeasonRewards() {
  auto& login = Model().TeamsLoginData;
  // The reward comes from the login data, not from the team's answer, and both the login data and
  // the reward may be absent.
  if (!login || !login->waitingSeasonReward) return;
  New<OpenTeamsArenaSeasonResultsPopupCommand>(login->waitingSeasonReward)
      ->SetPopupOpenState(SHOW_POPUP_STATE::ADD_AND_SHOW)
      .Execute();
}

// ---- The chat

bool TeamsService::IsMemberOnline(int userId) const {
  return std::ranges::count(Model().GetActiveTeamMembersIds(), userId) > 0;
}

void TeamsService::JoinTeamsNotificationActivity() {
  ChatService::Instance().JoinTeamsNotificationActivity();
}

void TeamsService::SendChatMessage(const std::string& text, Action<> onSent, Action<> onError) {
  Action<> fail = [=, this] { SeeWhatWasDone(onError); };  // the team's answer brings what is in its chat
  // A refusal takes the same way as a lost request: onError runs once the fetch has ended, so the
  // chat can be up to date by then.
  auto take = [=](std::shared_ptr<SendChatMessageResponseData> answer) { answer->isSuccess ? onSent() : fail(); };
  New<SendChatMessageCommand>(text)->WithResponseHandler(take).WithErrorHandler(fail).Execute();
}

void TeamsService::OnTeamChatNewMessageDataReceived(const TeamChatMessageData& message) {
  // Has to come first, so that a message already known is not stored, counted or shown a second
  // time.
  if (Model().HasHeard(message)) return;
  if (Model().TeamData) Model().TeamData->chat.push_back(message);
  // The player's own messages come back this way too, but do not count as new.
  if (message.guid != TeamsModel::UserId()) IncrementNewMessageCounter();
  OnTeamChatNewMessageDataReceivedEvent(message);
}

// ---- Screens

void TeamsService::LoadTemplate(const std::string& name, Action<Ref<Object>> onLoaded, Action<> onFailed) {
  LoadTemplateFromPackage(AssetBundleControllerType::TEAMS, name, onLoaded, onFailed);
}

void TeamsService::CreateTeamsSideButton() {
  if (auto& bar = SideButtonsManager::Instance) bar->CreateTeamsButton();
}

void TeamsService::RemoveTeamsSideButton() {
  auto& bar = SideButtonsManager::Instance;
  // Login calls this before a button need exist, so both the bar and the button are checked.
  if (bar && bar->CheckForButton(SideButtonType::Teams)) bar->RemoveButton(SideButtonType::Teams);
}

void TeamsService::OpenWayToATeam() {
  if (Model().IsPenaltyTime()) return ShowPenaltyAnnouncementPopup();
  New<OpenWelcomeJoinCreatePopupCommand>()->AfterTap().Execute();
}

void TeamsService::OpenArenaSeasonResultsPopup(Action<> onNone) {
  // The popup is given no reward here, unlike after a team update; its error handler tells the
  // caller through onNone.
  New<OpenTeamsArenaSeasonResultsPopupCommand>()->WithOnError(onNone).Execute();
}

void TeamsService::ShowUserAlreadyInTeamAnnouncementPopup() {
  Announce({.HeadlineText = "ALREADY IN A TEAM",
            .DescriptionText = "You Have Received An Invite But Are Already In A Team",
            .GreenButtonText = "GOT IT"});
}

void TeamsService::ShowPenaltyAnnouncementPopup(Action<> onGreen, Action<> onRed) {
  // The text breaks off after "for the next" because the penalty timer shown with it completes the
  // sentence.
  Announce({.HeadlineText = "ACTIVE PENALTY TIME",
            .DescriptionText =
                "Unfortunately you are suspended from being able to\njoin or create another team for the next",
            .GreenButtonText = "GOT IT",
            .OnGreenButtonClickedCallback = onGreen,
            .OnRedButtonClickedCallback = onRed,
            .ShowPenaltyTimer = true});
}

}  // namespace Teams
