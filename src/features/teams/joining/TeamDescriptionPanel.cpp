/*
 * Shows a team with a join button, and puts one such panel in an invitation popup. A tap first
 * checks room and penalty with the model, then asks the service, which ends in one of three ways:
 * joined, refused or failed. The popup hands its own closing to the panel, so both a join and a
 * refusal that has been read end it, and a join opens the main screen as well.
 */
#include "features/teams/joining/TeamDescriptionPanel.h"

#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "records/teams/TeamInvitation.h"
#include "screens/ConnectionPopups.h"
#include "ui/PopupTurns.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(TeamDescriptionPanel);
REGISTER_COMPONENT(TeamInvitationPopup);

void TeamDescriptionPanel::InitTeamDescriptionPanel(const TeamData& team, Action<> onJoined, Action<> onTurnedAway) {
  _teamData = team;
  _onJoinButtonClicked = std::move(onJoined);
  _onTurnedAway = std::move(onTurnedAway);
  ShowLogo(_teamIcon, team.teamLogoId);
  _teamNameText->Set(team.name);
  _teamDescriptionText->Set(team.description);
  _teamMemberCountText->Set(Format("{0} / {1}", std::ssize(team.members), ShownMemberLimit));
  _teamDiamondsAmountText->Set(ToText(team.totalPoints));
}

void TeamDescriptionPanel::ToggleExpandTeamDescription() {
  auto animator = Get<Animator>();
  if (!animator) return;
  _shouldExpandTeamDescription = !_shouldExpandTeamDescription;
  // Adds or takes off the same amount, so two toggles bring the height back: with 40, 100 becomes
  // 140 and then 100 again.
  GetPlace().SetHeight(GetPlace().Height() + (_shouldExpandTeamDescription ? _expandsBy : -_expandsBy));
  animator->SetTrigger(_shouldExpandTeamDescription ? EXPAND : MINIMIZE);
}

void TeamDescriptionPanel::OnJoinTeamClicked() {
  if (!Model().HasRoom(_teamData) || Model().IsPenaltyTime()) return TurnAway();
  // Both ways of not joining switch the button on again, so that the player can retry; joining
  // leaves it as it is.
  Action<> free(this, [this] {
    SetJoinButtonInteractableState(true);
    UIlogic::TellOfRefusal();
  });
  Action<> refuse(this, [this] {  // somebody else was faster
    SetJoinButtonInteractableState(true);
    TurnAway();
  });
  AfterPress(_joinTeamButton, this,
             [=, this] { Service().JoinTeamByName(_teamData.name, _onJoinButtonClicked, refuse, free); });
}

void TeamDescriptionPanel::TurnAway() {
  // The penalty is told only for a team with room. If the model sees neither a full team nor a
  // penalty, as can happen after a refusal by the service, the team is announced as full.
  if (Model().HasRoom(_teamData) && Model().IsPenaltyTime())
    return Service().ShowPenaltyAnnouncementPopup(_onTurnedAway);
  AnnounceFullTeam(_teamData.name, _onTurnedAway);
}

// ---- The invitation

void TeamInvitationPopup::initPopup(const AnyData& data) {
  auto team = data.As<TeamData>();
  // They may have joined one while it waited.
  if (!team || !_popupAnimator || Model().IsUserInTeam()) return DestroyPopup();
  Action<> enter(this, [this] {
    ClosePopup();
    New<OpenTeamsMainScreenCommand>()->Execute();
  });
  _team->InitTeamDescriptionPanel(*team, enter, {this, &TeamInvitationPopup::ClosePopup});
  _popupAnimator->SetTrigger(START);
  if (TeamInvitation::IsNews()) SetAsker(PopupData, Asker::Player);     // who has just tapped the link waits for it
  if (TeamInvitation::TeamId() == team->_id) TeamInvitation::Forget();  // else a newer one has come meanwhile
}

void TeamInvitationPopup::ClosePopup() {
  AfterPress(_closeButton, this, [this] { DestroyAfterOutro(_popupAnimator, "Popup_ScaleUpWithRotation_Outro"); });
}

}  // namespace Vora::Features::Teams
