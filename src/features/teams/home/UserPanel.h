// A member in the main screen's list, and the menu that a tap on them opens.
#pragma once

#include "engine/motion/Animator.h"
#include "engine/scene/Object.h"
#include "engine/text/Text.h"
#include "engine/widgets/Widgets.h"
#include "features/teams/TeamsLooks.h"

namespace Vora::Features::Teams {

// Gives each row a menu by kind: the base holds the member, the open state and the handling of a
// press, and the subclasses bind their buttons to deeds. UserPanel keeps a copied menu and settles
// through a static event which one is open; LocalUserPanel adds the callback for leaving. A menu
// must have its member before a button is pressed, since the deeds read _memberData at that
// moment.
class OptionsWidgetBase : public Component {
 public:
  void InitWidgetOptions(const TeamMember& member) { _memberData = member; }
  // Without a value it flips the state; with one it acts only if the state differs.
  void ToggleButtonMenu(std::optional<bool> isOpen = {});

 protected:
  void Bind(const Ref<Button>& button, Action<> deed);  // the menu closes before the deed

  TeamMember _memberData;

 private:
  void SetAllButtonsInteractableState(bool isInteractable);

  // Starts closed; ToggleButtonMenu is the one place that changes it.
  bool _shouldOpenButtonMenu = false;

  BOOST_DESCRIBE_CLASS(OptionsWidgetBase, (Component), (), (), ())
};

class UserOptionsWidget : public OptionsWidgetBase {
 protected:
  void OnStart() override;

 private:
  Ref<Button> _openProfileButton, _addFriendButton;
  BOOST_DESCRIBE_CLASS(UserOptionsWidget, (OptionsWidgetBase), (), (), (_openProfileButton, _addFriendButton))
};

// What the leader sees on all others.
class LeaderUserOptionsWidget : public UserOptionsWidget {
 protected:
  void OnStart() override;

 private:
  Ref<Button> _removeMemberButton;
  BOOST_DESCRIBE_CLASS(LeaderUserOptionsWidget, (UserOptionsWidget), (), (), (_removeMemberButton))
};

class LocalUserOptionsWidget : public OptionsWidgetBase {
 public:
  void SetOnClickEvent(Action<> onLeft) { _onClickAction = std::move(onLeft); }

 protected:
  void OnStart() override;

 private:
  void AskBeforeLeaving();

  // Run when the service answers that the player has left, not at the tap. AskBeforeLeaving copies
  // it as the question is put, so it must be set before then.
  Action<> _onClickAction;
  Ref<Button> _leaveTeamButton;
  BOOST_DESCRIBE_CLASS(LocalUserOptionsWidget, (OptionsWidgetBase), (), (), (_leaveTeamButton))
};

class UserPanel : public Component {
 public:
  void InitMemberUI(const TeamMember& member);
  void InitOptionWidget(const Ref<OptionsWidgetBase>& original);
  void UpdatePoints();
  void SetMemberOnlineStatus();

 protected:
  // Null until InitOptionWidget; a row without a menu ignores the toggle event.
  Ref<OptionsWidgetBase> _optionsWidget;

 private:
  static constexpr const char *ONLINE = "Online", *OFFLINE = "Offline";

  static inline Event<UserPanel&> OnToggleOptionsEvent;

  void OnToggleOptions(UserPanel& tapped);

  // A copy from the time of InitMemberUI. UpdatePoints refreshes only the text, so the points in
  // here may be older than those shown.
  TeamMember _memberData;
  Ref<Image> _memberAvatarImage;
  Ref<Text> _userName, _userPointsText;
  Ref<Animator> _memberOnlineStatusAnimator;
  Ref<Button> _optionsButton;
  Ref<Object> _leaderMark;
  BOOST_DESCRIBE_CLASS(UserPanel, (Component), (), (),
                       (_memberAvatarImage, _userName, _userPointsText, _memberOnlineStatusAnimator, _optionsButton,
                        _leaderMark))
};

class LocalUserPanel : public UserPanel {
 public:
  void SetOnClickEvent(Action<> onLeft);

 private:
  BOOST_DESCRIBE_CLASS(LocalUserPanel, (UserPanel), (), (), ())
};

}  // namespace Vora::Features::Teams
