/*
 * Fills in a team member's row and runs the menu behind its options button. The row gets its data
 * first, then a copy of a menu that is given the same member. A tap goes out on an event that the
 * rows share, so that one menu opens and the others close. A choice in the menu locks its buttons,
 * closes it and then does its deed.
 */
#include "features/teams/home/UserPanel.h"

#include "features/teams/OpenTeamsPopups.h"
#include "features/teams/TeamsModel.h"
#include "features/teams/TeamsService.h"
#include "kit/PlayerWaits.h"
#include "player/prizes/ProfileButton.h"

namespace Vora::Features::Teams {

REGISTER_COMPONENT(OptionsWidgetBase);
REGISTER_COMPONENT(UserOptionsWidget);
REGISTER_COMPONENT(LeaderUserOptionsWidget);
REGISTER_COMPONENT(LocalUserOptionsWidget);
REGISTER_COMPONENT(UserPanel);
REGISTER_COMPONENT(LocalUserPanel);

// ---- The member

void UserPanel::InitMemberUI(const TeamMember& member) {
  _memberData = member;
  _userName->Set(member.name);
  _userPointsText->Set(ToText(member.points));
  _leaderMark->SetActive(Model().IsTeamLeader(member.guid));
  ShowFace(_memberAvatarImage, member.guid, member.img);
  // The tap is told to each row that has been through InitMemberUI, this one included; from the
  // argument a row can tell whether its own menu is meant.
  _optionsButton->OnPress.Add(this, [this] { OnToggleOptionsEvent(*this); });
  OnToggleOptionsEvent.Add(this, &UserPanel::OnToggleOptions);
}

void UserPanel::InitOptionWidget(const Ref<OptionsWidgetBase>& original) {
  // Needs InitMemberUI first: the menu gets its member from _memberData and would otherwise act on
  // an empty one.
  _optionsWidget = Object::Copy(original, _optionsButton->GetObject());
  _optionsWidget->InitWidgetOptions(_memberData);
}

void UserPanel::UpdatePoints() {
  if (auto* member = Model().GetTeamMemberData(_memberData.guid)) _userPointsText->Set(ToText(member->points));
}

void UserPanel::OnToggleOptions(UserPanel& tapped) {
  // With rows A and B, a tap on A toggles A's menu and passes false to B's, which does nothing if
  // it is closed already.
  if (_optionsWidget) &tapped == this ? _optionsWidget->ToggleButtonMenu() : _optionsWidget->ToggleButtonMenu(false);
}

void UserPanel::SetMemberOnlineStatus() {
  if (_memberOnlineStatusAnimator)
    _memberOnlineStatusAnimator->SetTrigger(Service().IsMemberOnline(_memberData.guid) ? ONLINE : OFFLINE);
}

void LocalUserPanel::SetOnClickEvent(Action<> onLeft) {
  // Call it after InitOptionWidget, which makes the menu. Another kind of menu is passed over.
  if (auto menu = _optionsWidget->Get<LocalUserOptionsWidget>()) menu->SetOnClickEvent(std::move(onLeft));
}

// ---- The menus

void OptionsWidgetBase::ToggleButtonMenu(std::optional<bool> isOpen) {
  auto animator = Get<Animator>();
  // An empty isOpen never equals the flag, so it goes on to toggle. With a value only a real
  // change gets through: false closes an open menu, and returns here for a closed one.
  if (!animator || isOpen == _shouldOpenButtonMenu) return;
  _shouldOpenButtonMenu = !_shouldOpenButtonMenu;
  Get<FadeGroup>()->takesTouches = _shouldOpenButtonMenu;
  // A press in Bind has switched the buttons off, so they come back at the next opening.
  if (_shouldOpenButtonMenu) SetAllButtonsInteractableState(true);
  animator->ResetAllTriggers();
  animator->SetTrigger(_shouldOpenButtonMenu ? "Start" : "End");
}

void OptionsWidgetBase::SetAllButtonsInteractableState(bool isInteractable) {
  for (auto& button : GetObject().GetAllInChildren<Button>()) button->SetInteractable(isInteractable);
}

void OptionsWidgetBase::Bind(const Ref<Button>& button, Action<> deed) {
  button->OnPress.Add(this, [=, this] {
    // Off at once, so that a second tap can't start another deed while the press plays out.
    SetAllButtonsInteractableState(false);
    AfterPress(button, this, [=, this] {
      ToggleButtonMenu(false);
      deed();
    });
  });
}

void UserOptionsWidget::OnStart() {
  Bind(_openProfileButton,
       [this] { ProfileButton::Instance->OnProfileClick(_memberData.guid, SHOW_POPUP_STATE::OPEN_IMMEDIATELY); });
  Bind(_addFriendButton, {});
}

void LeaderUserOptionsWidget::OnStart() {
  UserOptionsWidget::OnStart();
  Bind(_removeMemberButton, [this] { Service().RemoveTeamMemberByID(_memberData.guid); });
}

void LocalUserOptionsWidget::OnStart() {
  Bind(_leaveTeamButton, {this, &LocalUserOptionsWidget::AskBeforeLeaving});
}

// The list may be rebuilt while the question is up, so the answer does without this menu.
void LocalUserOptionsWidget::AskBeforeLeaving() {
  std::string text = Format("By leaving the Team,\nyou won't be able to join or create a new one for the next {0}h.",
                            Model().GetPenaltyHoursLeft());
  // A leader who is alone has nobody to hand over to, so this is for teams of two or more.
  if (Model().IsTeamLeader(TeamsModel::UserId()) && Model().TeamData->members.size() > 1)
    text += "\nThe leadership of the Team will be given to another player.";
  Announce({.HeadlineText = "ARE YOU SURE?",
            .DescriptionText = text,
            .GreenButtonText = "LEAVE",
            .RedButtonText = "STAY",
            .OnGreenButtonClickedCallback = [onLeft = _onClickAction] {
              Service().LeaveTeam([onLeft, wait = PlayerWaits()] { onLeft(); });
            }});
}

}  // namespace Vora::Features::Teams
