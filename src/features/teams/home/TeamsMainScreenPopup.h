// The team's home: its members, and around them the ticket, the chat and the ways to pass and arena.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/home/UserPanel.h"
#include "kit/PlayerWaits.h"
#include "ui/PopupBase.h"

namespace Vora::Features::Teams {

// Made invisible work first: the list is built in initPopup, but the intro waits for
// OnTeamsDataUpdated. Closing goes through ClosePopup, be it by the button, a recommended slot,
// the player's own panel or the loss of the team.
class TeamsMainScreenPopup : public PopupBase {
 public:
  void initPopup(const AnyData& data) override;
  void ClosePopup() override;

 protected:
  // Tied to the removal and not to ClosePopup, so the team's notifications are cleared however the
  // popup goes.
  void OnRemoved() override { Events().OnTeamClearNotifications.Invoke(); }

 private:
  // The 10 is plain text here: a change of the team's size has to be made in it too.
  static constexpr const char* _teamMembersCountDisplayTextFormat = "{0} / 10 Members";

  void BindButtons();
  void InitMembersPanel();
  void AddMember(const TeamMember& member);
  void UpdatePoints();
  void SetTeamMembersActiveStatus();
  void OnTeamsDataUpdated();
  void ShowOffSeason();
  void OnTeamMemberRemoved();
  void OnInfoButtonClicked();
  void InviteFriendToTeam();
  void SendInviteCouponRequest(std::string endpoint);
  void OpenTeamWorkFeature();
  void OpenArenaPopup();

  // Empty before the request and after the first answer, which is how OnTeamsDataUpdated knows the
  // first from later ones.
  std::optional<PlayerWaits> _wait;       // for the team as it is now, with which it comes in
  std::vector<Ref<UserPanel>> _userList;  // all but the player
  Ref<Animator> _popupAnimator, _offSeasonPopupAnimator;
  Ref<Button> _closeButton, _arenaButton, _teamWorkButton, _infoButton;
  Ref<Text> _teamName, _teamMembersCountDisplay;
  Ref<Image> _teamIconImage;
  Ref<Object> _memberContainer, _infoScreenTemplate;
  Ref<LocalUserPanel> _localPanelTemplate;
  Ref<UserPanel> _memberPanelTemplate;
  // The local one goes to the player's own panel; the other two are for the rest, by whether the
  // player leads the team.
  Ref<OptionsWidgetBase> _localMenuTemplate, _memberMenuTemplate, _leaderMenuTemplate;
  // Also names three methods that BindButtons doesn't connect, so they can be found by name;
  // renaming one changes that name.
  BOOST_DESCRIBE_CLASS(TeamsMainScreenPopup, (PopupBase), (), (),
                       (_popupAnimator, _offSeasonPopupAnimator, _closeButton, _arenaButton, _teamWorkButton,
                        _infoButton, _teamName, _teamMembersCountDisplay, _teamIconImage, _memberContainer,
                        _infoScreenTemplate, _localPanelTemplate, _memberPanelTemplate, _localMenuTemplate,
                        _memberMenuTemplate, _leaderMenuTemplate, OnInfoButtonClicked, InviteFriendToTeam,
                        SendInviteCouponRequest))
};

}  // namespace Vora::Features::Teams
