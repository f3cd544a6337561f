// A team that the player may join: in the list of a search, or on an invitation.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"
#include "ui/PopupBase.h"

namespace Vora::Features::Teams {

class TeamDescriptionPanel : public Component {
 public:
  // The last is told when the player has read why they can't join.
  void InitTeamDescriptionPanel(const TeamData& team, Action<> onJoined, Action<> onTurnedAway = {});
  void SetJoinButtonInteractableState(bool isInteractable) { _joinTeamButton->SetInteractable(isInteractable); }

 private:
  static constexpr const char *EXPAND = "Expend", *MINIMIZE = "Minimize";

  void OnJoinTeamClicked();
  void TurnAway();
  void ToggleExpandTeamDescription();

  TeamData _teamData;
  Action<> _onJoinButtonClicked, _onTurnedAway;
  bool _shouldExpandTeamDescription = false;
  Ref<Image> _teamIcon;
  Ref<Text> _teamNameText, _teamDescriptionText, _teamMemberCountText, _teamDiamondsAmountText;
  Ref<Button> _joinTeamButton;
  float _expandsBy = 0;
  BOOST_DESCRIBE_CLASS(TeamDescriptionPanel, (Component), (), (),
                       (_teamIcon, _teamNameText, _teamDescriptionText, _teamMemberCountText, _teamDiamondsAmountText,
                        _joinTeamButton, _expandsBy, OnJoinTeamClicked, ToggleExpandTeamDescription))
};

class TeamInvitationPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 private:
  Ref<Animator> _popupAnimator;
  Ref<Button> _closeButton;
  Ref<TeamDescriptionPanel> _team;
  BOOST_DESCRIBE_CLASS(TeamInvitationPopup, (PopupBase), (), (), (_popupAnimator, _closeButton, _team))
};

}  // namespace Vora::Features::Teams
