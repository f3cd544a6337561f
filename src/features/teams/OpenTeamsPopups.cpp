/*
 * Decides for each of the teams' screens whether it may open, and with which data. Some commands
 * open at once; others start the opening with OpenWhenProvided, ask the server, and finish it in
 * their answer handler. There Provide hands over the data, while GiveUp or Fail ends the opening
 * without a screen. Announcements share one pop-up name, so they either drop out or wait while
 * another is up.
 */
#include "features/teams/OpenTeamsPopups.h"

#include "core/OfLogin.h"
#include "core/log.h"
#include "engine/motion/Job.h"
#include "engine/widgets/StayPressed.h"
#include "features/teams/TeamsCommands.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "records/AssetBundleControllerType.h"
#include "records/teams/TeamInvitation.h"
#include "ui/Neighbours.h"
#include "ui/PopupManager.h"
#include "ui/PopupTurns.h"

namespace Teams {
namespace {

// Returns nothing, so that a void method can warn and leave in one statement.
void Warn(const std::string& text) {
  log::Warning(text);
}

}  // namespace

OpenTeamsPopupCommand::OpenTeamsPopupCommand(const char* templateName, const char* popupName, SHOW_POPUP_STATE state)
    : _templateName(templateName),
      _request(Popup::New()->WithName(popupName)->WithNotification(PopupShowNotification::All)) {
  // Set in the body because the field belongs to a base class, which an initializer list here
  // cannot reach.
  _showPopupState = state;
}

// Reads the fields as they are now, so the wait and the owed flag must be set before. The plan
// refers to the command's own request.
PopupOpener::Plan OpenTeamsPopupCommand::MakePlan(IfOpen ifOpen) const {
  return {.package = AssetBundleControllerType::TEAMS,
          .templateName = _templateName,
          .request = _request,
          .wait = _wait,
          .ifOpen = ifOpen,
          .isOwed = _isOwed};
}

// A pop-up that is still opening is not yet known to the manager, so both places are asked. The
// title serves only the warning.
bool OpenTeamsPopupCommand::IsRefused(const std::string& title) const {
  bool isOpening = IsOpening(_request->PopupName);
  if (!isOpening && PopupManager::CheckForPopupCountByName(_request->PopupName) == 0) return false;
  Warn(isOpening ? "Already Opening " + title : title + " Already in Popup Manager");
  return true;
}

// ---- The screens of a member

void OpenTeamsMainScreenCommand::InternalExecute() {
  // Only a running opening stops this. A screen that is already up may be opened again, hence
  // IfOpen::Again below.
  if (IsOpening(_request->PopupName)) return Warn("Already Opening Teams Main Screen");
  auto plan = MakePlan(IfOpen::Again);
  plan.wait = Wait::AfterTap;
  // The opening starts before the request goes out, so that the answer finds something to provide
  // for or to end.
  OpenWhenProvided(plan);
  New<GetTeamCommand>()
      ->WithResponseHandler({this, &OpenTeamsMainScreenCommand::OnTeam})
      .WithErrorHandler({this, [this] { Fail(); }})
      .Execute();
}

void OpenTeamsMainScreenCommand::OnTeam(std::shared_ptr<GetTeamResponseData> answer) {
  // Must come first: the membership asked for next is read from the model that this updates.
  Service().UpdateTeamDataAndCreateSideButton(answer);
  if (Model().IsUserInTeam()) return Provide({});
  // Having no team is no error, so the opening is given up quietly before the other way is
  // offered.
  GiveUp();
  Service().OpenWayToATeam();
}

void OpenTeamsArenaPopupCommand::InternalExecute() {
  if (!IsRefused("Teams Arena Popup")) Open(MakePlan());
}

void OpenTeamWorkPopupCommand::InternalExecute() {
  if (!IsRefused("Team Work Popup")) Open(MakePlan());
}

void OpenTeamTicketPopupCommand::InternalExecute() {
  if (!Model().IsSeasonActive() || IsAlreadyExecuting(_request->PopupName)) return;  // it would be empty
  OpenWhenProvided(MakePlan(IfOpen::Again));
  // Challenges already in the model open the pop-up without a request.
  if (Model().AllTeamChallengesDataForUI()) return Provide({});
  AskWith<RefreshTeamCommand>({this, &OpenTeamTicketPopupCommand::OnTeam});
}

void OpenTeamTicketPopupCommand::OnTeam(std::shared_ptr<GetTeamResponseData> answer) {
  Service().UpdateTeamsData(answer);
  // The answer may have brought no challenges, so the model is asked again after the update.
  Model().AllTeamChallengesDataForUI() ? Provide({}) : Fail();
}

// What the login has brought is the player's, though the next season may have begun with it.
void OpenTeamsArenaSeasonResultsPopupCommand::InternalExecute() {
  if (IsRefused("Arena Season Results Popup")) return;
  // Results from the login need no further check; without them, only an eligible player makes the
  // server request.
  if (!_waitingSeasonRewardsData && !Service().IsUserEligibleForPersonalRewards()) return;
  Won(_request);
  OpenWhenProvided(MakePlan());
  // Login results take the same path as an answer, so both are tested for something to collect.
  if (_waitingSeasonRewardsData) return OnDataReceived(_waitingSeasonRewardsData.Pointer());
  AskWith<CheckSeasonRewardCommand>({this, &OpenTeamsArenaSeasonResultsPopupCommand::OnDataReceived});
}

void OpenTeamsArenaSeasonResultsPopupCommand::OnDataReceived(std::shared_ptr<CheckSeasonRewardResponseData> results) {
  if (results->isPossibleToCollect) return Provide(results);
  Fail();
  Warn("OpenTeamsArenaSeasonResultsPopupCommand - OnDataReceived(): Data Is Null");
}

// ---- The ways into a team

void OpenTeamInvitationPopupCommand::InternalExecute() {
  // Checked before IsRefused, so an invitation that no longer applies goes without a warning.
  if (!Model().IsTeamActive() || Model().IsUserInTeam()) return;
  if (IsRefused("Team Invitation Popup")) return;
  OpenWhenProvided(MakePlan());
  AskWith<GetTeamByUniqueIdCommand>({this, &OpenTeamInvitationPopupCommand::OnTeam}, _id);
}

void OpenTeamInvitationPopupCommand::OnTeam(std::shared_ptr<GetTeamByUniqueIdResponseData> answer) {
  auto& team = answer->teamData;
  // The team may be gone or have filled up since the invitation was sent; both end the opening and
  // lead to an announcement.
  if (team && Model().HasRoom(*team)) return Provide(team);
  GiveUp();
  TeamInvitation::Forget();
  // Whether there was a press is asked when the callback runs, not here.
  Action<> search = [] {
    if (IsCalledByPress()) Service().OpenWayToATeam();
  };
  team ? AnnounceFullTeam(team->name, search)
       : AnnounceLostPlace("TEAM NOT FOUND", "Your friend's team is no longer there.", search);
}

void OpenWelcomeJoinCreatePopupCommand::InternalExecute() {
  if (Model().IsUserInTeam()) return;
  Passing(_request->WithBlackBackground(true));
  // Open reports whether it began; there is no separate check beforehand.
  if (!Open(MakePlan())) Warn("Command OpenWelcomeJoinCreatePopupCommand Is already being executed");
}

// ---- Announcements

bool OpenTeamsAnnouncementPopupCommand::IsUp() {
  return IsOpening(PopupName) || PopupManager::CheckForPopupCountByName(PopupName) > 0;
}

void OpenTeamsAnnouncementPopupCommand::InternalExecute() {
  // During automatic spins owed news is queued instead of opened at once. The loop below has the
  // last word: with one of its pages on display the state becomes FORCE_OPEN.
  if (_isOwed && neighbours::isAutoSpinning()) _showPopupState = SHOW_POPUP_STATE::ADD_GLOBAL_POPUP;
  // What was opened over the team's home would hold it back.
  for (auto* page : {"TEAM_WORK_POPUP", "TEAM_ARENA_POPUP"})
    if (PopupManager::IsPopupDisplaying(page)) _showPopupState = SHOW_POPUP_STATE::FORCE_OPEN;
  if (!Open(MakePlan())) Warn("Command OpenTeamsAnnouncementPopupCommand Is already being executed");
}

// Lost if another announcement is up. News that must arrive goes through AnnounceNext.
void Announce(TeamAnnouncementPopupPayload payload) {
  New<OpenTeamsAnnouncementPopupCommand>()->WithPayload(std::move(payload)).Execute();
}

void AnnounceFullTeam(const std::string& name, Action<> onSearch) {
  AnnounceLostPlace("TEAM IS FULL", Format("Unfortunately, {0} is full.", name), std::move(onSearch));
}

// The reason has to be a whole sentence, since a second one is added to it. Only the green button
// gets a text, so the red one is left out.
void AnnounceLostPlace(const std::string& headline, const std::string& reason, Action<> onSearch) {
  Announce({.HeadlineText = headline,
            .DescriptionText = reason + " Try to join other teams.",
            .GreenButtonText = "SEARCH",
            .OnGreenButtonClickedCallback = std::move(onSearch)});
}

void AnnounceNext(TeamAnnouncementPopupPayload payload) {
  if (!OpenTeamsAnnouncementPopupCommand::IsUp())
    return New<OpenTeamsAnnouncementPopupCommand>()->WithPayload(std::move(payload)).AsOwed().Execute();
  // Looks again after a second, and so on until no announcement is up. The payload is copied into
  // the wait. Several waiting ones keep no order among themselves: the first to find the place
  // free takes it.
  After(1, {}, {PresentLogin::Get(), [payload] { AnnounceNext(payload); }});
}

}  // namespace Teams
