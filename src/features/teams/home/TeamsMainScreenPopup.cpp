/*
 * Runs a team's main screen: its member list, the ways to other team popups, and invitations.
 * initPopup builds the list from the data at hand, subscribes to the team's events and asks for
 * fresh data; the screen plays its intro when the answer or a failure arrives. Changes of members
 * or leader rebuild the whole list, while points and online status are updated in the panels that
 * are there. _userList has to match the container's panels, so both are emptied together.
 */
#include "features/teams/home/TeamsMainScreenPopup.h"

#include "core/ConstPlayerPrefs.h"
#include "core/log.h"
#include "engine/platform/Preferences.h"
#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "kit/OnePress.h"
#include "kit/SocialShareService.h"
#include "network/HttpProvider.h"
#include "records/notifications/InviteRecords.h"
#include "screens/ConnectionPopups.h"

namespace Vora::Features::Teams {
namespace {

void Share(const std::string& link) {
  SocialShareService::ShareCouponLink(ShareType::ShareSheet, link);
}

}  // namespace

REGISTER_COMPONENT(TeamsMainScreenPopup);

void TeamsMainScreenPopup::initPopup(const AnyData&) {
  BindButtons();
  InitMembersPanel();
  // A new season: the pass is to unlock again.
  if (Service().GetUserPoints() == 0) Preferences::Delete(ConstPlayerPrefs::TEAMS_TEAM_WORK_PASS_UNLOCKED);

  Events().OnTeamsDataUpdated.AddListener({this, &TeamsMainScreenPopup::OnTeamsDataUpdated});
  // A failure takes the same way as an answer, so the screen still comes in, with what the model
  // has.
  Service().OnTeamFetchFailed.Add(this, &TeamsMainScreenPopup::OnTeamsDataUpdated);
  Events().OnRecommendedSlotIconClicked.AddListener({this, &TeamsMainScreenPopup::ClosePopup});
  Events().OnActiveMembersUpdateReceived.AddListener({this, &TeamsMainScreenPopup::SetTeamMembersActiveStatus});
  Events().OnTeamMemberRemoved.AddListener({this, &TeamsMainScreenPopup::OnTeamMemberRemoved});
  Events().OnNewTeamMemberAdded.AddListener({this, &TeamsMainScreenPopup::InitMembersPanel});
  Events().OnNewTeamLeader.AddListener({this, &TeamsMainScreenPopup::InitMembersPanel});
  Events().OnUpdatedTeamTotalPointsAmount.AddListener({this, &TeamsMainScreenPopup::UpdatePoints});
  // The wait and the listeners come before the request: OnTeamsDataUpdated does nothing without
  // _wait, and an answer given at once would be lost.
  _wait.emplace();
  Events().OnRequestTeamsDataUpdate.Invoke();
}

void TeamsMainScreenPopup::BindButtons() {
  _closeButton->OnPress.Add(this, &TeamsMainScreenPopup::ClosePopup);
  OnOnePress(_arenaButton, this, {this, &TeamsMainScreenPopup::OpenArenaPopup});
  OnOnePress(_teamWorkButton, this, {this, &TeamsMainScreenPopup::OpenTeamWorkFeature});
}

void TeamsMainScreenPopup::OpenArenaPopup() {
  New<OpenTeamsArenaPopupCommand>()->Execute();
  // Turned on again, so that the player can press it once more after coming back from the arena.
  _arenaButton->SetInteractable(true);
}

void TeamsMainScreenPopup::OpenTeamWorkFeature() {
  New<OpenTeamWorkPopupCommand>()->Execute();
  _teamWorkButton->SetInteractable(true);
}

void TeamsMainScreenPopup::OnTeamsDataUpdated() {
  // The first answer ends the wait. Later updates stop here, so the intro, the season's listener
  // and the tutorial aren't started twice.
  if (!_wait) return;
  _wait.reset();
  _popupAnimator->SetTrigger(START);
  // In a running season the notice waits for its end; out of season it shows at once.
  Model().IsSeasonActive() ? OnSeasonEnd(this, {this, &TeamsMainScreenPopup::ShowOffSeason}) : ShowOffSeason();
  if (Preferences::Has(ConstPlayerPrefs::TEAMS_MAIN_SCREEN_TUTORIAL)) return;
  // The template arrives later, and its copy is placed inside this popup.
  TeamsService::LoadTemplate("Teams_MainScreenTutorial",
                             {this, [this](Ref<Object> tutorial) { Object::Copy(tutorial, GetObject()); }});
}

void TeamsMainScreenPopup::ShowOffSeason() {
  _offSeasonPopupAnimator->GetObject().SetActive(true);
  _offSeasonPopupAnimator->SetTrigger(START);
}

void TeamsMainScreenPopup::ClosePopup() {
  AfterPress(_closeButton, this, [this] {
    // The off-season notice gets its own END, as it has a separate animator; the popup is then
    // removed by way of its outro.
    _offSeasonPopupAnimator->SetTrigger(END);
    DestroyAfterOutro(_popupAnimator, "TeamMainScreen_Intro");
  });
}

// ---- The members

void TeamsMainScreenPopup::InitMembersPanel() {
  // Without team data the panel stays empty, since the old members are removed before the check.
  _memberContainer->DestroyChildren();
  _userList.clear();
  auto team = Model().TeamData;
  if (!team) return log::Error("TeamsMainScreenPopup: 'TeamData' is null!");
  _teamName->Set(team->name);
  // Seven members give "7 / 10 Members".
  _teamMembersCountDisplay->Set(Format(_teamMembersCountDisplayTextFormat, std::ssize(team->members)));
  ShowLogo(_teamIconImage, team->teamLogoId);
  for (auto& member : team->members) AddMember(member);
  // Last, because it goes through _userList, which AddMember has just filled.
  SetTeamMembersActiveStatus();
}

void TeamsMainScreenPopup::AddMember(const TeamMember& member) {
  if (member.guid == TeamsModel::UserId()) {
    auto own = Object::Copy(_localPanelTemplate, _memberContainer);
    own->GetObject().name = "ownMember";
    own->InitMemberUI(member);
    own->InitOptionWidget(_localMenuTemplate);
    // Returns before _userList, so the player's own panel gets no online status from here.
    return own->SetOnClickEvent({this, &TeamsMainScreenPopup::ClosePopup});
  }
  auto panel = Object::Copy(_memberPanelTemplate, _memberContainer);
  panel->GetObject().name = "member" + ToText(member.guid);
  panel->InitMemberUI(member);
  // The menu depends on the player's role, not on the member's, and is chosen when the panel is
  // made. That is why a new leader means a rebuilt list.
  panel->InitOptionWidget(Model().IsTeamLeader(TeamsModel::UserId()) ? _leaderMenuTemplate : _memberMenuTemplate);
  _userList.push_back(panel);
}

// The list stays as it is: a menu may be open in it.
void TeamsMainScreenPopup::UpdatePoints() {
  if (!Model().IsUserInTeam()) return;
  // Searches the container, as _userList lacks the player's own panel.
  for (auto& panel : _memberContainer->GetAllInChildren<UserPanel>()) panel->UpdatePoints();
}

void TeamsMainScreenPopup::SetTeamMembersActiveStatus() {
  for (auto& panel : _userList) panel->SetMemberOnlineStatus();
}

void TeamsMainScreenPopup::OnTeamMemberRemoved() {
  // If the player is the one removed, the model has them in no team, and the screen closes.
  Model().IsUserInTeam() ? InitMembersPanel() : ClosePopup();
}

// ---- Help and invitations

void TeamsMainScreenPopup::OnInfoButtonClicked() {
  Object::Copy(_infoScreenTemplate, GetObject());
  AfterPress(_infoButton, this, [this] { _infoButton->SetInteractable(true); });
}

void TeamsMainScreenPopup::InviteFriendToTeam() {
  // Without a team there is no link, and the press does nothing.
  if (Model().TeamData) Share(Model().TeamData->inviteLink);
}

void TeamsMainScreenPopup::SendInviteCouponRequest(std::string endpoint) {
  auto request = HttpProvider::PostData<objectLogic::InviteUrlCoupon>(endpoint);
  request->disableNetworkPopup();
  // Captures nothing of the popup, so the answer may come after it has been closed. No coupon and
  // a coupon without a link are treated alike.
  request->onResult([](std::shared_ptr<objectLogic::InviteUrlCoupon> coupon, auto) {
    coupon && !coupon->url.empty() ? Share(coupon->url) : UIlogic::TellOfRefusal();
  });
  request->Send();
}

}  // namespace Vora::Features::Teams
